/*
 * Holds the screens of the start and decides when a return to the app leads back to a new login.
 * The loading screen's end is passed on to the derived class through DoPostLoaderLogic. Pause and
 * focus both arrive in CheckIfShouldDoRelogin; after a long absence it covers the game,
 * disconnects and, four seconds later, lets DoResetAppLogic forget the player and log in again.
 * The members pausedAt, reseting and _reset keep this path from being taken twice.
 */
#include "shell/startup/GameManager.h"

#include "core/ConstPlayerPrefs.h"
#include "core/LocalStorage.h"
#include "core/StartState.h"
#include "core/VoraAppBuildDataManager.h"
#include "core/VoraEventSystem.h"
#include "core/VoraSingleton.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Preferences.h"
#include "network/socketProvidor.h"
#include "records/ShownScene.h"
#include "records/design/ManagerDesignUnity.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/LoadingVisualController.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/startup/InitScript.h"
#include "shell/startup/Neighbours.h"
#include "shell/startup/loginUI.h"
#include "ui/PopupManager.h"

using objectLogic::ManagerDesignUnity;
using objectLogic::UserLobbyDesignData;
using Vora::Analytics::AnalyticType;

namespace UIlogic {

REGISTER_COMPONENT(GameManagerHelper);

// ---- Life ----

void GameManager::OnCreated() {
  VoraMonoton::OnCreated();
  // Any other instance stops here, before it subscribes to events or changes shared settings.
  if (!IsTheInstance()) return;
  uiHelper = Get<GameManagerHelper>();
  ToggleBlackRayCaster(true);
  LocalStorage::IgnoresStoredKeys = DEV_ONLY_IGNORE_LOCALSTORAGE;
  InitScript::OnGameResourceIsReadyToLoad.AddOnce({this, &GameManager::LoadResources});
  StartState::OnUserReLogin.AddOnly(this, &GameManager::userReLogin);
  ShownScene::MovedScene.AddOnly(this, &GameManager::MovedScene);
  mainThread = std::this_thread::get_id();
}

void GameManager::OnStart() {
  ShowLoadingScreen();
  // Comes second because both screens move to the end of the same canvas, and the later one stays
  // last.
  ShowSplashScreen();
}

void GameManager::OnDestroyed() {
  StartState::OnUserReLogin.RemoveAllOf(this);
  ShownScene::MovedScene.RemoveAllOf(this);
  VoraMonoton::OnDestroyed();
}

void GameManager::OnApplicationQuit() {
  LocalStorage::SaveList();
  OnApplicationClosed.Raise();
  ResetVoraSingletons();
}

// ---- What everybody may know ----

bool GameManager::IsNeededToShowUserTutorial() {
  // Without a user or a level the answer is simply no.
  return user && user->level && user->level->levelNumber == 1 && user->bubblesTutorialCompleted.empty() &&
         user->level->experiencePoints < 2;
}

Shared<UserLobbyDesignData> GameManager::GetCurrentUserLobbyDesignData() {
  return ManagerDesignUnity::Current().GetCurrentUserLobbyDesignData();
}

void GameManager::SendPixelEvent(const std::string& name) {
  neighbours::sendOutsideEvent({name, AnalyticType::AnalyticsService});
}

void GameManager::MovedScene(const std::string& scene) {
  if (scene == "lobby") return;
  int before = Preferences::GetInt(ConstPlayerPrefs::SLOTS_PLAYED_AMOUNT);
  Preferences::SetInt(ConstPlayerPrefs::SLOTS_PLAYED_AMOUNT, before + 1);
  // Compares the count as it was before this move: a stored 3 has just become 4 and sends the
  // first event, a stored 6 has become 7 and sends the second. As the count moves on, neither is
  // repeated.
  if (before == 3) neighbours::sendOutsideEvent({"PLAYED_MORE_THAN_X2"});
  if (before == 6) neighbours::sendOutsideEvent({"PLAYED_MORE_THAN_X5"});
}

void GameManager::SetInitDataComplete() {
  log::logMsg(LogLevel::Log, "setting init data ready from GameManager");
  ReferencerProvider::ManagerAssetsBundle();  // is made on first use, and has to hear of this
  // Set before the event, so that a listener who asks InitDataReady() gets true.
  _initDataReady = true;
  OnInitDataReady.Invoke();
}

// ---- The screens of the start ----

void GameManager::ShowLoadingScreen() {
  auto original = VoraAppBuildDataManager::LoadTOutOfCurrentAppRscFolder("VisualLoader_Controller");
  if (!original) return log::Error("GameManager: Error loading LoadingScreen Prefab!");
  auto screen = Object::Copy(original, uiHelper->GetSystemCanvasTransform());
  screen->MoveLast();
  initLoadingController = screen->GetInChildren<Features::LoadingScreen::Base::LoadingVisualController>();
  initLoadingController->OnDisablingLoadingScreenEvent = {this, &GameManager::OnDisableLoadingScreenHandler};
}

void GameManager::OnDisableLoadingScreenHandler() {
  initLoadingController->OnDisablingLoadingScreenEvent = {};
  initLoadingController = nullptr;
  DoPostLoaderLogic();
}

void GameManager::ShowSplashScreen() {
  // A splash that is still up is used again. One that is already closing has left this field, so a
  // new copy is made beside it.
  if (!_currentSplashScreenPopup) {
    auto original = VoraAppBuildDataManager::LoadTOutOfCurrentAppRscFolder("SplashScreenPrefab");
    if (!original) return log::Error("GameManager: Error loading SplashScreen Prefab!");
    _currentSplashScreenPopup = Object::Copy(original, uiHelper->GetSystemCanvasTransform());
  }
  _currentSplashScreenPopup->SetActive(true);
  _currentSplashScreenPopup->MoveLast();
}

void GameManager::DisableSplashScreen() {
  // From here on IsSplashShown() says no, while _openingSplash still stands for the object during
  // its closing animation.
  auto splash = std::exchange(_currentSplashScreenPopup, nullptr);
  if (!splash) return;
  _openingSplash = splash;
  auto animator = splash->Get<Animator>();
  if (animator) animator->SetTrigger("End");
  // Without an animator there is nothing to wait for and the delay is 0.
  After(animator ? animator->ClipLength("SplashScreen_Outro") : 0, splash, [splash] { splash->Destroy(); });
}

void GameManager::ToggleBlackRayCaster(bool on) const {
  if (uiHelper) uiHelper->ToggleBlackRayCaster(on);
}
void GameManager::TogglePostLoginGameObject(bool on) const {
  if (uiHelper) uiHelper->TogglePostLoginGameObject(on);
}

// ---- Back to the beginning ----

double GameManager::GetTimeForPausingApplication() {
  // Half a minute for a developer's account outside production, ten minutes for everybody else,
  // also while no user is known.
  bool isTesting = user && user->isDev && StartState::CurrentEnvironment() != Environment::Production;
  return isTesting ? 30 : 600;
}

void GameManager::CheckIfShouldDoRelogin(bool paused) {
  if (paused) {
    // Pause and loss of focus both write this, so the absence counts from the later of the two.
    pausedAt = Clock::Steady();
    return;
  }
  auto since = std::exchange(pausedAt, std::nullopt);  // the return is told twice: as a resume, and as focus
  // The second of the two calls finds the mark gone and ends here, as does a focus that no pause
  // came before.
  if (!since) return;
  neighbours::onReturn();
  constexpr double LongestErrand = 3600;  // nobody pays or watches for longer, whatever has failed to tell its end
  double secondsAway = Clock::Steady() - *since;
  // Someone who pays for 20 minutes has been away 1200 seconds and plays on, without even the
  // event below. After 3700 seconds the block no longer counts and the usual limit decides.
  if (BlockPauseTimeOut && secondsAway < LongestErrand) return;
  // Before the first login there is nothing to renew, and what the start shows the player must stay.
  bool isOutdated = isConnected && secondsAway > GetTimeForPausingApplication();
  // A connected player back after 500 seconds gets only this event; after 700 the reset begins,
  // unless one is already on its way.
  if (!isOutdated || reseting) return OnPauseOrFocusWithoutRelogin.Raise();
  // Stays set until DoResetAppLogic, so a second short absence during the delay does not start
  // another reset.
  reseting = true;
  ReturnedAfterXTime();
}

void GameManager::ReturnedAfterXTime() {
  if (_reset.IsPending()) return;
  CoverGame();
  PopupManager::removeAllPopupAndCloseCurrent();
  socketProvidor::Disconnect();  // what the server has to tell is for the next login
  // During these four seconds IsAboutToReset() is true, and GameManager_Mobile leaves the splash
  // screen up.
  _reset = After(4, this, {this, &GameManager::DoResetAppLogic});
}

void GameManager::DoResetAppLogic() {
  // The reset may also be called directly while the delay is running; the timer must not bring a
  // second one.
  _reset.KillSilently();
  reseting = false;
  loginUI::EndLogin();
  // After a pause the splash is already up, and AboutToRelogin is not raised again.
  if (isConnected && !IsSplashShown()) CoverGame();  // the server wants it in the middle of play
  // Must precede ReLogin: it resets the services, and would otherwise wipe what the new login has
  // begun to set.
  ForgetPlayer();
  InitScript::Instance->ReLogin();
}

void GameManager::MakeWayForOtherPlayer() {
  CoverGame();
  ForgetPlayer();
}

void GameManager::CoverGame() {
  VoraEventSystem::Instance().AboutToRelogin.Invoke();
  ShowSplashScreen();
}

void GameManager::ForgetPlayer() {
  finishedVisualLoading = false;
  PopupManager::removeAllPopupAndCloseCurrent();
  // Tells GameManager_Mobile::userReLogin that a reset came before the login, and not just a newly
  // connected account.
  isReConnected = true;
  if (auto packages = ReferencerProvider::ManagerAssetsBundle()) packages->UnloadAllBundles();
  ResetVoraSingletons();
}

void GameManager::ResetVoraSingletons() {
  // A copy, since a service may take itself or others off the list while it resets. The check in
  // the loop asks the live list, so that a service already gone is not called.
  auto services = VoraSingletonSystem::Resetables;
  for (auto* service : services) {
    if (std::ranges::count(VoraSingletonSystem::Resetables, service) == 0) continue;  // it went with another
    // One service that throws is logged, and the others still get their reset.
    try {
      service->ResetAppLogic();
    } catch (const std::exception& error) {
      log::Error("{0}: Error in {1}, ex -> {2}", "GameManager", "ResetVoraSingletons", ExceptionText(error));
    }
  }
}

}  // namespace UIlogic
