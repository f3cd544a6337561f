/*
 * Runs each change of scene as a state machine. SwitchScene stores the target in nextSceneName and
 * enters Reset, which brings in the loading screen; once that covers, Load leaves the old scene
 * and loads the target, and Ready makes it the current one. The screen goes when
 * ToggleLoadingScreenEvent is called in Ready and the pictures are drawn, or when the watchdog
 * runs out. A newer wish replaces nextSceneName and raises visit, by which late answers find that
 * they are no longer wanted. Failures lead to the lobby, which is still loaded.
 */
#include "shell/scenes/VoraSceneManager.h"

#include "core/StartState.h"
#include "core/VoraAppBuildDataManager.h"
#include "core/log.h"
#include "engine/basics/Words.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/drawing/Renderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "engine/platform/Device.h"
#include "engine/scene/Canvas.h"
#include "engine/scene/Scenes.h"
#include "network/ConnectionWarnings.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/Neighbours.h"
#include "records/PlayState.h"
#include "records/User.h"
#include "records/design/MachineCatalogue.h"
#include "records/design/ManagerSettingsUnity.h"
#include "screens/ConnectionPopups.h"
#include "shell/packages/CacheManager.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/MainCanvas.h"
#include "shell/scenes/Neighbours.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/scenes/UntilDrawn.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(VoraSceneManager);

namespace {

const std::string LobbyScene = "lobby";
constexpr int OrderOfLoadingScreen = 10;  // over the coins that fly to the top bar, which pass over all pop-ups

// The lounges come with packages of their own.
std::optional<AssetBundleControllerType> PackageOf(const std::string& scene) {
  if (scene == "Lounge") return AssetBundleControllerType::LOUNGE_MAIN;
  if (scene == "HighRollersLounge") return AssetBundleControllerType::HIGH_ROLLERS_LOUNGE_SCENE;
  return {};
}

// Who leaves a machine that he entered from a lounge comes back there.
MainScene WhereLobbyIs(MainScene asked) {
  if (PlayState::isInHighRollersLounge) return MainScene::HighRollersLounge;
  return PlayState::isInLounge ? MainScene::Lounge : asked;
}

// Null for a machine that the catalogue does not list; MoveToSlot then opens the scene without
// fetching a package.
Shared<objectLogic::SceneBundle> PackageOfMachine(const std::string& id) {
  auto machine = objectLogic::ListedMachine(id);
  return machine ? machine->sceneBundle : nullptr;
}

// The memory stays with the game: the next scene needs it, and returning it takes a frame.
Routine CleanMemory() {
  co_await NextFrame();  // what was unloaded goes at the end of the frame
  Resources::ReleaseUnused();
}

}  // namespace

// ---- What others ask

void VoraSceneManager::SwitchScene(MainScene nextScene, const std::string& slotID) {
  if (!Instance) return;
  if (nextScene == MainScene::Slot) {
    // Kept for MoveToRecentSlot, even if the machine then fails to load. An id of 7 leads to the
    // scene slotGame_7.
    GameState::RecentSlotSceneID = slotID;
    return SwitchScene("slotGame_" + slotID);
  }
  if (nextScene == MainScene::lobby || nextScene == MainScene::lobby_webgl) {
    if (GameState::user && GameState::user->winnings)
      neighbours::tagForNotifications("voraCoins", std::to_string(GameState::user->winnings->voraCoins));
    nextScene = WhereLobbyIs(nextScene);
  }
  SwitchScene(NameOf(nextScene));
}

void VoraSceneManager::SwitchScene(const std::string& nextSceneName) {
  if (!Instance) return;
  ++visit;
  // The load under way is cancelled while nextSceneName still holds its name. During Reset the
  // change of state below does nothing: the running intro ends in LeaveAndLoad, which reads the
  // newer name.
  Scenes::CancelLoad(Instance->nextSceneName);
  Instance->nextSceneName = nextSceneName;
  Instance->ChangeState(SceneState::Reset);
}

void VoraSceneManager::MoveToRecentSlot() {
  if (IsSlot()) return;
  MoveToSlot(GameState::RecentSlotSceneID.empty() ? DEFAULT_SLOT_ID : GameState::RecentSlotSceneID);
}

