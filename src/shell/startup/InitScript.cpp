/*
 * Leads from the start of the app to a login, and back to it later. BringUp loads the
 * configuration, checks it and asks for the app resource; the first good answer becomes
 * GameState::AppDesign and starts the login, while answers after a relogin only update it. What
 * fails on the way ends in OfferAttempt, which loads the configuration again before it repeats the
 * failed step. LoginComplete informs the services, and through OnUserLoginComplete the analytics.
 * Firebase starts alongside, and nothing here waits for it.
 */
#include "shell/startup/InitScript.h"

#include <fmt/chrono.h>

#include "core/AskAtStart.h"
#include "core/ConstPlayerPrefs.h"
#include "core/configurationManager.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "network/HttpProvider.h"
#include "network/NobodyWaits.h"
#include "network/socketProvidor.h"
#include "records/ShownScene.h"
#include "records/design/AppDesign.h"
#include "screens/UIRestrictionsController.h"
#include "services/playerSettings.h"
#include "shell/packages/CacheManager.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/startup/FirebaseInitScript.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/Neighbours.h"
#include "shell/startup/StartProblem.h"
#include "shell/startup/loginUI.h"

using objectLogic::AppDesign;
using objectLogic::User;
using Vora::Analytics::AnalyticType;

namespace UIlogic {
namespace {

constexpr const char* FIRST_APPEARANCE_PREF = "FIRST_APPEARANCE_PREF";
constexpr const char* MANAGER_ASSET_BUNDLES = "managerAssetsBundle";
constexpr const char* APP_RESOURCE_LINK = "AppResourceLink";
constexpr const char* DAYS_FROM_INSTALL = "daysFromInstall";
constexpr const char* SOCKET_VERSION = "socketAPIversion";

void RememberFirstRun() {
  // Called at every start and relogin, yet the first date stays until the preferences are cleared.
  if (Preferences::Has(FIRST_APPEARANCE_PREF)) return;
  auto now = Clock::Utc();
  // Only the part within the second, since the formatted time ends at whole seconds. With
  // 1700000000007 milliseconds since the epoch this is 7, written as ".007Z".
  auto milliseconds = std::chrono::floor<std::chrono::milliseconds>(now.time_since_epoch()).count() % 1000;
  auto seconds = fmt::gmtime(std::chrono::system_clock::to_time_t(now));
  Preferences::SetText(FIRST_APPEARANCE_PREF, fmt::format("{:%Y-%m-%dT%H:%M:%S}.{:03}Z", seconds, milliseconds));
}

HttpRequest AppResourceRequest() {
  // A stored override goes before the configured value. If both are missing, an empty text is
  // sent.
  std::string packages = Preferences::GetText("OVERRIDE_MANAGER_ASSET_BUNDLE");
  if (packages.empty()) packages = configurationManager::GetConfigValue(MANAGER_ASSET_BUNDLES).value_or("");
  Json::Object body{{DAYS_FROM_INSTALL, std::to_string(playerSettings::daysFromInstall())},
                    {MANAGER_ASSET_BUNDLES, packages}};
  return {.method = "POST",
          .address = configurationManager::GetConfigValue(APP_RESOURCE_LINK).value_or(""),
          .body = Json(body).Write(),
          .headers = {{"Content-Type", "application/json"}}};
}

}  // namespace

REGISTER_COMPONENT(InitScript);

// ---- From the start to the first login ----

void InitScript::OnCreated() {
  VoraMonoton::OnCreated();
  if (!IsTheInstance()) return;
  RememberFirstRun();
  _currentEnvironment = configurationManager::LoadEnvironment();
  Device::KeepAwake(true);
  // Registered before BringUp is started, so that no login can be complete without the analytics
  // hearing of it.
  OnUserLoginComplete.AddListener({this, &InitScript::PostLoginAnalyticSetup});
  Start(this, BringUp());
}

void InitScript::OnStart() {
  // Has to live in a shared_ptr, because its routine calls shared_from_this().
  firebaseInit = std::make_shared<FirebaseInitScript>();
  Start(this, firebaseInit->Init());
  neighbours::startAttribution(CurrentEnvironment() == Environment::Production);
  neighbours::sendOutsideEvent({"OPEN_OF_THE_APP"});
  neighbours::startPushService();
}

Routine InitScript::BringUp() {
  log::logMsg(LogLevel::Log, Format("{0} - Starting sequence...", ClassName(*this)));
  // Covers both waits, so an exception from the configuration or from the connection leads to the
  // same offer to begin again.
  try {
    co_await configurationManager::InitConfig(CurrentEnvironment());
    co_await StartConnection();
  } catch (const std::exception& error) {
    log::Error(error);
    BeginAgain();
  }
}

void InitScript::BeginAgain() {
  // The new attempt is the whole of BringUp, not just the part that failed.
  OfferAttempt(StartProblem::UnderMaintenance, {this, [this] { Start(this, BringUp()); }});
}

// Whatever has failed, an address or a version may be at fault: another attempt begins with those that hold by then.
void InitScript::OfferAttempt(StartProblem problem, Action<> attempt) {
  ShowStartProblem(problem, {this, [this, attempt] {
                               // If the player asks again while an attempt is running, the old one
                               // ends, so that no two run side by side.
                               _attempt.Stop();
                               _attempt = Start(this, AttemptAnew(attempt));
                             }});
}

Routine InitScript::AttemptAnew(Action<> attempt) {
  configurationManager::Doubt();
  co_await configurationManager::InitConfig(CurrentEnvironment());
  // While the configuration is incomplete the wanted step is not lost: it is handed on to the next
  // offer and runs once all keys are there.
  TakeConfiguration() ? attempt() : OfferAttempt(StartProblem::UnderMaintenance, attempt);
}

bool InitScript::TakeConfiguration() {
  // Only the socket version is taken over here, but the others are checked as well: without the
  // resource link, for one, AppResourceRequest would be left with an empty address.
  for (const char* key : {SOCKET_VERSION, APP_RESOURCE_LINK, "httpHost", "httpAPIversion", "socketHost",
                          "resetEmitCounter", "maxEmitAllowd"}) {
    if (configurationManager::GetConfigValue(key)) continue;
    log::Error("InitScript: Failed to get '{0}' in config!", key);
    return false;
  }
  socketProvidor::socketAPIversion = *configurationManager::GetConfigValue(SOCKET_VERSION);
  return true;
}

Routine InitScript::StartConnection() {
  if (GameState::isConnected) co_return;
  if (!TakeConfiguration()) {
    // Called directly, since a missing key throws nothing and BringUp's handler would not notice.
    BeginAgain();
    co_return;
  }
  ShownScene::MovedScene.AddOnly(this, &InitScript::MovedSceneCallback);
  co_await CheckInternetConnectionAndGetAppResource(false);
}

Routine InitScript::CheckInternetConnectionAndGetAppResource(bool relogin) {
  // Shared with the callback, which copies the answer into it: the reference it receives need not
  // outlast the call, and this routine reads the answer only after waking.
  auto answer = std::make_shared<HttpAnswer>();
  Job exchange = Job::Make();
  AskAtStart(AppResourceRequest(), [answer, exchange](const HttpAnswer& received) mutable {
    *answer = received;
    exchange.Complete();
  });
  co_await exchange;

  Action<> tryAgain{this, [this, relogin] {
                      // A relogin goes through GetReLoginBundles, so that _designRenewal holds the
                      // new request too and ReLogin can stop it.
                      if (relogin) return GetReLoginBundles();
                      Start(this, CheckInternetConnectionAndGetAppResource(false));
                    }};
  // No answer at all is taken for a missing connection. A status such as 404, or a 200 whose body
  // cannot be used, shows the maintenance screen. The last condition also does the work:
  // ApplyAppResource runs only for a status from 200 to 299, and if it succeeds nothing is left to
  // do.
  if (!answer->answered) {
    OfferAttempt(StartProblem::NoInternet, tryAgain);
  } else if (answer->status < 200 || answer->status >= 300 || !ApplyAppResource(answer->body, relogin)) {
    OfferAttempt(StartProblem::UnderMaintenance, tryAgain);
  }
}

bool InitScript::ApplyAppResource(const std::string& json, bool relogin) {
  try {
    auto design = objectLogic::convertFromJSON<AppDesign>(json);
    // Refused before anything is changed, so a bad answer leaves the design in use as it was.
    if (!design || !design->error.value_or("").empty() || !design->managerDesignUnity) {
      log::Error("{0} - Error downloading AppDesign", ClassName(*this));
      return false;
    }
    if (relogin)
      RenewDesign(*design);
    else
      UseFirstDesign(design);
    return true;
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Error, error, "Failed to parse app resource");
    return false;
  }
}

