/*
 * Keeps the records of stored packages in memory and mirrors the whole list in a JSON file in the
 * data folder. The constructor reads that index; adding and deleting change the list first and
 * then write it out through Store, which logs a failure instead of passing it on. Lookups check
 * the package's file as well as its record, so a record without a file is not handed out.
 */
#include "shell/packages/LocalStorageManager.h"

#include "core/deviceType.h"
#include "engine/platform/Preferences.h"

namespace config::Providers::AssetsProviders {

REGISTER_RECORD(AssetData);
REGISTER_RECORD(StorageData);

LocalStorageManager::LocalStorageManager(std::shared_ptr<IFileSystemProvider> fileSystem,
                                         std::shared_ptr<::Providers::Logger::ILogger> logger)
    : _fileSystem(std::move(fileSystem)), _logger(std::move(logger)) {
  std::string folder = Files::DataFolder();
  _assetDataFilePath = folder + "AssetsData.json";
  _logger->logMsg(LogLevel::Log, "Json file location - " + _assetDataFilePath);
  ReadIndex();
  // The status in the index is not relied on. A file that has gone is noticed later, by
  // IsInStorage.
  for (const auto& each : _localData.assetsData) each->Status = AssetStatus::inStorage;
  // On iOS an update of the app can move its data folder, while the index holds full paths. An
  // index without a folder counts as changed, too.
  if (Utils::GetDeviceType() == deviceType::IOS && _localData.persistentDataPath != folder) RewritePaths(folder);
}

// One that can't be read costs the player a few downloads, not the game.
void LocalStorageManager::ReadIndex() {
  if (!_fileSystem->CheckIfFileExists(_assetDataFilePath)) return;
  try {
    // If reading throws, the assignment doesn't happen and the list stays empty.
    _localData = _fileSystem->ReadJsonFromFile<StorageData>(_assetDataFilePath);
  } catch (const std::exception& error) {
    _logger->logMsg(LogLevel::Error, "LocalStorageManager: the index starts empty | ex -> " + ExceptionText(error));
  }
}

void LocalStorageManager::RewritePaths(const std::string& folder) {
  auto tell = [this](const std::string& text) { _logger->logMsg(LogLevel::Log, text); };
  tell("persistentDataPath has been changed! ");
  tell("OLD IN JSON persistentDataPath - " + _localData.persistentDataPath.value_or(""));
  tell("NEW IN JSON persistentDataPath - " + folder);
  _localData.persistentDataPath = folder;
  for (const auto& each : _localData.assetsData) {
    tell("BEFORE - " + each->Name + " " + each->AssetLocation);
    // The place follows from the name alone: FOX in the folder /new/ becomes /new/Assets/FOX.
    each->AssetLocation = folder + "Assets/" + each->Name;
    tell("NEW - " + each->Name + " " + each->AssetLocation);
  }
  WriteIndex();
}

void LocalStorageManager::WriteIndex() {
  _fileSystem->WriteJsonToFile(_localData, _assetDataFilePath);
}

void LocalStorageManager::AddAsset(Shared<AssetData> assetData) {
  assetData->Status = AssetStatus::inStorage;
  _localData.assetsData.push_back(assetData);
  Store(*assetData, [this] { WriteIndex(); });
}

void LocalStorageManager::DeleteAsset(Shared<AssetData> assetData) {
  std::erase(_localData.assetsData, assetData);
  assetData->Status = AssetStatus::none;
  // The file goes before the index is written. A crash in between leaves a record without a file,
  // which GetAsset drops; the other way round a file would stay that no record names.
  Store(*assetData, [&] {
    _fileSystem->DeleteFile(assetData->AssetLocation);
    WriteIndex();
  });
}

// What the disk refuses is only missing after the next start. In this run the list in memory counts.
void LocalStorageManager::Store(const AssetData& changed, const std::function<void()>& write) {
  try {
    write();
  } catch (const std::exception& error) {
    _logger->logMsg(LogLevel::Error, "LocalStorageManager: Error serializing asset of type -> " + changed.Name +
                                         " | ex -> " + ExceptionText(error));
  }
}

Shared<AssetData> LocalStorageManager::GetAsset(const std::string& assetName) {
  auto& all = _localData.assetsData;
  // Dropped from memory only; the index loses them with its next write.
  std::erase_if(all, [&](const auto& each) { return each->Name == assetName && !IsInStorage(each); });
  auto found = std::find_if(all.begin(), all.end(), [&](const auto& each) { return each->Name == assetName; });
  return found == all.end() ? nullptr : *found;
}

bool LocalStorageManager::IsInStorage(const Shared<AssetData>& assetData) {
  return assetData && assetData->Status == AssetStatus::inStorage &&
         _fileSystem->CheckIfFileExists(assetData->AssetLocation);
}

}  // namespace config::Providers::AssetsProviders
