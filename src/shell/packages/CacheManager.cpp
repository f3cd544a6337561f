/*
 * Fetches slot packages into the cache and keeps the chosen one open. A request becomes a task in
 * _waiting, moves to _downloadQueue when MayStart allows it, and leaves through OnArrived, which
 * calls its success or failure action. _cacheQueList holds a status by hash beside them, which the
 * queries and new requests read. PreloadSlotBundle closes what it fetched; DownloadSlotBundle
 * keeps it in LastAssetBundle if the player still waits for it, and the move to a lobby scene
 * closes it.
 */
#include "shell/packages/CacheManager.h"

#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/drawing/Renderer.h"
#include "engine/platform/Device.h"
#include "network/ConnectionWarnings.h"
#include "records/ShownScene.h"
#include "services/Analytics.h"
#include "shell/scenes/MainCanvas.h"
#include "shell/startup/GameManager.h"

REGISTER_COMPONENT(CacheManager);

using Status = ASSET_BUNDLE_DOWNLOAD_STATUS;

namespace {

constexpr float LongestWait = 30;  // seconds that the screen is covered; what comes later is only kept

// Gives an empty address when the scene has no entry for this platform. The scene itself must not
// be null.
std::string AddressOf(const CacheManager::SceneBundle& scene) {
  auto item = CacheManager::GetSceneBundleByPlatform(scene);
  return item ? item->path : std::string();
}

void HideLoadingOverlay() {
  if (MainCanvas::instance) MainCanvas::instance->ShowHideLoadingScreen(false);
}

}  // namespace

Shared<objectLogic::SceneBundleItem> CacheManager::GetSceneBundleByPlatform(const SceneBundle& scene) {
  return scene->android;
}

// ---- What is known of a package ----

Status CacheManager::IsScenesOnCache(const SceneBundle& scene) {
  if (!scene) return Status::NOT_FOUND;
  // The cache is asked before the list, so a package stored in an earlier run is found although
  // the list knows nothing of it. An entry that exists keeps its status.
  if (PackageCache::Has(AddressOf(scene), scene->slotHash)) {
    _cacheQueList.try_emplace(scene->slotHash, Status::COMPLETE);
    return Status::COMPLETE;
  }
  auto known = _cacheQueList.find(scene->slotHash);
  return known == _cacheQueList.end() ? Status::NOT_FOUND : known->second;
}

// Gives 0 while the package waits, 1 when it is complete, and the fraction from the running
// download in between. An unknown or failed package gives -1, so callers must not take every
// result for a fraction.
float CacheManager::GetDownloadProgress(const Hash128& hash) const {
  auto known = _cacheQueList.find(hash);
  if (known == _cacheQueList.end()) return -1;
  if (known->second == Status::PENDING) return 0;
  if (known->second == Status::COMPLETE) return 1;
  if (known->second != Status::DOWNLOADING) return -1;
  auto running = _downloadQueue.find(hash);
  if (running != _downloadQueue.end()) return static_cast<float>(running->second.download.Progress());
  log::Warning("CacheManager - Bundle is downloading but web request is not in queue!");
  return -1;
}

// ---- Fetching ----

void CacheManager::PreloadSlotBundle(const SceneBundle& scene, Action<bool> action, Action<> onError) {
  if (!scene) return onError();
  auto hash = scene->slotHash;
  // Inserts PENDING only for a hash that is not listed; otherwise the existing status decides. A
  // failed one is queued again, and any other is not queued twice.
  auto [known, isNew] = _cacheQueList.try_emplace(hash, Status::PENDING);
  if (known->second == Status::ERROR) {
    known->second = Status::PENDING;  // another attempt
  } else if (!isNew) {
    log::Warning("CacheManager - Scene {0} is already in queue with status {1}", scene->sceneName,
                 NameOf(known->second));
    return action(true);
  }
  _waiting.push_back({scene,
                      {this,
                       [=, this](const PackagePtr& package) {
                         package->Unload();
                         // The package has just been closed again: a preload wants it in the
                         // cache, not in memory.
                         _cacheQueList[hash] = Status::COMPLETE;
                         action(true);
                         neighbours::sendOutsideEvent({"SLOTS_DOWNLOAD_FINISHED"});
                         log::logMsg(LogLevel::Log, "CacheManager - Scene " + scene->sceneName + " downloaded");
                       }},
                      {this, [=, this](const PackageAnswer& answer) {
                         ReportFailure("PreloadSlotBundleRoutine", hash, answer);
                         onError();
                       }}});
  StartWaitingTasks();
  // Tells that the request was taken. The success action above calls it again when the package has
  // arrived, so the caller must bear more than one call.
  action(true);
}

