// Gets feature packages: those that the device holds at once, others from the server.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/drawing/Sprite.h"
#include "engine/platform/Sound.h"
#include "shell/packages/AssetBundlePackage.h"
#include "shell/packages/DownloadRequest.h"
#include "shell/packages/LocalStorageManager.h"

namespace config::Providers::AssetsProviders {

// How a request for a package goes. Exactly one of the last two comes, unless a failed download succeeds later.
struct AssetCallbacks {
  Action<const std::string&> onStartedDownload;
  Action<float> progressCallback;
  Action<Shared<AssetData>> completeCallback;
  Action<const DownloadRequestPtr&> downloadFailedCallback;  // without a request when there was none
};

class IAssetProvider {
 public:
  virtual ~IAssetProvider() = default;
  // The package's record: stored or on its way. None when that is not possible.
  virtual Shared<AssetData> GetAsset(const std::string& name, int version, const std::string& uri, bool forceUpdate,
                                     const AssetCallbacks& callbacks, bool disableCaching) = 0;
  virtual SpritePtr LoadSprite(const Shared<AssetData>& asset) = 0;        // the file is a picture
  virtual SoundClipPtr LoadAudioClip(const Shared<AssetData>& asset) = 0;  // the file is nothing but samples
  virtual std::shared_ptr<IAssetPackage> GetAssetsPackage(const Shared<AssetData>& asset) = 0;
};

class GeneralAssetProvider : public IAssetProvider, public Living {
 public:
  GeneralAssetProvider(std::shared_ptr<ILocalStorageManager> storageManager,
                       std::shared_ptr<IDownloadManager> downloadManager,
                       std::shared_ptr<IFileSystemProvider> fileSystem,
                       std::shared_ptr<::Providers::Logger::ILogger> logger);

  Shared<AssetData> GetAsset(const std::string& name, int version, const std::string& uri, bool forceUpdate,
                             const AssetCallbacks& callbacks, bool disableCaching) override;
  SpritePtr LoadSprite(const Shared<AssetData>& asset) override;
  SoundClipPtr LoadAudioClip(const Shared<AssetData>& asset) override;
  std::shared_ptr<IAssetPackage> GetAssetsPackage(const Shared<AssetData>& asset) override;

 private:
  struct Running {
    Shared<AssetData> asset;
    DownloadRequestPtr request;
  };
  Shared<AssetData> Join(const Running& running, const AssetCallbacks& callbacks);
  void OnDownloaded(const std::string& key, const Shared<AssetData>& asset, bool disableCaching);

  std::shared_ptr<ILocalStorageManager> _storageManager;
  std::shared_ptr<IDownloadManager> _downloadManager;
  std::shared_ptr<IFileSystemProvider> _fileSystem;
  std::shared_ptr<::Providers::Logger::ILogger> _logger;
  std::map<std::string, std::shared_ptr<IAssetPackage>> packages;  // by their files
  std::map<std::string, Running> _requests;                        // by name and version, as "STAMPS3"
  std::string _assetsPath;
};

}  // namespace config::Providers::AssetsProviders

using config::Providers::AssetsProviders::AssetCallbacks;
using config::Providers::AssetsProviders::GeneralAssetProvider;
using config::Providers::AssetsProviders::IAssetProvider;