void InitScript::UseFirstDesign(std::shared_ptr<AppDesign> design) {
  // Only from now on is there a design to renew, so only now does a relogin ask for it again.
  OnUserReLogin.AddOnly(this, &InitScript::GetReLoginBundles);
  design->SupplyPetsDesign();
  GameState::AppDesign = design;
  GameState::isGameResourceReadyToLoad = true;
  GameState::IsConnectToVoraServer = true;
  HttpProvider::Setup();
  StartLogin();
  log::logMsg(LogLevel::Log, Format("{0} - Init sequence finished!", ClassName(*this)));
  // Comes last, because GameManager answers with LoadResources, which needs the design and waits
  // for the user of the login started above.
  OnGameResourceIsReadyToLoad.Invoke();
}

void InitScript::RenewDesign(const AppDesign& design) {
  // Changes the existing object instead of replacing it, so whoever holds it sees the new values.
  // UseFirstDesign must have run before.
  GameState::AppDesign->UpdateAfterReLogin(design);
  ReferencerProvider::ManagerAssetsBundle()->OnInitDataReady();
  GameState::OnManagerDesignUnityReady.Invoke();
  OnReloginManager.Invoke();
}

void InitScript::GetReLoginBundles() {
  // A slower answer to an earlier request could otherwise overwrite the newer design.
  _designRenewal.Stop();
  _designRenewal = Start(this, CheckInternetConnectionAndGetAppResource(true));
}

