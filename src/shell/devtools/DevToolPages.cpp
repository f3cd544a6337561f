/*
 * Fills in the pages of the developers' panel and carries out what is pressed on them. Each page
 * hooks its widgets up in RegisterToButtons or OnStart, after the base class has done its own
 * part, and from then on acts through handlers. What they change lies outside the pages: the
 * stored preferences, the environment for the next start, and the status code in applicationInfo.
 * The environment and status code pages turn a drop-down position straight into a value, so the
 * order of their options must not drift from what they index.
 */
#include "shell/devtools/DevToolPages.h"

#include "core/ConstPlayerPrefs.h"
#include "core/StartState.h"
#include "core/VoraAppBuildDataManager.h"
#include "core/applicationInfo.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "services/DeviceInfo.h"
#include "services/StoredFiles.h"
#include "shell/devtools/Neighbours.h"
#include "shell/devtools/VoraDevToolsManager.h"
#include "shell/startup/GameManager.h"

REGISTER_COMPONENT(VoraDevBasicOptionsPopup);
REGISTER_COMPONENT(VoraDevAppDataPopup);
REGISTER_COMPONENT(VoraDevAssetPopup);
REGISTER_COMPONENT(VoraDevChangeEnv);
REGISTER_COMPONENT(VoraDevStatusCodePopup);
REGISTER_COMPONENT(VoraDevNotification);
REGISTER_COMPONENT(VoraDevMilestonePopup);

// ---- Basic options

void VoraDevBasicOptionsPopup::RegisterToButtons() {
  VoraDevPopupBase::RegisterToButtons();
  VoraDevToolsManager::Instance->CloseMainPage();
  doReloginBtn->OnPress.Add(this, &VoraDevBasicOptionsPopup::OnClickedRelogin);
  viewAppData->OnPress.Add(this, &VoraDevBasicOptionsPopup::OnClickedAppData);
}

void VoraDevBasicOptionsPopup::OnClickedRelogin() {
  OnClose();
  GameManager::Instance->ReturnedAfterXTime();
}

void VoraDevBasicOptionsPopup::OnClickedAppData() {
  // The template is a member of this page, so it is handed over before the page closes itself.
  VoraDevToolsManager::Instance->Open(viewAppDataPopup);
  OnClose();
}

// ---- Application data

void VoraDevAppDataPopup::RegisterToButtons() {
  VoraDevPopupBase::RegisterToButtons();
  auto* data = VoraAppBuildDataManager::Instance().GetCurrentAppDataForBuild();
  // Without data for this build the labels keep the text their template gave them.
  if (!data) return;
  // A label the template leaves out is skipped, so a layout may show only some of the values.
  auto show = [](const Ref<Text>& label, const char* name, const std::string& value) {
    if (label) label->Set(fmt::format("{}: {}", name, value));
  };
  show(appStageUrlText, "appStageUrl", data->StageUrl);
  show(appProductionUrlText, "appProductionUrl", data->ProductionUrl);
  show(appPreProductionUrlText, "appPreProductionUrl", data->PreProductionUrl);
  show(dynamicLinkUrlText, "dynamicId", data->DynamicAppLinkUrl);
  show(adjustTokenText, "adjustId", data->AttributionTokenId);
  show(facebookIdText, "facebookId", data->FacebookAppId);
  show(facebookNameIdText, "facebookNameId", data->FacebookAppName);
}

// ---- Environment

void VoraDevChangeEnv::OnStart() {
  VoraDevPopupBase::OnStart();
  std::vector<std::string> names;
  // Negative values are not offered. OnChosen casts the position back to an Environment, so the
  // remaining values have to run 0, 1, 2 and so on, in this order and without gaps.
  for (auto& environment : EnumNamesOf<Environment>())
    if (environment.value >= 0) names.emplace_back(environment.name);
  envDropDown->SetOptions(names);
  // Showing the current environment must not count as a choice, since OnChosen deletes the
  // packages and restarts. It is therefore set quietly, and before the handler is added.
  envDropDown->SetValueQuietly(static_cast<int>(StartState::CurrentEnvironment()));
  envDropDown->OnPicked.Add(this, &VoraDevChangeEnv::OnChosen);
}

void VoraDevChangeEnv::OnChosen(int position) {
  auto environment = static_cast<Environment>(position);
  log::logMsg(LogLevel::Log, fmt::format("{}: Environment set as -> {}", "VoraDevChangeEnv", NameOf(environment)));
  // The restart comes last, when the old environment's cached packages are gone and the new choice
  // is made.
  Utils::DeleteCachedAssetsFolder();
  StartState::ChangeEnvironment(environment);
  Utils::RestartApp();
}

