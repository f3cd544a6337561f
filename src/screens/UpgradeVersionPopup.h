// The server refuses this version of the game: it sends the player to the store, and stays.
#pragma once

#include "engine/text/Text.h"
#include "ui/PopupBase.h"

class UpgradeVersionPopup : public PopupBase {
 public:
  void OnUpgrade();

 private:
  Ref<Text> updateTxt;
  BOOST_DESCRIBE_CLASS(UpgradeVersionPopup, (PopupBase), (OnUpgrade), (), (updateTxt))
};
