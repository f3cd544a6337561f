// The scenes of the machines: fetched into the device's cache ahead of time, and opened one at a time to be played.
#pragma once

#include <map>
#include <vector>

#include "core/Names.h"
#include "engine/content/PackageCache.h"
#include "engine/motion/Job.h"
#include "records/ShownScene.h"
#include "records/design/MachineCatalogue.h"

BOOST_DEFINE_ENUM_CLASS(ASSET_BUNDLE_DOWNLOAD_STATUS, PENDING, DOWNLOADING, COMPLETE, ERROR, NOT_FOUND)

class CacheManager : public Component {
 public:
  using SceneBundle = Shared<objectLogic::SceneBundle>;

  ASSET_BUNDLE_DOWNLOAD_STATUS IsScenesOnCache(const SceneBundle& scene);
  float GetDownloadProgress(const Hash128& hash) const;  // 0 to 1; -1 when nothing is under way

  // Only into the cache. The action is told true when it is under way, and again when it is there.
  void PreloadSlotBundle(const SceneBundle& scene, Action<bool> action = {}, Action<> onError = {});
  // Opens it, after fetching it behind a covered screen where that is needed. The action runs once the machine's scene
  // can be loaded, and not at all when the player has gone on by then.
  void DownloadSlotBundle(const SceneBundle& scene, Action<> action = {});
  bool IsAwaited() const { return _patience.IsPending() && !_chosenHere.IsOver(); }  // by the player, to be played
  void CheckUnloadAllSlotBundle(const std::string& sceneName);                       // does so on the way to the lobby

  static Shared<objectLogic::SceneBundleItem> GetSceneBundleByPlatform(const SceneBundle& scene);
  static void ClearCache() { PackageCache::Clear(); }

  PackagePtr LastAssetBundle;  // the machine that is open

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyed() override;
  void OnFrame() override { StartWaitingTasks(); }
  void OnApplicationPause(bool paused) override;

 private:
  struct Task {
    SceneBundle scene;
    Action<const PackagePtr&> onSuccess;
    Action<const PackageAnswer&> onFailure;
    PackageDownload download;
    double untilNextTry = 1;  // seconds, should the line lose it
  };
  void StartWaitingTasks();
  bool MayStart(const Task& task);
  void StartTask(Task task);
  void Fetch(Task& task);
  bool TryAgain(const Hash128& hash);
  void OnArrived(const Hash128& hash, const PackagePtr& package, const PackageAnswer& answer);
  void InterruptDownloads();
  void KeepOpen(const SceneBundle& scene, const PackagePtr& package);
  void ReportFailure(const char* routine, const Hash128& hash, const PackageAnswer& answer);
  void TakeLimit();

  std::map<Hash128, ASSET_BUNDLE_DOWNLOAD_STATUS> _cacheQueList;
  std::vector<Task> _waiting;
  Hash128 _chosenScene;  // by the player, who may have tapped two machines
  Visit _chosenHere;
  Job _patience;  // of the player, with a slow one
  std::map<Hash128, Task> _downloadQueue;
  size_t _maxSimultaniousDownloads = 1;
  BOOST_DESCRIBE_CLASS(CacheManager, (Component), (), (), ())
};