void CacheManager::DownloadSlotBundle(const SceneBundle& scene, Action<> action) {
  if (!scene) return;
  // The latest choice wins: what arrives for an earlier one no longer matches this hash and is not
  // opened.
  _chosenScene = scene->slotHash;
  _chosenHere = {};
  // An undamaged package in the cache opens quickly, so the loading screen is shown only for one
  // that has to be fetched.
  bool covers = !PackageCache::HasUndamaged(AddressOf(scene), scene->slotHash) && MainCanvas::instance;
  if (covers)
    MainCanvas::instance->ShowHideLoadingScreen(true, LongestWait);
  else
    Renderer::Hold();  // the curtain comes in a moment
  // Asked anew at each use, since the player may have left, chosen another scene or be back at the
  // splash screen by then.
  auto isWanted = [=, this, here = Visit()] {
    bool isLoginOver = GameManager::Instance && GameManager::Instance->IsSplashShown();
    return !here.IsOver() && _chosenScene == scene->slotHash && !isLoginOver;
  };
  auto endPatience = [=, this] {
    // The timer belongs to the latest choice, so an earlier scene that arrives late must not stop
    // it.
    if (_chosenScene == scene->slotHash) _patience.KillSilently();
  };
  // The limit is fixed when the player chooses, not when the download starts. Chosen at second
  // 100, a package is opened at 129 but only kept in the cache at 130.
  auto open = [=, this, waitsUntil = Clock::Time() + LongestWait](const PackagePtr& package) {
    endPatience();
    if (covers) HideLoadingOverlay();
    bool isAwaited = isWanted() && Clock::Time() < waitsUntil;
    isAwaited ? KeepOpen(scene, package) : package->Unload();
    _cacheQueList[scene->slotHash] = Status::COMPLETE;
    if (isAwaited) action();
    if (Renderer::AwaitsCover()) Renderer::Release();
  };
  auto giveUp = [=, this](const PackageAnswer& answer) {
    ReportFailure("DownloadSlotBundleRoutine", scene->slotHash, answer);
    endPatience();
    if (covers) HideLoadingOverlay();
    // A failure is told to the player only if this scene is still awaited; the status and the log
    // get it in either case.
    if (isWanted()) http::TellOfLostConnection();
  };
  // One timer serves all requests, so that of the previous choice is ended before a new one is
  // set.
  _patience.KillSilently();
  // Only tells the player; the download is not cancelled and may still fill the cache.
  _patience = After(LongestWait, this, [=, this] {
    bool isUnderWay = IsScenesOnCache(scene) == Status::PENDING || IsScenesOnCache(scene) == Status::DOWNLOADING;
    if (isUnderWay && isWanted()) http::TellOfLostConnection();
  });
  // A new entry starts as PENDING and a failed one goes back to it, while one that is downloading
  // or complete keeps its status.
  if (auto& status = _cacheQueList.try_emplace(scene->slotHash, Status::PENDING).first->second; status == Status::ERROR)
    status = Status::PENDING;
  // Goes to the front, ahead of the preloads, because the player is waiting for it.
  _waiting.insert(_waiting.begin(), {.scene = scene, .onSuccess = {this, open}, .onFailure = {this, giveUp}});
  StartWaitingTasks();
}

void CacheManager::KeepOpen(const SceneBundle& scene, const PackagePtr& package) {
  log::logMsg(LogLevel::Log, "CacheManager - Scene " + scene->sceneName + " downloaded");
  // Closed before the reference is overwritten, as nothing here could reach the old package
  // afterwards.
  if (LastAssetBundle) LastAssetBundle->Unload();  // the player came here without passing the lobby
  LastAssetBundle = package;
  log::logMsg(LogLevel::Log, "CacheManager - Loading slot bundle :: " + package->Name());
}

void CacheManager::StartWaitingTasks() {
  // The index stays put after a start, because the next task moves into the gap. With A, B and C
  // waiting, a limit of 2 and one download running, A starts, B is passed over unless it is
  // cached, and C is still looked at.
  for (size_t i = 0; i < _waiting.size();) {
    if (!MayStart(_waiting[i])) {
      ++i;
      continue;
    }
    // Taken out of the list before it starts, so that _waiting holds no emptied task when the
    // fetch begins.
    Task task = std::move(_waiting[i]);
    _waiting.erase(_waiting.begin() + static_cast<std::ptrdiff_t>(i));
    StartTask(std::move(task));
  }
}

// What is in the cache need not wait for others. One that is under way already does: then it is in the cache.
bool CacheManager::MayStart(const Task& task) {
  // A second task with the same hash would overwrite the running one in _downloadQueue, and its
  // actions would be lost.
  if (_downloadQueue.contains(task.scene->slotHash)) return false;
  return _downloadQueue.size() < _maxSimultaniousDownloads || IsScenesOnCache(task.scene) == Status::COMPLETE;
}

void CacheManager::StartTask(Task task) {
  auto hash = task.scene->slotHash;
  _cacheQueList[hash] = Status::DOWNLOADING;
  // The task is stored first and fetched from there, so that its download handle lies where
  // GetDownloadProgress and Cancel look for it.
  Fetch(_downloadQueue[hash] = std::move(task));
}

