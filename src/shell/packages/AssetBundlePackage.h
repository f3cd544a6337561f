// A feature package that the device holds: its templates, pictures and sounds, and the scene that it may bring.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <type_traits>

#include "core/ILogger.h"
#include "engine/content/Packages.h"
#include "shell/packages/FileSystemProvider.h"

namespace config::Providers::AssetsProviders {

class IAssetPackage {
 public:
  virtual ~IAssetPackage() = default;

  // Tell the scene's name, none when there is no such scene; who asked loads it.
  virtual std::string LoadScene(int sceneNum) = 0;
  virtual void LoadSceneAsync(const std::string& assetBundleName, Action<const std::string&> onSceneLoaded) = 0;
  virtual bool UnloadScene(const std::string& assetBundleName, Action<> onFinishedUnload = {}) = 0;

  virtual bool OpenForAssets() = 0;  // what takes one by LoadAssetFromPackage does so itself
  // An Object is a template: a Ref<Object>. Everything else comes as a std::shared_ptr. None when it is missing.
  template <class T>
  auto LoadAssetFromPackage(const std::string& assetName) {
    std::conditional_t<std::is_same_v<T, Object>, Ref<Object>, std::shared_ptr<T>> asset;
    LoadAsset(assetName, [&](const Package& package) {
      if constexpr (std::is_same_v<T, Object>) {
        asset = package.LoadTemplate(assetName);
      } else {
        asset = package.Load<T>(assetName);
      }
      return static_cast<bool>(asset);
    });
    return asset;
  }
  virtual void LoadAssetAsyncFromPackage(const std::string& assetName, Action<Ref<Object>> callback) = 0;
  // The pictures of a folder, by their names.
  virtual std::map<std::string, SpritePtr> LoadSubAssetFromPackage(const std::string& assetName) = 0;

  virtual void UnloadPackage(Action<> callback = {}) = 0;
  virtual void DeleteIfDamaged() = 0;        // or the device would count it as stored for ever
  virtual bool IsPackageLoaded() const = 0;  // open for its assets
  virtual bool IsSceneLoaded() const = 0;

 protected:
  // Opens the package and hands it to who takes the asset out; they tell whether it was there.
  virtual void LoadAsset(const std::string& assetName, const std::function<bool(const Package&)>& take) = 0;
};

class AssetBundlePackage : public IAssetPackage, public Living {
 public:
  AssetBundlePackage(std::string path, std::shared_ptr<::Providers::Logger::ILogger> logger,
                     std::shared_ptr<IFileSystemProvider> fileSystem);
  ~AssetBundlePackage() override;

  std::string LoadScene(int sceneNum) override;
  void LoadSceneAsync(const std::string& assetBundleName, Action<const std::string&> onSceneLoaded) override;
  bool UnloadScene(const std::string& assetBundleName, Action<> onFinishedUnload) override;
  bool OpenForAssets() override;
  void LoadAssetAsyncFromPackage(const std::string& assetName, Action<Ref<Object>> callback) override;
  std::map<std::string, SpritePtr> LoadSubAssetFromPackage(const std::string& assetName) override;
  void UnloadPackage(Action<> callback) override;
  void DeleteIfDamaged() override;
  bool IsPackageLoaded() const override { return loaded; }
  bool IsSceneLoaded() const override { return !loadedScenes.empty(); }

 protected:
  void LoadAsset(const std::string& assetName, const std::function<bool(const Package&)>& take) override;

 private:
  bool Open();
  std::string TakeScene(size_t number, const std::string& key);
  std::string BundleName() const { return bundle ? bundle->Name() : std::string(); }
  void Tell(const std::string& text);  // not to the server

  std::string packagePath;
  PackagePtr bundle;  // none while it is closed
  std::shared_ptr<::Providers::Logger::ILogger> _logger;
  std::map<std::string, std::string> loadedScenes;  // who asked for them → their names
  bool loaded = false;
  std::shared_ptr<IFileSystemProvider> _fileSystem;
};

}  // namespace config::Providers::AssetsProviders

using config::Providers::AssetsProviders::AssetBundlePackage;
using config::Providers::AssetsProviders::IAssetPackage;
