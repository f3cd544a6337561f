/*
 * Carries a login from its first attempt to a logged-in player, and ends it when the server says
 * so. startLogin or the player's choice makes a provider, loginRequestReady binds it to
 * finishLogin, handleLoginError and BeginAnew, and one of these takes its answer. Ordinary
 * failures go through CountFailure, which tries again after a pause until StopTrying leaves the
 * decision to the player. The retry count, the time of the first failure and the reconnection flag
 * are static and outlast a single loginUI; finishLogin clears all three. A push from the socket
 * reaches disconnectNow and leads through the alert to EndLogin.
 */
#include "shell/startup/loginUI.h"

#include "core/ConstPlayerPrefs.h"
#include "core/OfLogin.h"
#include "core/VoraAppBuildDataManager.h"
#include "core/VoraEventSystem.h"
#include "core/applicationInfo.h"
#include "core/log.h"
#include "engine/platform/Preferences.h"
#include "network/HttpProvider.h"
#include "network/Neighbours.h"
#include "network/SocketAnswers.h"
#include "network/socketProvidor.h"
#include "services/playerSettings.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/InitScript.h"
#include "shell/startup/LoginProviders.h"
#include "shell/startup/Neighbours.h"
#include "ui/PopupManager.h"

using namespace Providers::Login;
using objectLogic::NetworkError;
using Vora::Analytics::AnalyticType;

