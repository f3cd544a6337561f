/*
 * Hands out assets by name and version, from storage when that is new enough and otherwise by
 * download, and turns stored files into packages, sprites and sounds. GetAsset enters each
 * download in _requests, later callers join it there, and OnDownloaded takes it out again and
 * records the asset in storage. An asset returned by GetAsset may still be downloading; the
 * callbacks tell when its file can be used.
 */
#include "shell/packages/GeneralAssetProvider.h"

#include <bit>

#include "core/DependencyManager.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/platform/Preferences.h"

namespace config::Providers::AssetsProviders {
namespace {

const std::string Speaker = "<color=white>ManagerAssetsBundle:</color> ";

// Each one is a float, its most significant byte first.
std::vector<float> ReadSamples(const std::string& bytes) {
  // Up to three bytes left over at the end are dropped: 10 bytes give 2 samples.
  std::vector<float> samples(bytes.size() / 4);
  for (size_t i = 0; i < samples.size(); ++i) {
    std::uint32_t bits = 0;
    // The bytes 3F 80 00 00 become 0x3F800000, which is 1.0. Without the cast, a byte from 80 up
    // could be negative as a char and overwrite the bits gathered before it.
    for (size_t byte = 0; byte < 4; ++byte) bits = bits << 8 | static_cast<unsigned char>(bytes[i * 4 + byte]);
    samples[i] = std::bit_cast<float>(bits);
  }
  return samples;
}

}  // namespace

GeneralAssetProvider::GeneralAssetProvider(std::shared_ptr<ILocalStorageManager> storageManager,
                                           std::shared_ptr<IDownloadManager> downloadManager,
                                           std::shared_ptr<IFileSystemProvider> fileSystem,
                                           std::shared_ptr<::Providers::Logger::ILogger> logger)
    : _storageManager(std::move(storageManager)),
      _downloadManager(std::move(downloadManager)),
      _fileSystem(std::move(fileSystem)),
      _logger(std::move(logger)),
      _assetsPath(Files::DataFolder() + "Assets/") {}

Shared<AssetData> GeneralAssetProvider::GetAsset(const std::string& name, int version, const std::string& uri,
                                                 bool forceUpdate, const AssetCallbacks& callbacks,
                                                 bool disableCaching) {
  // "hall" in version 3 gives "hall3". Another version has another key, so the search by name
  // below has to find it.
  std::string key = name + std::to_string(version);
  if (auto running = _requests.find(key); running != _requests.end()) return Join(running->second, callbacks);

  // Two versions of a package share one file: the older download ends first, or is given up when it fails.
  auto older = std::find_if(_requests.begin(), _requests.end(),
                            [&](const auto& each) { return each.second.asset->Name == name; });
  if (older != _requests.end()) {
    // A copy, because erasing the entry below would destroy the original while its request is
    // still needed for cancelling.
    Running running = older->second;
    if (running.request->Status != DownloadStatus::fail) {
      // Asks from the top again, as the storage and the running requests may have changed by then.
      // Until that happens the caller holds the asset of the older version, not of the one it
      // asked for.
      Action<> askAgain{this, [=, this] { GetAsset(name, version, uri, forceUpdate, callbacks, disableCaching); }};
      running.request->OnComplete.Add(askAgain);
      running.request->OnFail.Add([askAgain](const DownloadRequestPtr&) { askAgain(); });
      return running.asset;
    }
    _requests.erase(older);
    _downloadManager->CancelDownload(running.request);
  }

  if (auto stored = _storageManager->GetAsset(name)) {
    // Newer is good enough: with version 5 stored, a request for 4 gets 5. The callback runs
    // before this method returns.
    if (!forceUpdate && stored->Version >= version) {
      callbacks.completeCallback(stored);
      return stored;
    }
    _storageManager->DeleteAsset(stored);
  }
  // The name is appended to the assets folder as it stands, hence the check. The failure callback
  // gets a null request here, so callers must be ready for that.
  if (uri.empty() || !Files::IsPlainName(name)) {
    log::logMsg(LogLevel::Log, Format("{0}<color=red>Error: </color> missing asset url {1}", Speaker, name));
    _logger->logMsg(LogLevel::Error, "local asset " + name + " not found please provide url for downloading");
    callbacks.downloadFailedCallback(nullptr);
    return nullptr;
  }

  auto request = std::make_shared<DownloadRequest>();
  request->FileName = name;
  request->TargetLocation = _assetsPath + name;
  request->ForceUpdate = forceUpdate;
  request->Uri = uri;
  auto asset = Shared<AssetData>::New(AssetData{name, version, request->TargetLocation, AssetStatus::downloading});
  request->OnProgress.Add(callbacks.progressCallback);
  request->OnStartedDownload.Add(callbacks.onStartedDownload);
  // Added ahead of the caller's callback, so that in this order the asset is already marked as
  // stored and out of _requests when the caller hears of it.
  request->OnComplete.Add({this, [=, this] { OnDownloaded(key, asset, disableCaching); }});
  request->OnComplete.Add([asset, complete = callbacks.completeCallback] { complete(asset); });
  request->OnFail.Add(callbacks.downloadFailedCallback);
  _logger->logMsg(LogLevel::Log,
                  fmt::format("{0}<color=yellow>Started Downloading:</color> {1} | Version - {2} | URL - {3}", Speaker,
                              name, version, uri));
  // Entered before the request is handed over: if it completed during that call, OnDownloaded
  // would have to find the entry to remove it.
  _requests[key] = {asset, request};
  _downloadManager->AddDownloadRequest(request);
  return asset;
}

Shared<AssetData> GeneralAssetProvider::Join(const Running& running, const AssetCallbacks& callbacks) {
  // The reference points into _requests. Copies of both pointers stay valid even if the entry is
  // erased while the request is being bumped.
  auto asset = running.asset;
  auto request = running.request;
  log::logMsg(LogLevel::Log, Format("{0}<color=yellow>Asset still downloading: </color> {1}", Speaker, asset->Name));
  if (request->Status == DownloadStatus::fail) {  // it begins anew for who asks now
    request->OnStartedDownload.Add(callbacks.onStartedDownload);
    request->OnProgress.Add(callbacks.progressCallback);
  }
  // One who joins a download that has not failed is told only of its end or failure, not of its
  // start or progress.
  request->OnComplete.Add([asset, complete = callbacks.completeCallback] { complete(asset); });
  request->OnFail.Add(callbacks.downloadFailedCallback);
  _downloadManager->BumpRequest(request);
  return asset;
}

void GeneralAssetProvider::OnDownloaded(const std::string& key, const Shared<AssetData>& asset, bool disableCaching) {
  asset->Status = AssetStatus::inStorage;
  _requests.erase(key);
  // One that was open for its scene still shows the file from before.
  auto opened = packages.find(asset->AssetLocation);
  // Only a package with nothing loaded is dropped, and GetAssetsPackage then makes a fresh one for
  // the new file. One in use stays in the map.
  if (opened != packages.end() && !opened->second->IsPackageLoaded() && !opened->second->IsSceneLoaded())
    packages.erase(opened);
  try {
    // Without an entry in storage the file is still at its place, but the next GetAsset for it
    // downloads again. If storing throws, that is only logged, so the completed download still
    // counts.
    if (!disableCaching) _storageManager->AddAsset(asset);
  } catch (const std::exception& error) {
    _logger->logMsg(LogLevel::Error,
                    fmt::format("<color=white>ManagerAssetsBundle:</color>: Error serializing asset of type -> {0} | "
                                "ex -> {1}",
                                asset->Name, ExceptionText(error)));
  }
}

std::shared_ptr<IAssetPackage> GeneralAssetProvider::GetAssetsPackage(const Shared<AssetData>& asset) {
  // One package object for each location, shared by all who ask. The lookup creates an empty slot
  // the first time, which the next line fills.
  auto& package = packages[asset->AssetLocation];
  if (!package) package = DependencyManager::Resolve<IAssetPackage>({asset->AssetLocation});
  return package;
}

SpritePtr GeneralAssetProvider::LoadSprite(const Shared<AssetData>& asset) {
  try {
    auto texture = Texture::FromBytes(_fileSystem->ReadFile(asset->AssetLocation), asset->Name);
    // Thrown so that bytes that are no picture end like an unreadable file: logged, with null
    // returned.
    if (!texture) throw std::runtime_error("it is no picture");
    return Sprite::Make(texture, asset->Name);
  } catch (const std::exception& error) {
    _logger->logMsg(LogLevel::Error, "could not load png " + asset->Name + ": " + error.what());
    return nullptr;
  }
}

SoundClipPtr GeneralAssetProvider::LoadAudioClip(const Shared<AssetData>& asset) {
  try {
    // The file has no header that is checked: whatever bytes it holds are taken as samples. Null
    // comes back only when something throws on the way.
    return SoundClip::FromSamples(ReadSamples(_fileSystem->ReadFile(asset->AssetLocation)), 44100, asset->Name);
  } catch (const std::exception& error) {
    _logger->logMsg(LogLevel::Error, "could not load png " + asset->Name + ": " + error.what());
    return nullptr;
  }
}

}  // namespace config::Providers::AssetsProviders
