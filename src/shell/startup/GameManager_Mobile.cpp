/*
 * Takes the game from the loaded design to a greeted player in the lobby. LoadResources starts the
 * services and then GetInitData, whose four chains run side by side and meet again at its end.
 * They find each other through shared state, such as user, _gotManagers and LoadingComplete, which
 * they poll frame by frame or set. When the loading screen has gone, DoPostLoaderLogic greets the
 * player and lets the tiles slide in; userReLogin does the like after later logins, behind the
 * splash screen if there was a reset.
 */
#include "shell/startup/GameManager_Mobile.h"

#include "core/OfLogin.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Renderer.h"
#include "engine/widgets/ScrollView.h"
#include "network/Neighbours.h"
#include "network/NobodyWaits.h"
#include "records/ShownScene.h"
#include "shell/startup/Neighbours.h"
#include "ui/PopupManager.h"

namespace UIlogic {
namespace {

constexpr double MostSecondsForLogin = 10;
constexpr int ManagerRequests = 3;
constexpr double SecondsBetweenManagerRequests = 3, SecondsBetweenRequestsInPlay = 30;

void RunAll(const std::vector<neighbours::StartStep>& steps) {
  for (const auto& step : steps)
    if (step.run) Guard(step.name, step.run);
}

objectLogic::TimeoutSettings::StoreTimeoutConfig StoreSettings() {
  auto timeouts = objectLogic::ManagerSettingsUnity::Current().timeoutSettings;
  // Without settings from the server the defaults of the config apply.
  if (!timeouts || !timeouts->storeTimeoutConfig) return {};
  return *timeouts->storeTimeoutConfig;
}

bool HasDynamicPopup() {
  // JSON that has arrived but is not yet read into an object is enough to end the wait.
  return GameManager::DynamicPopup || GameManager::DynamicPopup.UnreadJson();
}

}  // namespace

REGISTER_COMPONENT(GameManager_Mobile);

// ---- While the loading screen is up ----

void GameManager_Mobile::LoadResources() {
  RunAll(neighbours::servicesToStart);
  Start(this, GetInitData());
}

Routine GameManager_Mobile::WaitForTimed(std::function<bool()> isDone, double timeout, std::string step,
                                         bool canBypass) {
  // Unscaled time, so that a slowed or halted game clock does not stretch the limit. Begun at 5
  // with a timeout of 10, the wait is over once the clock has passed 15.
  double deadline = Clock::UnscaledTime() + timeout;
  while (!isDone() && Clock::UnscaledTime() <= deadline) co_await NextFrame();
  // Asked once more, because a step may finish in the very frame in which the time runs out; it
  // still counts as in time.
  if (isDone()) {
    SendPixelEvent(step);
    co_return;
  }
  auto report = [&](fmt::format_string<std::string&, double&, double&, double> text) {
    log::Error(fmt::format(text, step, timeout, deadline, Clock::UnscaledTime()));
  };
  if (canBypass) {
    report("BYPASSED LOGIN STEP, Timeout on {0} step, timeout {1} finalTime-{2} actual-{3}");
    co_return;
  }
  report("POTENTIAL FAILED LOGIN, Timeout on {0} step, timeout {1} finalTime-{2} actual-{3}");
  // No limit any more: whoever awaits this step cannot go on without it. A late step is reported
  // in the log, while SendPixelEvent above is kept for those in time.
  co_await Until(isDone);
  report("PASSED LOGIN AFTER TIMEOUT, Timeout on {0} step, timeout-{1} finalTime-{2} actual-{3}");
}

Routine GameManager_Mobile::GetInitData() {
  log::logMsg(LogLevel::Log, Format("{0} - Starting sequence...", ClassName(*this)));
  // Left over from an earlier run, a true here would let FetchManagers return without asking.
  _gotManagers = false;
  SendPixelEvent("loadProc_appInit");
  // Side by side; the game is ready when all of them are.
  Routine chains[] = {Start(this, HideSplash()), Start(this, WaitForAssets()),
                      Start(this, PrepareInitData(StoreSettings())), Start(this, InitSLots())};
  // All four are running already, so waiting for them in turn takes only as long as the slowest:
  // chains of 1, 4 and 6 seconds are done after 6.
  for (const auto& chain : chains) co_await chain;
  neighbours::tellNewsFeed();
  log::logMsg(LogLevel::Log, Format("{0} - Init sequence finished!", ClassName(*this)));
}

Routine GameManager_Mobile::HideSplash() {
  co_await Seconds(1);
  // If a reset is pending, the splash screen is its curtain and has to stay.
  if (!IsAboutToReset()) DisableSplashScreen();
}

Routine GameManager_Mobile::WaitForAssets() {
  // The time limit only leads to a report here. What follows does not run before the popup data
  // has come.
  co_await WaitForTimed(&HasDynamicPopup, MostSecondsForLogin, "loadProc_reciveDynamicPopup", false);
  RunAll({{"checking the sale in the top bar", neighbours::checkHeaderSale}});
  neighbours::sendOutsideEvent({"LOADING_COMPLETE"});
  isReConnected = false;
}

// Each step builds on the one before: the user, then the managers, then the store. The settings
// are taken by value, because the routine sleeps in between and the caller's temporary is gone by
// then.
Routine GameManager_Mobile::PrepareInitData(objectLogic::TimeoutSettings::StoreTimeoutConfig store) {
  co_await WaitForTimed([] { return user != nullptr; }, MostSecondsForLogin, "loadProc_userLogin", false);
  co_await FetchManagers();
  {
    // The braces end its life before the next co_await; without them it would last through the
    // whole wait for the store.
    NobodyWaits unseen;
    OnReceivedManagers.Raise();
  }
  // Whether a slow store holds up the start is for the settings to say: with bypassAfterTimeout
  // the chain goes on without it.
  co_await WaitForTimed([] { return neighbours::hasStoreStarted(); }, store.storeInitTimeout, "loadProc_storeReady",
                        store.bypassAfterTimeout);
  TogglePostLoginGameObject(true);
  // Set before SetInitDataComplete, whose listeners may look at it.
  LoadingComplete = true;
  SetInitDataComplete();
}

// The lobby also opens with the sections that the design document brought. The others are needed later.
Routine GameManager_Mobile::FetchManagers() {
  // The first request goes out at once, the second and third 3 seconds after the one before has
  // ended without success.
  for (int i = 0; i < ManagerRequests && !_gotManagers; ++i) {
    if (i > 0) co_await UnscaledSeconds(SecondsBetweenManagerRequests);
    GetManagers();
    // The second condition ends the wait for a request that failed; with the first alone it would
    // never return.
    co_await Until([] { return _gotManagers || !IsFetching(); });
  }
  // Not awaited: the start goes on while this routine keeps asking.
  if (!_gotManagers) Start(this, FetchManagersInPlay());
}

Routine GameManager_Mobile::FetchManagersInPlay() {
  while (!_gotManagers) {
    // Chosen anew in each round, so the pace drops from 3 to 30 seconds as soon as loading is
    // complete.
    co_await UnscaledSeconds(LoadingComplete ? SecondsBetweenRequestsInPlay : SecondsBetweenManagerRequests);
    {
      NobodyWaits unseen;
      // An answer may have come in during the pause.
      if (!_gotManagers) GetManagers();
    }
    co_await Until([] { return _gotManagers || !IsFetching(); });
  }
  NobodyWaits unseen;
  // PrepareInitData may have raised OnReceivedManagers without these documents long ago, so their
  // arrival needs an event of its own.
  neighbours::onManagersCameLate.Raise();
}

Routine GameManager_Mobile::InitSLots() {
  co_await Until([] { return neighbours::isLobbySetUp(); });
  if (!finishedVisualLoading) DoSlotEntranceAnimation(false);  // else they are coming in already
}

// ---- Once it has gone ----

void GameManager_Mobile::DoPostLoaderLogic() {
  Greet();
  DoSlotEntranceAnimation(true, [] { OnLoaderEndedEvent.Raise(); });
}

void GameManager_Mobile::Greet() {
  isReConnected = false;
  // InitSLots looks at this and no longer moves the tiles out of sight once they are about to
  // enter.
  finishedVisualLoading = true;
  RunAll({{"connecting to the lobby", neighbours::connectToLobby},
          {"opening the daily bonus", neighbours::openDailyBonus},
          {"checking the privacy policy", [this] { CheckForPrivacyPolicy(); }},
          {"welcoming a new player", [this] { CheckForWelcomePopup(); }},
          {"checking for a squad event", neighbours::checkForSquadEvent},
          {"starting the notifications", neighbours::startNotifications},
          {"checking for a retention chest", neighbours::checkForRetentionChest}});
  RunAll(neighbours::servicesToStartLater);
}

void GameManager_Mobile::CheckForPrivacyPolicy() {
  bool mayStart = !user || user->privacyAuthorization;
  // Called in either case, with the player's consent as the flag. The popup is only for a known
  // player who has not agreed yet.
  neighbours::startAdverts(mayStart);
  if (mayStart) return;
  PopupManager::AddAndShowPopup(Popup::New()
                                    ->WithName("PRIVACY_POLICY")
                                    ->WithPrefabResourcePath("Prefab/popups/PrivacyPolicy.Popup")
                                    ->WithNotification(PopupShowNotification::All));
}

void GameManager_Mobile::CheckForWelcomePopup() {
  if (!user || !user->isNewUser) return;
  try {
    PopupManager::AddAndShowPopup(Popup::New()
                                      ->WithName("WELCOME_POPUP")
                                      ->WithPrefabResourcePath("prefab/popups/WelcomeBonusPopup")
                                      ->WithParent(neighbours::mainCanvas())
                                      ->WithData(neighbours::welcomeGift(user->winnings->voraCoins)));
  } catch (const std::exception& error) {
    log::Error("{0}: Error in {1}, ex -> {2}", "GameManager", "CheckForWelcomePopup", ExceptionText(error));
  }
}

// With enter false the tiles are put out of sight at once; with true they slide in, and done
// follows when they have arrived.
void GameManager_Mobile::DoSlotEntranceAnimation(bool enter, Action<> done) {
  auto [view, tiles] = neighbours::lobbyTiles();
  // A slide still under way would pull the tiles against the position set below.
  _entrance.Kill();
  if (!view || !tiles) {
    // Even without tiles the touches must be freed and done called, or the start would never count
    // as ended.
    if (enter) ToggleBlackRayCaster(false);
    return done();
  }
  view->SetEnabled(false);
  if (!enter) {
    // Left of the view by the tiles' scaled width and 2000 more: a width of 3000 at scale 0.5
    // gives -(1500 + 2000) = -3500.
    tiles->place.SetLocalX(-(tiles->place.Width() * tiles->place.LocalScale().x + 2000));
    Renderer::MakeReady(*tiles);
    return done();
  }
  _entrance = Tween::MoveLocalX(tiles, view->GetPlace().LocalBox().min.x, IntroDuration)
                  .Ease(Ease::OutQuart)
                  .OnDone({this, [this, view = view, done] {
                             // Scrolling was switched off above, so that neither a touch nor the
                             // view itself disturbs the slide.
                             view->SetEnabled(true);
                             view->SetHorizontal(0);
                             ToggleBlackRayCaster(false);
                             done();
                           }});
}

// ---- After a new login ----

void GameManager_Mobile::userReLogin() {
  // What the login before had planned for its first second must not greet this one too.
  _return.KillSilently();
  // The loading screen of the first start may have ended meanwhile, and with it the mark of the reset.
  if (!isReConnected && !IsSplashShown()) {
    // Who connects an account plays on. But what was to greet them went with the former login.
    _return = After(1, this, [this] {
      Greet();
      neighbours::tellNewsFeed();
    });
    return;
  }
  if (!ShownScene::IsLobby()) neighbours::returnToLobby();
  // Done while the splash still covers the lobby, so nobody sees the tiles jump.
  DoSlotEntranceAnimation(false);
  Action<> greet(PresentLogin::Get(), [this] {
    if (IsAboutToReset()) return;  // the player was away again
    Greet();
    neighbours::tellNewsFeed();
  });
  Action<> raiseCurtain(PresentLogin::Get(), [this, greet] {
    // A new reset has begun within the second. The curtain stays down, and the login that follows
    // raises it.
    if (IsAboutToReset()) return;
    neighbours::sendOutsideEvent({"LOADING_COMPLETE"});
    ToggleBlackRayCaster(false);
    // Has to come before OnceCurtainIsOpen is started: only this call sets _openingSplash, without
    // which that wait would be over at once.
    DisableSplashScreen();
    DoSlotEntranceAnimation(true, [] { OnLoaderEndedEvent.Raise(); });
    Start(this, OnceCurtainIsOpen(greet));
  });
  _return = After(1, this, raiseCurtain);
}

Routine GameManager_Mobile::OnceCurtainIsOpen(Action<> greet) {
  // Holds the greeting and its popups back until the splash has finished closing.
  co_await Until([this] { return !IsSplashOpening(); });
  greet();
}

}  // namespace UIlogic