void VoraSceneManager::MoveToSlot(std::string id) {
  auto open = [id] { SwitchScene(MainScene::Slot, id); };
  auto package = PackageOfMachine(id);
  auto cache = ReferencerProvider::GetMonoRefByType<CacheManager>(Mono_References::CacheManager);
  if (package && cache)
    cache->DownloadSlotBundle(package, open);
  else
    open();
}

void VoraSceneManager::MultipleMemoryCleanups() {
  CleanMemory();
}
void VoraSceneManager::SingleMemoryCleanup() {
  Device::ReturnFreedMemory();
}
void VoraSceneManager::AssetsCleanup() {
  Resources::ReleaseUnused();
}

// ---- Life

void VoraSceneManager::OnCreated() {
  VoraMonoton::OnCreated();
  // A second copy stops here, before it clears the static name or takes over the static event.
  if (!IsTheInstance()) return;
  currentSceneName.clear();
  ToggleLoadingScreenEvent = {this, &VoraSceneManager::OnSceneSeen};
  StartState::OnUserReLogin.AddOnly(this, &VoraSceneManager::OnUserReLogin);
}

void VoraSceneManager::OnDestroyed() {
  StartState::OnUserReLogin.RemoveAllOf(this);
  VoraMonoton::OnDestroyed();
}

// Back to the lobby, with nothing left over from before.
void VoraSceneManager::OnUserReLogin() {
  // These would carry on the change that was under way: the finished job may be about to enter
  // Load.
  loadingScreenCheckInterval.KillSilently();
  loadingScreenFinishedJob.KillSilently();
  _drawing.Stop();
  ++visit;
  Scenes::CancelLoad(nextSceneName);  // its package goes
  nextSceneName = currentSceneName = LobbyScene;
  for (auto& scene : Scenes::Loaded())
    if (SmallLetters(scene) != LobbyScene) UnloadScene(scene);
  try {
    UnloadScene("Lounge");
    UnloadScene("HighRollersLounge");
  } catch (const std::exception& error) {
    log::Error("{0}: Failed to unload bundle, ex -> {1}", "VoraSceneManager", ExceptionText(error));
  }
  if (MainCanvas::instance) MainCanvas::instance->ShowHideLobby(true);  // else the curtain closes over darkness
  // ChangeState ignores the state it is in. If this came during Reset, whose job was killed above,
  // nothing would bring the screen in and go on.
  currentSceneState = SceneState::NONE;
  ChangeState(SceneState::Reset);
}

// ---- From one scene to the next

void VoraSceneManager::ChangeState(SceneState state) {
  if (currentSceneState == state) return;
  currentSceneState = state;
  // The argument is tested, not currentSceneState: for the lobby LeaveAndLoad enters Ready within
  // this call, and Arrive would otherwise run twice.
  if (state == SceneState::Reset) ShowLoadingScreen([this] { ChangeState(SceneState::Load); });
  if (state == SceneState::Load) LeaveAndLoad();
  if (state == SceneState::Ready) Arrive();
}

void VoraSceneManager::LeaveAndLoad() {
  _closedAt = Clock::Time();
  // A copy, since nextSceneName may change before a failure has to be told.
  std::string target = nextSceneName;
  try {
    if (!IsLobby()) UnloadScene(currentSceneName);
    if (auto package = PackageOf(target)) {
      LoadFromPackage(*package);
    } else if (SmallLetters(target).starts_with(LobbyScene)) {
      // The lobby was never unloaded, so there is nothing to load. lobby_webgl takes this way too,
      // as its name starts alike.
      ChangeState(SceneState::Ready);
    } else {
      LoadScene(target);
    }
  } catch (const std::exception&) {
    ReportCurrentException("changing scenes");
    OnSceneFailed(target);
  }
}

