// Shows what the game has stored on the device, and deletes it.
#pragma once

#include "engine/text/Text.h"
#include "shell/devtools/VoraDevPopupBase.h"

namespace VoraDevPrefsViewer {

// One stored value.
class VoraDevPlayerPrefsContainer : public Component {
 public:
  // Meant for one call on a fresh copy: a second would add another handler to the delete button.
  void Init(const std::string& keyName, const std::string& value);
  void DeletePrefs(const std::string& keyName);

 private:
  Ref<Text> keyNameText, keyValueText;
  Ref<Button> deleteBtn;
  BOOST_DESCRIBE_CLASS(VoraDevPlayerPrefsContainer, (Component), (), (), (keyNameText, keyValueText, deleteBtn))
};

// Builds its rows once, when the page starts, so values stored later appear on a page opened anew.
class VoraDevPlayerPrefsViewerPopup : public VoraDevPopupBase {
 protected:
  void RegisterToButtons() override;

 private:
  // Copied for each row; the copies go under trToSpawnContainersAt.
  Ref<VoraDevPlayerPrefsContainer> playerPrefsContainerPrefab;
  Ref<Object> trToSpawnContainersAt;
  BOOST_DESCRIBE_CLASS(VoraDevPlayerPrefsViewerPopup, (VoraDevPopupBase), (), (),
                       (playerPrefsContainerPrefab, trToSpawnContainersAt))
};

}  // namespace VoraDevPrefsViewer