// ---- Logins ----

// One that is still under way ends here, and nobody hears of it.
loginUI& InitScript::MakeLogin() {
  _loginUI = std::make_shared<UIlogic::loginUI>();
  _loginUI->onLoginComplete = {this, &InitScript::LoginComplete};
  return *_loginUI;
}

void InitScript::StartLogin() {
  MakeLogin().startLogin();
}

void InitScript::ReLogin() {
  // Both belong to the time before this login. Left running, they could still put a problem screen
  // over it.
  _designRenewal.Stop();
  _attempt.Stop();
  HideStartProblem();
  RememberFirstRun();  // who has deleted their account begins anew
  socketProvidor::Disconnect();
  StartLogin();
}

// Goes to the login at hand and makes one only if there is none, as MakeLogin would drop one that
// is under way.
void InitScript::SetLoginType(LoginPref type, FACEBOOK_LOGIN_TYPE_ENUM mode) {
  (_loginUI ? *_loginUI : MakeLogin()).SetLoginType(type, mode);
}
void InitScript::connectGuestFacebook() {
  (_loginUI ? *_loginUI : MakeLogin()).connectGuestFacebook();
}

void InitScript::LoginComplete(const std::shared_ptr<User>& user) {
  if (user) {
    Preferences::SetText(ConstPlayerPrefs::USER_CREATED_DATE, user->create_date);
    log::logMsg(LogLevel::Log, fmt::format("<color=yellow>user:{}</color>", user->guid));
  }
  if (uiRestrictionsController && user) uiRestrictionsController->Setup(*user);
  NobodyWaits unseen;  // for what the services ask now
  if (IsReLogin()) {
    OnUserReLogin.Raise();
    GameState::OnReceivedManagers.Raise();  // the documents of the first login still hold
  }
  ++_loginCount;
  // Raised for the first login and for later ones, after the events that only a relogin brings.
  OnUserLoginComplete.Invoke();
}

