// An invisible pop-up that holds the queue while a feature plays a sequence in its scene.
//
//   EmptyPopupsManager::Instance->CreateEmptyPopup("LEVEL_UP");
//   ...
//   EmptyPopupsManager::Instance->DestroyEmptyPopup("LEVEL_UP");
#pragma once

#include <map>
#include <string>

#include "core/VoraMonoton.h"
#include "ui/PopupBase.h"

class EmptyPopup : public PopupBase {
  BOOST_DESCRIBE_CLASS(EmptyPopup, (PopupBase), (), (), ())
};

class EmptyPopupsManager : public VoraMonoton<EmptyPopupsManager> {
 public:
  void CreateEmptyPopup(const std::string& identifier);
  void DestroyEmptyPopup(const std::string& identifier);  // also one that still waits for its turn

 protected:
  void OnStart() override;

 private:
  Ref<EmptyPopup> _emptyPopupPrefab;
  std::map<std::string, PopupPtr> _emptyPopupsDictionary;  // those that wait or are up
  BOOST_DESCRIBE_CLASS(EmptyPopupsManager, (Component), (), (), (_emptyPopupPrefab))
};