namespace UIlogic {
namespace {

constexpr double SecondsBetweenAttempts = 3;
constexpr double LongestTry = 20;  // since the first failure; then the player reads why, and decides

PopupPtr SystemPopup(const char* name, const std::string& prefabPath) {
  return Popup::New()->WithName(name)->WithPrefabResourcePath(prefabPath)->WithNotification(PopupShowNotification::All);
}

void SetScratchCards(int amount) {
  if (GameState::user) GameState::user->SetScratchCard(amount);
}

// Many a screen greets by the name, a guest may have none, and without a level the lobby stays empty.
void SupplyWhatIsMissing(objectLogic::User& user) {
  if (user.fname.empty()) user.fname = user.o_fname.empty() ? "Player" : user.o_fname;
  if (!user.level) user.level = std::make_shared<objectLogic::Level>(0, user.levelInfo ? user.levelInfo->levelNum : 1);
}

// The next player may afford less, and have fewer machines.
void ForgetHabits() {
  playerSettings::FastMode.reset();
  playerSettings::BetIndex = -1;
  playerSettings::RemeberedLastBetSlotDictionary.clear();
  GameState::RecentSlotSceneID.clear();
}

}  // namespace

loginUI::loginUI() {
  auto& pushes = socketProvidor::socketDelegate(socketDelegateEnum::DISCONNECT_NOW);
  // Each new loginUI comes through here, but the listener is static and outlives it, so it is
  // added only when the delegate has none. A second one would handle the same push twice.
  if (!pushes.HasListeners()) pushes.Add(&loginUI::disconnectNow);
}

// ---- Attempts ----

// The last answer may have named a server that can't be reached.
void loginUI::startLogin() {
  HttpProvider::getConfigData();
  loginRequestReady(std::make_shared<LocalLogin>());
}

void loginUI::loginRequestReady(const std::shared_ptr<LoginBase>& provider) {
  // The handlers are bound before the provider is asked, so that an answer given during the call
  // still finds them.
  provider->baseLoginCompleteEvent = {this, &loginUI::finishLogin};
  provider->baseLoginError = {this, &loginUI::handleLoginError};
  provider->baseLoginReset = {this, &loginUI::BeginAnew};
  provider->getLoginInformation();
}

void loginUI::SetLoginType(LoginPref type, FACEBOOK_LOGIN_TYPE_ENUM mode) {
  // The first press takes the flag and a further one ends here. finishLogin, handleLoginError and
  // the Facebook completion event release it through AllowChoice, so a player whose login failed
  // can choose again.
  if (std::exchange(loginBtnDoubleClickProtection, true)) return;
  switch (type) {
    case LoginPref::APPLE:
      neighbours::sendOutsideEvent({"APPLE_CONNECT"});
      return loginRequestReady(std::make_shared<AppleSingIn>());
    case LoginPref::FACEBOOK:
      FacebookLogin::OnFacebookLoginCompleted.AddSingle({this, &loginUI::AllowChoice});
      neighbours::sendOutsideEvent({"FACEBOOK_CONNECT"});
      return loginRequestReady(std::make_shared<FacebookLogin>(mode));
    default:
      neighbours::sendOutsideEvent(
          {"GUEST_CONNECT", AnalyticType::Attribution | AnalyticType::AnalyticsService | AnalyticType::PushEvents});
      return loginRequestReady(std::make_shared<GuestLogin>());
  }
}

void loginUI::connectGuestFacebook() {
  if (!GameState::user) log::Error("try to connect facebook with no existing user");
  // The provider is only watched through a weak pointer: while an earlier request is alive a
  // second is dropped, and once it is gone the way is free without any reset.
  if (!_connection.expired()) return;
  auto provider = std::make_shared<FacebookLogin>(FACEBOOK_LOGIN_TYPE_ENUM::CHECK_USER_ALREADY_EXIST);
  _connection = provider;
  loginRequestReady(provider);
}

// ---- The player is there ----

void loginUI::finishLogin(const std::shared_ptr<objectLogic::loginCompleteResponse>& answer) {
  playerSettings::deleteLoginPref();
  _isInReConnectionProcess = false;
  LOGIN_RETRY_COUNT = 0;
  _failingSince.reset();
  _cover.reset();
  AllowChoice();
  _completeLogin = PresentLogin::Get();
  // Compared before GameState::user is replaced below. With no earlier user it is false, so a
  // first login neither makes way nor forgets habits.
  bool isSomebodyElse = GameState::user && GameState::user->guid != answer->user->guid;
  if (GameState::user && !GameManager::isReConnected)  // they were playing when they connected their account
    isSomebodyElse ? GameManager::Instance->MakeWayForOtherPlayer()
                   : VoraEventSystem::Instance().AboutToRelogin.Invoke();
  if (isSomebodyElse) ForgetHabits();
  GameState::user = answer->user.Pointer();
  SupplyWhatIsMissing(*GameState::user);
  GameManager::DynamicPopup = answer->dynamicPopup;
  config::applicationInfo::setData();  // whatever asks from here on does so with the new login's token
  HttpProvider::BeginLogin();
  // Removed first, so that a second login in the same run leaves one listener and not two.
  neighbours::onScratchCardAmount.Remove(&SetScratchCards);
  neighbours::onScratchCardAmount.Add(&SetScratchCards);
  GameState::isConnected = true;
  GameManager::BlockPauseTimeOut = false;
  if (!answer->user->isNewUser) Preferences::SetInt(ConstPlayerPrefs::FINISHED_TUTORIAL_FIRST_TIME, 1);
  neighbours::setAttributionParameters(*answer);
  onLoginComplete(GameState::user);
  neighbours::checkSocialLogin();
  neighbours::initDynamicPopup(answer->dynamicPopup);
  neighbours::initStore(answer->IAPManager);
  playerSettings::SaveDayfFromInstall(answer->user->create_date);
  // The exchange clears the flag whatever the outcome, so the failure is told of once at most. A
  // facebookID shows that the account got connected after all.
  if (std::exchange(_hasLostConnection, false) && answer->user->facebookID.empty())
    TellOfFailedConnection(std::make_shared<NetworkError>("no answer"));
}

// ---- Or not ----

void loginUI::handleLoginError(Error error) {
  AllowChoice();
  // This has to come before the switch: after a complete login an error concerns only the account
  // being connected, and the cases below would start another login under a player who is already
  // in.
  if (_completeLogin) return TellOfFailedConnection(error);
  _hasLostConnection |= !_connection.expired();
  // Replaced only now, because the switch reads the code, whereas TellOfFailedConnection takes a
  // missing error as nothing to tell.
  if (!error) error = std::make_shared<NetworkError>("empty error response");
  switch (error->code) {
    case 555:
      _cover.reset();
      return PopupManager::OpenSystemPopup(
          SystemPopup("VERSION_SUPPORT", VoraAppBuildDataManager::GetCurrentAppRrcPath() + "UpgradeVersion_Popup"));
    case 556:
      if (!playerSettings::isLoggedByFacebook()) return ShowLoginChoice();
      return loginRequestReady(std::make_shared<FacebookLogin>(FACEBOOK_LOGIN_TYPE_ENUM::CONNECT_DIRECT));
    case LoginBase::ComesAsGuest:
      return TakeOtherWay({this, [this] { loginRequestReady(std::make_shared<GuestLogin>()); }});
    case LoginBase::Refused:
      log::Error("Error to login: " + error->msg);
      return StopTrying(*error);
    default:
      log::Error("Error to login: " + error->msg);
      return CountFailure(*error, {this, &loginUI::startLogin});
  }
}

// Who has changed their mind needs no telling.
void loginUI::TellOfFailedConnection(const Error& error) const {
  if (!error || error->code == LoginBase::ComesAsGuest) return;
  PopupManager::OpenSystemPopup(
      SystemPopup("NOT_CONNECTED", "Prefab/popups/NetworkErrorPopup")
          ->WithParent(neighbours::mainCanvas())
          ->WithData(objectLogic::ErrorPopupObj{
              "Not connected", "Your account could not be connected.\nPlease try again later.", "Play on"}));
}

void loginUI::BeginAnew() {
  TakeOtherWay([] { GameManager::Instance->DoResetAppLogic(); });
}

// At once the first time. A server that keeps sending the player round is one that fails.
void loginUI::TakeOtherWay(Action<> way) {
  // The first detour raises the count from 0 to 1 and runs at once. A second finds 1, so
  // CountFailure makes it 2, which deletes the login preference, and the detour waits three
  // seconds.
  if (LOGIN_RETRY_COUNT > 0) return CountFailure(NetworkError("the login does not end"), std::move(way));
  ++LOGIN_RETRY_COUNT;
  way();
}

// If attempts fail at once, the sixth failure comes about 15 seconds after the first and ends the
// series by count. If each takes 10 seconds, failures come at 0, 13 and 26 seconds, and the third
// ends it by time, as 26 is more than 20. The time is looked at only when a failure arrives; it
// does not cut a running attempt short.
void loginUI::CountFailure(const NetworkError& error, Action<> tryAgain) {
  ++LOGIN_RETRY_COUNT;
  // Tested for equality, so that one series deletes the preference once and not again at 3, 4 and
  // 5.
  if (LOGIN_RETRY_COUNT == MAX_ATTEMPS_BEFROE_DELETING_DEVICE_LOGIN_PREF) playerSettings::deleteLoginPref();
  if (!_failingSince) _failingSince = Clock::Time();
  bool hasTakenLong = Clock::Time() > *_failingSince + LongestTry;
  if (LOGIN_RETRY_COUNT >= MAX_ATTEMPS_BEFROE_SHOW_SUPPORT_MSG || hasTakenLong) return StopTrying(error);
  _cover = neighbours::coverScreen();
  _IJobRepeat.KillSilently();
  _IJobRepeat = After(SecondsBetweenAttempts, nullptr, std::move(tryAgain));
}

void loginUI::StopTrying(const NetworkError& error) {
  // Only an HttpAPIError whose isHttpAPIError is false counts as NoInternet. Other errors, such as
  // the plain NetworkError from TakeOtherWay, become LoginFailed.
  auto answer = dynamic_cast<const objectLogic::HttpAPIError*>(&error);
  auto problem = answer && !answer->isHttpAPIError ? StartProblem::NoInternet : StartProblem::LoginFailed;
  // Cleared so that the offered attempt has the full count and time before it. Otherwise its first
  // failure would stop it at once.
  LOGIN_RETRY_COUNT = 0;
  _failingSince.reset();
  _cover.reset();
  InitScript::Instance->OfferAttempt(problem, {this, &loginUI::startLogin});
}

void loginUI::ShowLoginChoice() {
  _cover.reset();  // from here on the player is waited for
  GameManager::BlockPauseTimeOut = true;
  auto popup = SystemPopup("LOGIN_PREF", VoraAppBuildDataManager::GetCurrentAppRrcPath() + "FirstConnectPopup_Popup");
  popup->WithDialogResponseObject({this, [this](const AnyData& choice) {
                                     // An answer that holds no LoginPref logs in as a guest, so
                                     // the login goes on all the same.
                                     auto type = choice.As<LoginPref>();
                                     SetLoginType(type ? *type : LoginPref::GUEST,
                                                  FACEBOOK_LOGIN_TYPE_ENUM::CONNECT_DIRECT);
                                   }});
  PopupManager::OpenSystemPopup(popup);
}

// ---- The player is gone ----

void loginUI::EndLogin() {
  socketAPI::TellHeldNews();  // what it has won comes again after the next one
  PresentLogin::End();
  HttpProvider::EndLogin();
  socketProvidor::EndLogin();
}

void loginUI::disconnectNow(std::shared_ptr<convertableObjects> push, std::shared_ptr<objectLogic::SocketAPIerror>) {
  if (!GameState::AppDesign || !GameState::AppDesign->managerSettingsUnity) {
    return log::logMsg(LogLevel::Error, "disconnectNow  ==  > code error", "there are no settings");
  }
  // The settings can switch this off; the push is then ignored and the login stays.
  if (!GameState::AppDesign->managerSettingsUnity->disconnectSocket) return;
  // The server still speaks of an earlier login.
  auto reason = std::dynamic_pointer_cast<objectLogic::DisconnectNow>(push);
  if (reason && GameState::user && reason->message == "invalid login token" &&
      reason->loginToken == GameState::user->loginToken)
    return;
  showLoginToMultiPlatformAlert();
}

void loginUI::showLoginToMultiPlatformAlert() {
  if (GameManager::Instance->IsAboutToReset()) return EndLogin();
  // A further alert is dropped until finishLogin clears the flag, so one popup is opened for one
  // lost login.
  if (std::exchange(_isInReConnectionProcess, true)) return;
  PopupManager::OpenSystemPopup(SystemPopup("NETWORK_ERROR_POPUP", "Prefab/popups/Network401Popup")
                                    ->WithParent(neighbours::mainCanvas())
                                    ->WithDialogResponse([](bool) { GameManager::Instance->ReturnedAfterXTime(); }));
  EndLogin();
}

}  // namespace UIlogic