// The package may take so long that the player is somewhere else by then.
void VoraSceneManager::LoadFromPackage(AssetBundleControllerType package) {
  Visit here;
  // The package answers with the name of the scene to load; an empty name is a failure. After
  // another wish the answer is dropped.
  auto load = [=, this](const std::string& scene) {
    if (!here.IsOver()) scene.empty() ? OnSceneFailed(nextSceneName) : LoadScene(scene);
  };
  auto open = [=, this](AssetPackagePtr fetched) { fetched->LoadSceneAsync(NameOf(package), {this, load}); };
  auto giveUp = [=, this](const auto&) {
    if (!here.IsOver()) OnSceneFailed(nextSceneName);
  };
  ReferencerProvider::ManagerAssetsBundle()->GetBundleByType(package, {this, open}, {}, {}, false, {this, giveUp});
}

void VoraSceneManager::LoadScene(const std::string& name) {
  nextSceneName = name;
  Scenes::Load(name, {this, [this, name](bool isLoaded) { OnSceneLoaded(name, isLoaded); }});
}

void VoraSceneManager::OnSceneLoaded(const std::string& name, bool isLoaded) {
  bool isWanted = nextSceneName == name;  // the player may have chosen another one meanwhile
  // If slotGame_7 comes when slotGame_1128 is wanted, it is unloaded again, and the state stays
  // with the newer wish.
  if (isLoaded && !isWanted) UnloadScene(name);
  if (!isWanted) return;
  if (isLoaded)
    ChangeState(SceneState::Ready);
  else
    OnSceneFailed(name);
}

void VoraSceneManager::OnSceneFailed(const std::string& name) {
  log::Error("VoraSceneManager: Could not load Scene " + name);
  MoveSceneFailed.Raise();
  ++visit;
  // Looked up before nextSceneName changes, as name may refer to that very string.
  auto package = PackageOf(name);
  nextSceneName = LobbyScene;
  ChangeState(SceneState::Ready);
  if (package && !ReferencerProvider::ManagerAssetsBundle()->IsBundleInStorage(*package)) http::TellOfLostConnection();
  if (!package && name != LobbyScene) UIlogic::TellOfRefusal();  // a machine that the disk has damaged
}

void VoraSceneManager::Arrive() {
  const std::string scene = currentSceneName = nextSceneName;
  // Two passes: this one waits a frame for the objects of the old scene to go, while AssetsCleanup
  // frees at once what is already unused.
  MultipleMemoryCleanups();
  AssetsCleanup();
  bool isLobby = IsLobby();
  if (isLobby) {
    Guard("offering something on the way back", [] {
      neighbours::showBackToLobbySale();
      neighbours::checkForBackToLobbyAd();
    });
  }
  if (MainCanvas::instance) MainCanvas::instance->ShowHideLobby(isLobby);
  // The lobby is there already and can be seen at once; a machine or lounge calls this itself when
  // it is ready. The state is Ready by now, or OnSceneSeen would ignore the call.
  if (isLobby) ToggleLoadingScreenEvent();
  MovedScene.Raise(scene);
}

void VoraSceneManager::UnloadScene(const std::string& name) {
  if (auto package = PackageOf(name))
    ReferencerProvider::ManagerAssetsBundle()->UnloadScene(*package);
  else
    Scenes::UnloadNow(name);
}

// ---- The loading screen

bool VoraSceneManager::PrepareLoadingScreen() {
  // Built at first need and then reused. On false the change of scene goes on without a screen.
  if (loadingScreenAnimator) return true;
  auto original = VoraAppBuildDataManager::LoadTOutOfCurrentAppRscFolder("LoadingScene_Popup");
  if (!original) return false;
  auto screen = Object::Copy(original, SystemCanvasTransform);
  auto wait = SystemCanvasTransform->Find("LoadingScreen");
  screen->SetIndex(wait ? wait->Index() + 1 : 0);  // the splash screen and system pop-ups lie over it
  loadingScreenAnimator = screen->Get<Animator>();
  return true;
}

bool VoraSceneManager::IsLoadingScreenSeen() const {
  return loadingScreenAnimator && loadingScreenAnimator->GetObject().IsActive();
}

