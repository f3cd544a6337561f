/*
 * Finds bundles by name in the design's list and gets their packages, from the device where the
 * version is recent enough, else through the asset provider. Requests that come before the list is
 * read are kept and replayed once OnInitDataReady is done with it. Both these requests and the
 * preloading end in GetBundle, which chooses between a known record, a stored one, deletion and a
 * download. Wrap adds the bookkeeping to the caller's callbacks: it fills the records in assets
 * and the progress by name. The methods for open packages and scenes see only what is in assets.
 */
#include "shell/packages/ManagerAssetsBundle.h"

#include "core/deviceType.h"
#include "engine/records/EnumNames.h"
#include "records/AssetBundleControllerType.h"
#include "shell/startup/GameManager.h"
#include "ui/Neighbours.h"

using objectLogic::Bundle;

namespace Providers::AssetsProviders::VoraProviders {
namespace {

const std::string Speaker = "<color=white>ManagerAssetsBundle:</color> ";

// Every device but iOS goes by the Android fields, here and for the address.
int WantedVersion(const Bundle& bundle) {
  return Utils::GetDeviceType() == deviceType::IOS ? bundle.iosVersion : bundle.androidVersion;
}
const std::string& AddressOf(const Bundle& bundle) {
  return Utils::GetDeviceType() == deviceType::IOS ? bundle.iosUrl : bundle.androidUrl;
}

}  // namespace

// Lets callers pass the enum value where a name is wanted.
BundleName::BundleName(AssetBundleControllerType kind) : std::string(NameOf(kind)) {}

ManagerAssetsBundle::ManagerAssetsBundle(std::shared_ptr<IAssetProvider> assetProvider,
                                         std::shared_ptr<ILocalStorageManager> storageManager,
                                         std::shared_ptr<Logger::ILogger> logger)
    : _assetProvider(std::move(assetProvider)), _logger(std::move(logger)), _storageManager(std::move(storageManager)) {
  GameManager::OnInitDataReady.AddSingle({this, &ManagerAssetsBundle::OnInitDataReady});
}

// ---- The list of packages ----

void ManagerAssetsBundle::OnInitDataReady() {
  if (Utils::GetDeviceType() == deviceType::WEBGL) return;
  auto tellMissing = [this](const char* what) { _logger->logMsg(LogLevel::Error, Speaker + "Missing " + what + "!"); };
  try {
    // Checked from the outside in, so the log names the first thing that is missing.
    const auto& design = GameState::AppDesign;
    if (!design) {
      tellMissing("AppDesign");
    } else if (!design->managerAssetsBundle) {
      tellMissing("managerAssetsBundle");
    } else if (design->managerAssetsBundle->bundles.empty()) {
      tellMissing("bundles in managerAssetsBundle");
    } else {
      bundles = design->managerAssetsBundle->bundles;
      StartCheckingBundles();
      // Set before the event, so that a listener's request is served at once instead of being put
      // among the pending ones.
      _finishedCheckingInitBundles = true;
      OnFinishedCheckingAllBundles();
    }
    // Without a list, too: who waits is told that there is no such package.
    _finishedCheckingInitBundles = true;
    ReplayPendingRequests();
  } catch (const std::exception& error) {
    _logger->logMsg(LogLevel::Error, ExceptionText(error));
  }
}

void ManagerAssetsBundle::ReplayPendingRequests() {
  // The map is emptied first, so the loop runs over requests that nobody can add to. The flag is
  // set by now, and each replayed call goes through.
  for (auto& [name, event] : std::exchange(_pendingBundleRequestsDictionary, {})) event.Invoke();
}

// Goes from the end because the download queue takes the latest first. Of A, B, C and D, the first
// two places go to D and C, but then A comes before B.
void ManagerAssetsBundle::StartCheckingBundles() {
  auto listed = bundles;
  std::for_each(listed.rbegin(), listed.rend(), [this](const auto& bundle) { PreloadBundle(*bundle); });
}

void ManagerAssetsBundle::PreloadBundle(const Bundle& bundle) {
  // Nobody waits for it, so the callbacks are empty. The last argument marks it as automated,
  // which leaves bundles loaded on demand alone.
  GetBundle(bundle, {}, false, true);
}

// ---- Requests ----

void ManagerAssetsBundle::GetBundleByName(const BundleName& name, Action<AssetPackagePtr> completeCallback,
                                          Action<const std::string&> onStartedDownload, Action<float> progressCallback,
                                          bool forceDownload,
                                          Action<const DownloadRequestPtr&> onDownloadFailedCallback) {
  if (!_finishedCheckingInitBundles) {
    // Keeps copies of all arguments and repeats the whole call later. Several requests for one
    // name share an event.
    _pendingBundleRequestsDictionary[name].AddListener({this, [=, this] {
                                                          GetBundleByName(name, completeCallback, onStartedDownload,
                                                                          progressCallback, forceDownload,
                                                                          onDownloadFailedCallback);
                                                        }});
    return;
  }
  auto found = std::find_if(bundles.begin(), bundles.end(), [&](const auto& each) { return each->bundleName == name; });
  if (found == bundles.end()) {
    _logger->logMsg(LogLevel::Error, Speaker +
                                         (bundles.empty() ? "No Bundles Loaded, failed to load "
                                                          : "could not find asset bundle with the name ") +
                                         name);
    // Null tells the caller that there was no download to fail.
    return onDownloadFailedCallback(nullptr);
  }
  AssetCallbacks callbacks{onStartedDownload, progressCallback, {}, onDownloadFailedCallback};
  // The provider delivers a record, but the caller wants the package that belongs to it.
  callbacks.completeCallback = {this, [this, completeCallback](Shared<AssetData> asset) {
                                  auto package = _assetProvider->GetAssetsPackage(asset);
                                  completeCallback(package);
                                }};
  auto bundle = *found;  // the list may be replaced meanwhile
  // Has to come before GetBundle: if the check deletes the file, GetBundle no longer finds the
  // package in storage and fetches it anew.
  if (IsBundleInStorage(name)) _assetProvider->GetAssetsPackage(GetBundleStatus(name))->DeleteIfDamaged();
  GetBundle(*bundle, callbacks, forceDownload, false);
}

// The same request as a job: completed with the package, killed on failure. The caller's callback
// runs first, so its work is done when the job ends.
Job ManagerAssetsBundle::GetBundleJob(const BundleName& name, Action<AssetPackagePtr> completeCallback,
                                      Action<const std::string&> onStartedDownload, Action<float> progressCallback,
                                      bool forceDownload, Action<const DownloadRequestPtr&> onDownloadFailedCallback) {
  Job job = Job::Make();
  GetBundleByName(
      name,
      [job, completeCallback](AssetPackagePtr package) mutable {
        completeCallback(package);
        job.Complete();
      },
      onStartedDownload, progressCallback, forceDownload,
      [job, onDownloadFailedCallback](const DownloadRequestPtr& request) mutable {
        onDownloadFailedCallback(request);
        job.Kill();
      });
  return job;
}

// The order of the checks decides. A package known in this run comes first, then removal, then the
// rule for bundles loaded on demand, and last the stored record. The wish to force a download is
// only passed on with a fetch; it doesn't cause one.
void ManagerAssetsBundle::GetBundle(const Bundle& bundle, const AssetCallbacks& asked, bool forceDownload,
                                    bool isAnAutomatedRequest) {
  const std::string& name = bundle.bundleName;
  int version = WantedVersion(bundle);
  auto callbacks = Wrap(name, asked);
  // Captures by reference, so it must not outlive this call.
  auto fetch = [&](bool disableCaching) {
    return _assetProvider->GetAsset(name, version, AddressOf(bundle), forceDownload, callbacks, disableCaching);
  };

  if (auto known = FindKnown(name); _storageManager->IsInStorage(known)) {
    // With version 3 known, a wanted 3 is served at once, while a wanted 4 is fetched. The wrapped
    // callback also marks the progress as 1, though nothing was downloaded.
    if (known->Version >= version) return callbacks.completeCallback(known);
    return AddAssetResult(name, fetch(false));
  }
  auto stored = _storageManager->GetAsset(name);
  // Reached only by a package that isn't both known and in storage. Whoever asked gets a failure
  // without a request.
  if (bundle.canBeRemovedFromCache) {
    if (stored) DeleteAssetBundle(stored);
    return callbacks.downloadFailedCallback(nullptr);
  }
  // A stored record isn't put into assets here either; GetBundleStatus still finds it through the
  // storage manager.
  if (isAnAutomatedRequest && bundle.isLoadOnDemand) return;
  // The returned record isn't noted here. It enters assets when the complete callback comes.
  if (!stored) {
    fetch(bundle.disableCaching);
    return;
  }
  try {
    // Deleting sets the status to none, so the next condition holds and the package is fetched
    // even if its version was right.
    if (bundle.disableCaching) DeleteOldAsset(stored);
    // A stored 2 with a wanted 3 is fetched. The record is noted while the download is still on
    // its way, so being in assets doesn't mean being in storage.
    if (stored->Version < version || stored->Status != AssetStatus::inStorage)
      return AddAssetResult(name, fetch(bundle.disableCaching));
    // Noted before the callback, so the caller's handler can already find the package by name.
    AddAssetResult(name, stored);
    callbacks.completeCallback(stored);
  } catch (const std::exception& error) {
    _logger->logMsg(LogLevel::Error,
                    fmt::format("<color=white>{0}:</color> Error adding asset to 'AssetsDictionary'! Asset -> {1} | "
                                "Version - {2} | URL - {3} | ex -> {4}",
                                "ManagerAssetsBundle", name, version, AddressOf(bundle), ExceptionText(error)),
                    false);
  }
}

// In each callback the caller comes first and the bookkeeping after. What the caller throws on
// progress or failure is logged here, and that progress value is then not kept; on completion and
// start it passes on.
AssetCallbacks ManagerAssetsBundle::Wrap(const std::string& name, const AssetCallbacks& asked) {
  AssetCallbacks wrapped;
  // Needs a record that is not null, as its name is the key for both maps.
  wrapped.completeCallback = {this, [this, asked](Shared<AssetData> asset) {
                                asked.completeCallback(asset);
                                OnDownloadBundleCompleted(asset);
                                assetsDownloadProgress[asset->Name] = 1;
                                AddAssetResult(asset->Name, asset);
                              }};
  wrapped.progressCallback = {this, [this, name, asked](float progress) {
                                try {
                                  asked.progressCallback(progress);
                                  assetsDownloadProgress[name] = progress;
                                } catch (const std::exception& error) {
                                  _logger->logMsg(LogLevel::Error, "callProgress failed - " + ExceptionText(error));
                                }
                              }};
  wrapped.downloadFailedCallback = {this, [this, asked](const DownloadRequestPtr& request) {
                                      try {
                                        asked.downloadFailedCallback(request);
                                      } catch (const std::exception& error) {
                                        _logger->logMsg(LogLevel::Error, "callFailed failed - " + ExceptionText(error));
                                      }
                                    }};
  wrapped.onStartedDownload = {this, [this, asked](const std::string& fileName) {
                                 asked.onStartedDownload(fileName);
                                 OnDownloadBundleStarted(fileName);
                                 // Each new start, a retry too, begins again at 0. The file's name
                                 // serves as the key here, the same key as the bundle's name in
                                 // the progress callback.
                                 assetsDownloadProgress[fileName] = 0;
                               }};
  return wrapped;
}

void ManagerAssetsBundle::DeleteAssetBundle(const Shared<AssetData>& asset) {
  _logger->logMsg(LogLevel::Log,
                  Speaker + "<color=red>Deleted AssetBundle -> </color>" + asset->Name +
                      " due to 'canBeRemovedFromCache' set to 'true'",
                  false);
  _storageManager->DeleteAsset(asset);
}

void ManagerAssetsBundle::DeleteOldAsset(const Shared<AssetData>& asset) {
  _logger->logMsg(LogLevel::Log, Speaker + "<color=red>Deleted AssetBundle -></color> " + asset->Name, false);
  _storageManager->DeleteAsset(asset);
}

void ManagerAssetsBundle::AddAssetResult(const std::string& name, const Shared<AssetData>& asset) {
  // The provider returns none when it can't serve a request. Then an earlier record stays.
  if (asset) assets[name] = asset;
}

// ---- What the device holds ----

Shared<AssetData> ManagerAssetsBundle::FindKnown(const std::string& name) const {
  // Knows only this run's records. GetBundleStatus also asks the storage.
  auto known = assets.find(name);
  return known == assets.end() ? nullptr : known->second;
}

Shared<AssetData> ManagerAssetsBundle::GetBundleStatus(const std::string& bundleName) {
  auto known = FindKnown(bundleName);
  // The record of this run wins, even while its download is under way.
  return known ? known : _storageManager->GetAsset(bundleName);
}

bool ManagerAssetsBundle::IsBundleInStorage(const BundleName& bundleName) {
  std::string name = bundleName;
  // The storage compares names by case, so stamps is looked up as STAMPS. The cast keeps negative
  // char values away from toupper, which is undefined for them.
  for (char& letter : name) letter = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
  return _storageManager->IsInStorage(GetBundleStatus(name));
}

bool ManagerAssetsBundle::IsFeatureInStorage(const std::vector<AssetBundleControllerType>& bundlesType) {
  // True for an empty list.
  return std::all_of(bundlesType.begin(), bundlesType.end(), [this](auto kind) { return IsBundleInStorage(kind); });
}

float ManagerAssetsBundle::GetAssetDownloadProgress(const BundleName& assetName) const {
  auto found = assetsDownloadProgress.find(assetName);
  // 0 also stands for a package that was never asked for.
  return found == assetsDownloadProgress.end() ? 0 : found->second;
}

float ManagerAssetsBundle::GetAssetDownloadProgress(
    const std::vector<AssetBundleControllerType>& assetBundlesPackage) const {
  float sum = 0;
  for (auto kind : assetBundlesPackage) sum += GetAssetDownloadProgress(kind);
  // The plain average: 1, 0.5 and 0 give 0.5. The check for 0 also keeps an empty list from
  // dividing by zero.
  return sum == 0 ? 0 : sum / static_cast<float>(assetBundlesPackage.size());
}

// ---- Open packages and their scenes ----

AssetPackagePtr ManagerAssetsBundle::FindPackage(const std::string& name) {
  // Null for a package that is stored but not yet noted in this run, so the methods below treat it
  // as not loaded.
  auto known = FindKnown(name);
  return known ? _assetProvider->GetAssetsPackage(known) : nullptr;
}

bool ManagerAssetsBundle::IsAssetBundleLoaded(const BundleName& name) {
  auto package = FindPackage(name);
  return package && package->IsPackageLoaded();
}

void ManagerAssetsBundle::UnloadBundle(const BundleName& name, Action<> onFinishedUnload) {
  auto kind = ParseEnum<AssetBundleControllerType>(name);
  // A name outside the enum skips this check. On this return and the next one onFinishedUnload
  // isn't called.
  if (kind && neighbours::isPopupOnItsWay(*kind)) return;  // it would lose the template that it is made from
  if (!IsAssetBundleLoaded(name)) {
    _logger->logMsg(LogLevel::Log,
                    "ManagerAssetsBundle: could not find asset bundle with the name " + name + " to unload");
    return;
  }
  // Comes before the unloading, while listeners can still let go of what they use from the
  // package.
  OnUnloadingBundle(name);
  FindPackage(name)->UnloadPackage(onFinishedUnload);
}

void ManagerAssetsBundle::UnloadAllBundles() {
  // Runs over a copy, since listeners to the unloading may change assets.
  for (const auto& [name, asset] : std::map(assets)) UnloadBundle(name);
}

void ManagerAssetsBundle::LoadSceneAsync(const BundleName& assetBundleName, Action<const std::string&> onSceneLoaded) {
  // For an unknown package nothing happens, and onSceneLoaded isn't called.
  if (auto package = FindPackage(assetBundleName)) package->LoadSceneAsync(assetBundleName, onSceneLoaded);
}

void ManagerAssetsBundle::UnloadScene(const BundleName& assetBundleName, Action<> onFinishedUnload) {
  auto package = FindPackage(assetBundleName);
  // Logged only when the package reports that it had a scene to unload.
  if (package && package->UnloadScene(assetBundleName, onFinishedUnload))
    _logger->logMsg(LogLevel::Log, Speaker + "<color=green>Unload</color> scene from asset bundle <color=orange>" +
                                       assetBundleName + "</color>");
}

bool ManagerAssetsBundle::IsSceneLoaded(const BundleName& bundleName) {
  auto package = FindPackage(bundleName);
  return package && package->IsSceneLoaded();
}

}  // namespace Providers::AssetsProviders::VoraProviders
