/*
 * Runs the developers' panel. OnStart ties the circle gesture to the main page and the buttons to
 * their pages or actions. A page button goes through EnableCanvasGuiByType, which shows a static
 * page or copies a template.
 */
#include "shell/devtools/VoraDevToolsManager.h"

#include "core/applicationInfo.h"
#include "core/configurationManager.h"
#include "engine/content/Describe.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "records/design/MachineCatalogue.h"
#include "shell/devtools/DebugOptionsPage.h"
#include "shell/scenes/MainCanvas.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/InitScript.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(VoraDevToolsManager);

void VoraDevToolsManager::OnStart() {
  auto bind = [](const Ref<Button>& button, const Action<>& press) {
    // Replaces whatever handlers the button had, so a press runs just this one.
    button->OnPress.RemoveAll();
    button->OnPress.Add(press);
  };
  circleDetector->OnCompletedCirclesToOpen.Add(this, &VoraDevToolsManager::ToggleDevTools);
  for (const auto& canvas : GetCombinedCanvases())
    if (canvas.ActionButton) bind(canvas.ActionButton, {this, [this, canvas] { OnClickedActionBtn(canvas); }});
  bind(ForceCloseLoaderButton, {this, [] { MainCanvas::instance->ShowHideLoadingScreen(false); }});
  bind(ResetPlayerPrefsButton, &InitScript::ResetPrefsOnly);
  bind(ClosePopup, {this, &VoraDevToolsManager::OnClickedClosePopups});
}

void VoraDevToolsManager::ToggleDevTools() {
  if (!VoraDevPopupBase) return;
  if (VoraDevPopupBase->GetObject().IsActive()) return CloseMainPage();
  // Filled in at each opening, so the text reflects the user and settings of that moment.
  SetEnvironmentText();
  EnableCanvasGuiByType(VORA_DEV_CANVASES::VORA_MAIN_DEV_PANEL);
}

void VoraDevToolsManager::CloseMainPage() {
  // The member has the same name as its class, which is why the signatures write
  // ::VoraDevPopupBase for the type.
  if (VoraDevPopupBase) VoraDevPopupBase->OnClose();
}

void VoraDevToolsManager::OnClickedClosePopups() {
  PopupManager::removeAllPopupAndCloseCurrent();
  CloseMainPage();
}

void VoraDevToolsManager::EnableCanvasGuiByType(VORA_DEV_CANVASES type) {
  for (const auto& canvas : GetCombinedCanvases()) {
    // Entries without a page are skipped, and the loop goes on after a match, so two entries of
    // one type both open.
    if (!canvas.Popup || canvas.CanvasType != type) continue;
    if (canvas.IsStatic)
      canvas.Popup->GetObject().SetActive(true);
    else
      Open(canvas.Popup);
  }
}

void VoraDevToolsManager::Open(const Ref<::VoraDevPopupBase>& page) {
  Object::Copy(page, GetObject());
}

// Returns a new list, first the templates' entries and then the static ones; changing it leaves
// the members as they are.
std::vector<VoraDevToolsManager::VoraDevCanvas> VoraDevToolsManager::GetCombinedCanvases() const {
  auto all = voraDevCanvases;
  all.insert(all.end(), voraDevStaticCanvases.begin(), voraDevStaticCanvases.end());
  return all;
}

void VoraDevToolsManager::SetEnvironmentText() {
  const auto& user = GameState::user;
  const auto& slots = GameState::managerSlots;
  // A stored override wins; the configured value is looked up only when there is none.
  std::string packages = Preferences::GetText(DebugOptionsPage::OVERRIDE_MANAGER_ASSET_BUNDLE);
  if (packages.empty())
    if (auto configured = configurationManager::GetConfigValue("managerAssetsBundle")) packages = *configured + "\n";
  EnvironmentAndVersionText->Set(
      fmt::format("Current Environment: {}\nUser ID: {}\nVersion: {}\nManagerSlots: {}\nManagerAssetBundle: {}",
                  NameOf(StartState::CurrentEnvironment()), user ? std::to_string(user->guid) : "", Device::Version(),
                  slots && slots->applicationInfo ? slots->applicationInfo->managerSlots : "", packages));
}
