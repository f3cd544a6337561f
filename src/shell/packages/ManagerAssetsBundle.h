// Where every feature gets its content package: from the device, or from the server first.
//
//   ReferencerProvider::ManagerAssetsBundle()->GetBundleByType(AssetBundleControllerType::STAMPS,
//                                                              {this, &StampsAlbum::OnPackage});
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/VoraEvent.h"
#include "engine/motion/Job.h"
#include "records/design/AppDesign.h"
#include "shell/packages/GeneralAssetProvider.h"

enum class AssetBundleControllerType : int;

namespace Providers::AssetsProviders::VoraProviders {

// A package by its kind or by its name.
struct BundleName : std::string {
  BundleName(AssetBundleControllerType kind);
  BundleName(std::string name) : std::string(std::move(name)) {}
  BundleName(const char* name) : std::string(name) {}
};

using AssetPackagePtr = std::shared_ptr<IAssetPackage>;

class ManagerAssetsBundle : public Living {
 public:
  ManagerAssetsBundle(std::shared_ptr<IAssetProvider> assetProvider,
                      std::shared_ptr<ILocalStorageManager> storageManager, std::shared_ptr<Logger::ILogger> logger);

  // Looks at every package that the design document lists. Requests wait until that has happened once.
  void OnInitDataReady();
  void StartCheckingBundles();
  void PreloadBundle(const objectLogic::Bundle& bundle);

  // Each request ends with the package or with a failure, which has no download when there was none. What the device
  // holds comes within this call, unless it is damaged: then it is fetched anew. After a failure the download is tried
  // again, and may still bring the package.
  void GetBundleByName(const BundleName& name, Action<AssetPackagePtr> completeCallback = {},
                       Action<const std::string&> onStartedDownload = {}, Action<float> progressCallback = {},
                       bool forceDownload = false, Action<const DownloadRequestPtr&> onDownloadFailedCallback = {});
  void GetBundleByType(AssetBundleControllerType assetBundleType, Action<AssetPackagePtr> completeCallback = {},
                       Action<const std::string&> onStartedDownload = {}, Action<float> progressCallback = {},
                       bool forceDownload = false, Action<const DownloadRequestPtr&> onDownloadFailedCallback = {}) {
    GetBundleByName(assetBundleType, completeCallback, onStartedDownload, progressCallback, forceDownload,
                    onDownloadFailedCallback);
  }
  // Done after the completion, killed after a failure.
  Job GetBundleJob(const BundleName& name, Action<AssetPackagePtr> completeCallback = {},
                   Action<const std::string&> onStartedDownload = {}, Action<float> progressCallback = {},
                   bool forceDownload = false, Action<const DownloadRequestPtr&> onDownloadFailedCallback = {});

  Shared<AssetData> GetBundleStatus(const std::string& bundleName);
  bool IsBundleInStorage(const BundleName& bundleName);
  bool IsFeatureInStorage(const std::vector<AssetBundleControllerType>& bundlesType);
  float GetAssetDownloadProgress(const BundleName& assetName) const;                                        // 0 to 1
  float GetAssetDownloadProgress(const std::vector<AssetBundleControllerType>& assetBundlesPackage) const;  // the mean

  bool IsAssetBundleLoaded(const BundleName& name);
  void UnloadBundle(const BundleName& name, Action<> onFinishedUnload = {});
  void UnloadAllBundles();

  // Opens the package and tells the name of its scene, which can then be loaded.
  void LoadSceneAsync(const BundleName& assetBundleName, Action<const std::string&> onSceneLoaded);
  void UnloadScene(const BundleName& assetBundleName, Action<> onFinishedUnload = {});
  bool IsSceneLoaded(const BundleName& bundleName);

  Event<> OnFinishedCheckingAllBundles;  // the downloads that this has begun may still run
  Event<const std::string&> OnUnloadingBundle;
  Event<const std::string&> OnDownloadBundleStarted;
  Event<Shared<AssetData>> OnDownloadBundleCompleted;  // also when it was on the device

 private:
  void GetBundle(const objectLogic::Bundle& bundle, const AssetCallbacks& asked, bool forceDownload,
                 bool isAnAutomatedRequest);
  AssetCallbacks Wrap(const std::string& name, const AssetCallbacks& asked);
  void DeleteAssetBundle(const Shared<AssetData>& asset);
  void DeleteOldAsset(const Shared<AssetData>& asset);
  void AddAssetResult(const std::string& name, const Shared<AssetData>& asset);
  Shared<AssetData> FindKnown(const std::string& name) const;  // of those that were handed out in this run
  AssetPackagePtr FindPackage(const std::string& name);
  void ReplayPendingRequests();

  std::shared_ptr<IAssetProvider> _assetProvider;
  std::shared_ptr<Logger::ILogger> _logger;
  std::shared_ptr<ILocalStorageManager> _storageManager;
  bool _finishedCheckingInitBundles = false;
  std::map<std::string, Shared<AssetData>> assets;
  std::map<std::string, float> assetsDownloadProgress;
  std::vector<Shared<objectLogic::Bundle>> bundles;
  std::map<std::string, VoraEvent> _pendingBundleRequestsDictionary;
};

}  // namespace Providers::AssetsProviders::VoraProviders

using Providers::AssetsProviders::VoraProviders::AssetPackagePtr;
using Providers::AssetsProviders::VoraProviders::ManagerAssetsBundle;