// ---- What the analytics are told ----

void InitScript::MovedSceneCallback(const std::string& scene) {
  // For the scene "lobby" the event is "MOVED_SCENE_lobby".
  GameManager::SendPixelEvent("MOVED_SCENE_" + scene);
}

void InitScript::PostLoginAnalyticSetup() {
  const User& user = *GameState::user;
  // Turns any value into text; services is a set of flags that names the receivers.
  auto tag = [](const char* key, const auto& value, int services) {
    neighbours::tagPlayer(key, fmt::format("{}", value), services);
  };
  constexpr int All = AnalyticType::Attribution | AnalyticType::AttributionPartner | AnalyticType::AnalyticsService |
                      AnalyticType::PushEvents;
  tag("userid", user.guid, All);
  tag("loginesguid", user.loginESGuid, All);
  tag("build", Device::Version(), All);
  if (user.level) {
    tag("level", user.level->levelNumber, All);
    tag("vip", user.level->vipPoints, All);
  }
  tag("Device Name", Device::Name(), AnalyticType::AnalyticsService);
  tag("Device Model", Device::Model(), AnalyticType::AnalyticsService);
  tag("Device Unique Identifier", Device::Id(), AnalyticType::AnalyticsService);
  if (!user.facebookID.empty()) tag("fbid", user.facebookID, All);
  tag("paymentAmount", user.paymentsAmount, All);
  // Empty as long as there is no answer: then no tag is sent, rather than a "False" that nobody
  // has said.
  if (auto allowed = neighbours::areNotificationsAllowed()) {
    tag("notificationAuthorized", *allowed ? "True" : "False", AnalyticType::PushEvents);
  }
  if (user.segment) {
    const auto& segment = *user.segment;
    if (!segment.value.empty()) tag("segment", segment.value, AnalyticType::PushEvents);
    tag("dfp", segment.DFP, AnalyticType::PushEvents);
    tag("dspc", static_cast<int>(segment.DSPC), AnalyticType::PushEvents);
    // Sent in whole hundredths, with the rest cut off and not rounded: 0.257 becomes 25. The same
    // goes for maxEnp.
    tag("enp", static_cast<int>(segment.ENP * 100), AnalyticType::PushEvents);
    tag("maxEnp", static_cast<int>(segment.maxENP * 100), AnalyticType::PushEvents);
    tag("pps", segment.PPS, AnalyticType::PushEvents);
    tag("tc", static_cast<int>(segment.TC), AnalyticType::PushEvents);
  }
  if (user.club) tag("club", user.club->id, AnalyticType::PushEvents);

  std::string guid = std::to_string(user.guid);
  // Goes to three of the four services in All; AttributionPartner gets the id only as the tag
  // above.
  neighbours::sendOutsideEvent({"SET_USER_ID",
                                AnalyticType::Attribution | AnalyticType::AnalyticsService | AnalyticType::PushEvents,
                                {{"id", guid}}});
  GameManager::SendPixelEvent("SET_USER_ID-" + guid);
  // Sent after the id, so that the login can be counted for the right player.
  neighbours::sendOutsideEvent({"LOGIN"});
}

// ---- For developers ----

void InitScript::ResetPrefsOnly() {
  ResetMainPrefs();
  log::logMsg(LogLevel::Log, "Reset prefs");
}
// Shared by both resets. The "Environment" entry is deleted by name, beside what ClearAllPrefs
// takes away.
void InitScript::ResetMainPrefs() {
  ConstPlayerPrefs::ClearAllPrefs();
  Preferences::Delete("Environment");
}
// Unlike ResetPrefsOnly, this one empties the cache as well.
void InitScript::ResetPrefsAndCache() {
  CacheManager::ClearCache();
  ResetMainPrefs();
  log::logMsg(LogLevel::Log, "Reset prefs InitScript and Cache");
}

}  // namespace UIlogic