void VoraSceneManager::ShowLoadingScreen(Action<> done) {
  // A Reveal still waiting for the old scene would take away the screen that comes in now.
  _drawing.Stop();
  if (PrepareLoadingScreen() && !isLoadingScreenActive) {
    SystemCanvasTransform->Get<Canvas>()->layer.order = OrderOfLoadingScreen;
    loadingScreenAnimator->GetObject().SetActive(true);
    loadingScreenAnimator->SetTrigger("Start");
    Renderer::Hold(loadingScreenAnimator->GetObject());  // what leads here may close at once
  }
  // Set before FinishLoadingScreen, which reads it to decide whether to wait for the pictures.
  isLoadingScreenActive = true;
  loadingScreenCheckInterval.KillSilently();
  // Counts from the start of the intro, so it limits loading as well. In Load the target is given
  // up for the lobby; in Ready the scene stays and just the screen goes.
  loadingScreenCheckInterval = After(objectLogic::ManagerSettingsUnity::Current().LoadingScreenLimit(), this, [this] {
    log::Error("VoraSceneManager: for some reason loading screen was not disabled automatically, disabling it now!");
    if (currentSceneState == SceneState::Load) return OnSceneFailed(nextSceneName);  // it never came
    HideLoadingScreen();
  });
  FinishLoadingScreen("LoadingScreen_Intro", [done] {
    Renderer::Release();
    done();
  });
}

double VoraSceneManager::SecondsBehindLoadingScreen() {
  return Instance && Instance->isLoadingScreenActive ? Clock::Time() - Instance->_closedAt : 0;
}

void VoraSceneManager::OnSceneSeen() {
  if (currentSceneState == SceneState::Ready) OnceDrawn({this, &VoraSceneManager::Reveal});
}

// Its pictures were drawn behind the screen, so by now it shows whether the disk has damaged them. Without them a
// machine would take bets all the same.
void VoraSceneManager::Reveal() {
  auto cache = ReferencerProvider::GetMonoRefByType<CacheManager>(Mono_References::CacheManager);
  bool isDamaged = IsSlot() && cache && cache->LastAssetBundle && cache->LastAssetBundle->IsDamaged();
  if (!isDamaged) return HideLoadingScreen();
  UnloadScene(currentSceneName);
  std::string machine = std::exchange(currentSceneName, LobbyScene);
  // OnSceneFailed enters Ready, which ChangeState would ignore if the state still were Ready.
  currentSceneState = SceneState::Load;
  OnSceneFailed(machine);
}

void VoraSceneManager::OnceDrawn(Action<> goOn) {
  // The action is a parameter, not a capture: the coroutine keeps its parameters, whereas captures
  // would end with this lambda when OnceDrawn returns.
  auto wait = [](Action<> then) -> Routine {
    co_await UntilDrawn();
    then();
  };
  _drawing.Stop();
  _drawing = Start(this, wait(std::move(goOn)));
}

void VoraSceneManager::HideLoadingScreen() {
  // Its end is told also when the watchdog was first: a slow machine waits for that.
  bool wasShown = std::exchange(isLoadingScreenActive, false);
  Renderer::Release();
  loadingScreenCheckInterval.KillSilently();
  if (loadingScreenAnimator && wasShown) loadingScreenAnimator->SetTrigger("End");
  FinishLoadingScreen("LoadingScreen_Outro", [this] {
    // Another switch may have brought the screen in again during the outro; then it must stay.
    if (!loadingScreenAnimator || isLoadingScreenActive) return;
    loadingScreenAnimator->GetObject().SetActive(false);
    SystemCanvasTransform->Get<Canvas>()->layer.order = 0;
  });
}

void VoraSceneManager::FinishLoadingScreen(const std::string& clip, Action<> done) {
  // Never inside this call: who asks for another scene goes on first.
  float seconds = std::max(Utils::GetAnimationDuration(loadingScreenAnimator, clip), 0.01f);
  // The given action goes first. On the way to the lobby it runs through to Arrive, so MovedScene
  // is raised before this event.
  Action<> finish = [done] {
    done();
    OnFinishedLoadingScene.Raise();
  };
  // The value of covers is fixed now, not when the clip ends: true for the intro, which waits
  // until the screen is drawn, false for the outro, which finishes at once.
  auto end = [this, finish, covers = isLoadingScreenActive] { covers ? OnceDrawn(finish) : finish(); };
  loadingScreenFinishedJob = After(seconds, this, end);
}