// ---- Status codes

const OrderedMap<std::string, std::optional<int>> VoraDevStatusCodePopup::statusCodes{
    {"Default No Error", std::nullopt},
    {"Error", 200},
    {"Response With Cache", 404},
    {"Server Error", 500},
    {"Server TimeOut", 0},
    {"404 Error", 401}};

void VoraDevStatusCodePopup::RegisterToButtons() {
  VoraDevPopupBase::RegisterToButtons();
  std::vector<std::string> options;
  // Options follow the order of the map, which lets OnClickedClose look up the code by position.
  // The entry for 500 reads "Server Error - 500", and one without a code ends after the dash.
  for (auto& [label, code] : statusCodes)
    options.push_back(fmt::format("{} - {}", label, code ? std::to_string(*code) : ""));
  dropDown->SetOptions(options);
}

void VoraDevStatusCodePopup::OnClickedClose() {
  // The choice takes effect here, on closing, and not when an option is picked. Position 3 gives
  // 500; an entry without a code gives 0.
  config::applicationInfo::SetStatusCode((statusCodes.begin() + dropDown->Value())->second.value_or(0));
  VoraDevPopupBase::OnClickedClose();
}

// ---- Notifications

void VoraDevNotification::RegisterToButtons() {
  VoraDevPopupBase::RegisterToButtons();
  VoraDevToolsManager::Instance->CloseMainPage();
  Bind(OptIn, &VoraDevNotification::OnClickedOptIn);
  Bind(OptInBySOcket, &VoraDevNotification::OnClickedOptInBySocket);
  Bind(sendLocal, &VoraDevNotification::OnClickedSendLocal);
  Bind(sendRemote, &VoraDevNotification::OnClickedSendRemote);

  // This has to be set before the answer arrives, because ShowSetting adds its lines below the
  // text it finds here.
  notificationStatus->Set("status : " + NameOf(NotificationService::Get().GetPermission()));
  HttpProvider::PostData<objectLogic::NotificationSetting>(httpAPICommand::GET_PLAYER_NOTIFICATION_SETTINGS)
      ->onSuccess({this, &VoraDevNotification::ShowSetting})
      ->Send();
}

// The deed is captured by value and runs before OnClose, while the page is still open.
void VoraDevNotification::Bind(const Ref<Button>& button, void (VoraDevNotification::*deed)()) {
  button->OnPress.Add(this, [this, deed] {
    (this->*deed)();
    OnClose();
  });
}

void VoraDevNotification::ShowSetting(std::shared_ptr<objectLogic::NotificationSetting> setting) {
  // An answer without a setting leaves just the permission on display.
  if (!setting) return;
  notificationStatus->Set(fmt::format("{}\npushToken : {}\nuserId : {}\nOSexternalUserId : {}\nsubscribed : {}",
                                      notificationStatus->Value(), setting->pushToken.value_or(""),
                                      setting->userId.value_or(""), setting->OSexternalUserId, setting->subscribed));
}

// More than a question: with permission it schedules a test notification, and without it deletes
// the NOTIFICATION_POP_UP preference, so call it once for each press.
bool VoraDevNotification::IsAllowedAlready() {
  bool isAllowed = NotificationService::Get().GetPermission() == Permission::Allowed;
  if (isAllowed)
    neighbours::scheduleTestNotification("Notification is already allowed!!!!");
  else
    Preferences::Delete(ConstPlayerPrefs::NOTIFICATION_POP_UP);
  return isAllowed;
}

void VoraDevNotification::OnClickedOptIn() {
  if (!IsAllowedAlready()) neighbours::askForNotifications();
}

void VoraDevNotification::OnClickedOptInBySocket() {
  // The server is asked only when the device has not yet given permission.
  if (!IsAllowedAlready()) HttpProvider::PostData<objectLogic::EmptyRequest>(httpAPICommand::OPT_IN_BY_SOCKET)->Send();
}

void VoraDevNotification::OnClickedSendLocal() {
  neighbours::scheduleTestNotification("Hello from the developers' panel!");
}

void VoraDevNotification::OnClickedSendRemote() {
  HttpProvider::PostData<objectLogic::EmptyRequest>(httpAPICommand::SEND_REMOTE_NOTIFICATION)->Send();
}

// ---- Milestones

void VoraDevMilestonePopup::RegisterToButtons() {
  VoraDevPopupBase::RegisterToButtons();
  // Unlike the buttons set up by Bind, this one leaves the page open.
  removePrefs->OnPress.Add(this, [] {
    Preferences::Delete("MilestoneSales");  // which of them the player has seen
    Preferences::Flush();
  });
}
