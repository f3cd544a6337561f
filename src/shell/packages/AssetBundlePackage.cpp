/*
 * Opens a package file on first need and hands out its scenes, templates and sprites. Every load
 * goes through Open, which fills bundle once and keeps it; asset loads come by way of
 * OpenForAssets, which also sets loaded, while scene loads leave that flag alone. The scene
 * methods give out a name and note it in loadedScenes, where UnloadScene looks it up again.
 */
#include "shell/packages/AssetBundlePackage.h"

#include "engine/content/Archive.h"
#include "engine/scene/Scenes.h"

namespace config::Providers::AssetsProviders {
namespace {

const std::string Speaker = "<color=white>ManagerAssetsBundle:</color> ";

}  // namespace

AssetBundlePackage::AssetBundlePackage(std::string path, std::shared_ptr<::Providers::Logger::ILogger> logger,
                                       std::shared_ptr<IFileSystemProvider> fileSystem)
    : packagePath(std::move(path)), _logger(std::move(logger)), _fileSystem(std::move(fileSystem)) {}

// Closes a package that is still open, whether it was opened for assets or only for a scene.
AssetBundlePackage::~AssetBundlePackage() {
  if (bundle) bundle->Unload();
}

void AssetBundlePackage::Tell(const std::string& text) {
  _logger->logMsg(LogLevel::Log, Speaker + text, false);
}

// An open package is left alone, since its file is in use; only a closed one is tested and
// removed.
void AssetBundlePackage::DeleteIfDamaged() {
  if (bundle || Archive::IsWhole(packagePath)) return;
  _logger->logMsg(LogLevel::Error, Speaker + "<color=red>Error</color> damaged: " + packagePath);
  Guard("removing a damaged package", [&] { _fileSystem->DeleteFile(packagePath); });
}

bool AssetBundlePackage::Open() {
  if (!bundle) bundle = Packages::Open(packagePath);
  return bundle != nullptr;
}

bool AssetBundlePackage::OpenForAssets() {
  if (!bundle)
    Tell(fmt::format("<color=green>Load</color> asset bundle {0} CheckIfFileExists: {1}", BundleName(),
                     _fileSystem->CheckIfFileExists(packagePath) ? "True" : "False"));
  // Taken from the result, so that a failed opening leaves IsPackageLoaded false.
  loaded = Open();
  return loaded;
}

// The package must be open already. An empty key files the scene under its own name, so
// UnloadScene then has to be given that name; otherwise it is given the caller's key.
std::string AssetBundlePackage::TakeScene(size_t number, const std::string& key) {
  auto scenes = bundle->SceneNames();
  // A negative number has become a huge one by the cast in LoadScene, so this one test refuses it
  // too. With one scene, 0 passes and 1 gives an empty name.
  if (number >= scenes.size()) {
    _logger->logMsg(LogLevel::Error, packagePath + " is not a scene bundle");
    return {};
  }
  loadedScenes[key.empty() ? scenes[number] : key] = scenes[number];
  return scenes[number];
}

std::string AssetBundlePackage::LoadScene(int sceneNum) {
  if (!Open()) return {};
  std::string scene = TakeScene(static_cast<size_t>(sceneNum), {});
  if (!scene.empty())
    Tell(
        fmt::format("<color=green>Load</color> scene named <color=orange>{0}</color> from bundle "
                    "<color=orange>{1}</color>",
                    sceneNum, BundleName()));
  return scene;
}

void AssetBundlePackage::LoadSceneAsync(const std::string& assetBundleName, Action<const std::string&> onSceneLoaded) {
  auto load = [this, assetBundleName, onSceneLoaded] {
    std::string scene = Open() ? TakeScene(0, assetBundleName) : std::string();
    // Called on failure as well, with an empty name, so that the asker is not left waiting.
    onSceneLoaded(scene);
    if (scene.empty()) return;
    Tell("<color=green>Load</color> scene named <color=orange>" + scene + "</color> from bundle <color=orange>" +
         BundleName() + "</color>");
  };
  if (bundle) return load();
  Every({.times = 1}, nullptr, {this, load});
}

bool AssetBundlePackage::UnloadScene(const std::string& assetBundleName, Action<> onFinishedUnload) {
  // Taking the entry out makes a second call with the same key return false, without calling
  // onFinishedUnload.
  auto scene = loadedScenes.extract(assetBundleName);
  if (!scene) return false;
  Scenes::Unload(scene.mapped());
  onFinishedUnload();
  return true;
}

// When the package cannot be opened, take is not called and the caller's asset stays empty.
void AssetBundlePackage::LoadAsset(const std::string& assetName, const std::function<bool(const Package&)>& take) {
  if (!OpenForAssets()) return;
  std::string what = "<color=orange>" + assetName + "</color> from bundle <color=orange>" + BundleName() + "</color>";
  _logger->logMsg(LogLevel::Log, Speaker + "<color=green>Load</color> asset from bundle " + what);
  if (!take(*bundle))
    _logger->logMsg(LogLevel::Error, Speaker + "<color=red>could not find asset " + what + "</color>");
}

void AssetBundlePackage::LoadAssetAsyncFromPackage(const std::string& assetName, Action<Ref<Object>> callback) {
  Every({.times = 1}, nullptr,
        {this, [this, assetName, callback] { callback(LoadAssetFromPackage<Object>(assetName)); }});
}

std::map<std::string, SpritePtr> AssetBundlePackage::LoadSubAssetFromPackage(const std::string& assetName) {
  std::map<std::string, SpritePtr> assets;
  if (!OpenForAssets()) return assets;
  // Of two sprites with the same name, the later one stays.
  for (auto& sprite : bundle->LoadAllSprites(assetName)) assets[sprite->name] = sprite;
  if (assets.empty())
    _logger->logMsg(LogLevel::Error, Speaker + "could not find asset " + assetName + " from bundle " + BundleName());
  return assets;
}

void AssetBundlePackage::UnloadPackage(Action<> callback) {
  if (!loaded) return;
  // Told before bundle is cleared, because BundleName is empty afterwards.
  Tell("<color=green>Unload</color> asset bundle <color=orange>" + BundleName() + "</color>");
  if (bundle) bundle->Unload();
  bundle = nullptr;
  loaded = false;
  callback();
}

}  // namespace config::Providers::AssetsProviders
