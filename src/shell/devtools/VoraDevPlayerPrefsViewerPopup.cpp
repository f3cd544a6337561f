/*
 * Lists the stored values under the known keys, one row for each, and lets a row delete its own.
 * The popup copies a row template and fills it through Init; pressing the row's button removes the
 * key and then the row.
 */
#include "shell/devtools/VoraDevPlayerPrefsViewerPopup.h"

#include "core/ConstPlayerPrefs.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "services/StoredFiles.h"

namespace VoraDevPrefsViewer {

REGISTER_COMPONENT(VoraDevPlayerPrefsContainer);
REGISTER_COMPONENT(VoraDevPlayerPrefsViewerPopup);

namespace {

std::string StoredValue(const std::string& key) {
  // The getters are tried in turn, and text is what remains when neither number is positive.
  if (float number = Preferences::GetFloat(key); number > 0) return ToText(number);
  if (int number = Preferences::GetInt(key); number >= 1) return ToText(number);
  return Preferences::GetText(key);
}

}  // namespace

void VoraDevPlayerPrefsContainer::Init(const std::string& keyName, const std::string& value) {
  keyNameText->Set("Key Name: " + keyName);
  keyValueText->rich = false;  // players wrote some of them
  keyValueText->Set("Key Value: " + value);
  deleteBtn->OnPress.Add(this, [this, keyName] { DeletePrefs(keyName); });
}

void VoraDevPlayerPrefsContainer::DeletePrefs(const std::string& keyName) {
  Utils::DeleteKeyInPrefs(keyName);
  Preferences::Flush();
  // keyName lives in the handler of this row's button, so it must not be read after this.
  GetObject().Destroy();
}

void VoraDevPlayerPrefsViewerPopup::RegisterToButtons() {
  VoraDevPopupBase::RegisterToButtons();
  std::set<std::string> shown;  // some keys go by two names
  for (auto& key : ConstPlayerPrefs::GetAllKeys()) {
    std::string value = StoredValue(key);
    // Keys without a value get no row and aren't remembered as shown.
    if (value.empty() || !shown.insert(key).second) continue;
    Object::Copy(playerPrefsContainerPrefab, trToSpawnContainersAt)->Init(key, value);
  }
}

}  // namespace VoraDevPrefsViewer