void CacheManager::Fetch(Task& task) {
  auto hash = task.scene->slotHash;
  task.download = PackageCache::Fetch(AddressOf(task.scene), hash,
                                      {this, [this, hash](const PackagePtr& package, const PackageAnswer& answer) {
                                         OnArrived(hash, package, answer);
                                       }});
}

// Returns true when another attempt has been set up. The pause doubles each time: from a pause of
// 1 second, attempts follow after 1, 2 and 4 seconds, and at 8 the task is given up.
bool CacheManager::TryAgain(const Hash128& hash) {
  // In seconds; within this method it hides the longer limit of the same name above.
  constexpr double LongestWait = 4;
  auto lost = _downloadQueue.find(hash);
  if (lost == _downloadQueue.end() || lost->second.untilNextTry > LongestWait) return false;
  After(lost->second.untilNextTry, this, [this, hash] {
    auto task = _downloadQueue.find(hash);  // it may have been cancelled, and begun anew
    // A task begun anew may have a download still running, which must not be started a second
    // time.
    if (task != _downloadQueue.end() && task->second.download.IsDone()) Fetch(task->second);
  });
  lost->second.untilNextTry *= 2;
  return true;
}

void CacheManager::OnArrived(const Hash128& hash, const PackagePtr& package, const PackageAnswer& answer) {
  // Status 0 without a package means that no answer came, which may pass. A real status or a lack
  // of room would not be mended by asking again, so those fail at once.
  bool isLost = !package && answer.status == 0 && !answer.lacksRoom;
  if (isLost && TryAgain(hash)) return;
  // Taken out before its action runs, so the action finds the hash free and may ask for the same
  // scene again. A cancelled task is no longer here, and its late answer is dropped.
  auto task = _downloadQueue.extract(hash);
  if (!task) return;
  package ? task.mapped().onSuccess(package) : task.mapped().onFailure(answer);
}

void CacheManager::ReportFailure(const char* routine, const Hash128& hash, const PackageAnswer& answer) {
  // ERROR is the status that lets a later request queue the scene again.
  _cacheQueList[hash] = Status::ERROR;
  log::Error("CacheManager:{0} - Failed downloading slot bundle. Error code {1} : {2}", routine, answer.status,
             answer.problem);
}

// ---- Life ----

void CacheManager::OnEnabled() {
  ShownScene::MovedScene.AddOnly(this, &CacheManager::CheckUnloadAllSlotBundle);
  GameState::OnReceivedManagers.AddOnly(this, &CacheManager::TakeLimit);
  VoraEventSystem::Instance().AboutToRelogin.AddSingle(&HideLoadingOverlay);  // nobody waits behind it any more
}

void CacheManager::OnDisabled() {
  ShownScene::MovedScene.Remove(this, &CacheManager::CheckUnloadAllSlotBundle);
  GameState::OnReceivedManagers.Remove(this, &CacheManager::TakeLimit);
}

void CacheManager::TakeLimit() {
  // The limit is taken once, from the first managers received after the component was enabled.
  GameState::OnReceivedManagers.Remove(this, &CacheManager::TakeLimit);
  const auto& settings = objectLogic::ManagerSettingsUnity::Current().CacheManagerSettings;
  // At least 1, since with 0 or less only cached packages could ever start. Without settings the
  // limit stays as it was.
  if (settings) _maxSimultaniousDownloads = static_cast<size_t>(std::max(1, settings->maxParallelDownloads));
}

// Any scene whose name begins with "lobby" closes the open package; a move to any other scene
// leaves it open.
void CacheManager::CheckUnloadAllSlotBundle(const std::string& sceneName) {
  if (!sceneName.starts_with("lobby") || !LastAssetBundle) return;
  log::logMsg(LogLevel::Log, "CacheManager - Unloading slot bundle :: " + LastAssetBundle->Name());
  LastAssetBundle->Unload();
  LastAssetBundle = nullptr;
}

void CacheManager::OnApplicationPause(bool paused) {
  if (!paused) return;
  // Downloads are stopped before memory is released, and the freed memory is handed back last.
  InterruptDownloads();
  Resources::ReleaseUnused();
  Device::ReturnFreedMemory();
}

// They begin anew on the player's return, who has tapped for them: those that were under way first.
void CacheManager::InterruptDownloads() {
  // Failed entries are forgotten along with the unfinished ones; only what is complete stays
  // known.
  std::erase_if(_cacheQueList, [](const auto& each) { return each.second != Status::COMPLETE; });
  // The queue is emptied before anything is cancelled, so an answer that comes during the
  // cancelling finds no task in OnArrived and calls no action.
  for (auto& [hash, task] : std::exchange(_downloadQueue, {})) {
    task.download.Cancel();
    _waiting.insert(_waiting.begin(), std::move(task));
  }
  // The waiting tasks lost their status in the clearing above and get it back here, together with
  // those just put in front of them.
  for (auto& task : _waiting) _cacheQueList[task.scene->slotHash] = Status::PENDING;
}

void CacheManager::OnDestroyed() {
  for (auto& [hash, task] : _downloadQueue) task.download.Cancel();
}
