// The list of the feature packages that the device holds, kept between runs.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/ILogger.h"
#include "shell/packages/AssetData.h"
#include "shell/packages/FileSystemProvider.h"

namespace config::Providers::AssetsProviders {

// What the device holds, by package name. The records are shared with the callers, who see a
// change of Status in the ones they keep.
class ILocalStorageManager {
 public:
  virtual ~ILocalStorageManager() = default;
  virtual void AddAsset(Shared<AssetData> assetData) = 0;
  virtual void DeleteAsset(Shared<AssetData> assetData) = 0;  // with its file
  // Null when no record has exactly this name, in the same case, or when its file has gone.
  virtual Shared<AssetData> GetAsset(const std::string& assetName) = 0;
  // False for null.
  virtual bool IsInStorage(const Shared<AssetData>& assetData) = 0;  // the file, too, is still there
};

// Holds the list in memory and writes all of it to the index at each change.
class LocalStorageManager : public ILocalStorageManager {
 public:
  LocalStorageManager(std::shared_ptr<IFileSystemProvider> fileSystem,
                      std::shared_ptr<::Providers::Logger::ILogger> logger);
  void AddAsset(Shared<AssetData> assetData) override;
  void DeleteAsset(Shared<AssetData> assetData) override;
  Shared<AssetData> GetAsset(const std::string& assetName) override;
  bool IsInStorage(const Shared<AssetData>& assetData) override;

 private:
  void ReadIndex();
  void RewritePaths(const std::string& folder);
  void WriteIndex();
  // Runs the write and logs what it throws. The record serves only to name the package in that
  // message.
  void Store(const AssetData& changed, const std::function<void()>& write);

  std::shared_ptr<IFileSystemProvider> _fileSystem;
  std::shared_ptr<::Providers::Logger::ILogger> _logger;
  // Counts for this run even when the index could not be written.
  StorageData _localData;
  std::string _assetDataFilePath;
};

}  // namespace config::Providers::AssetsProviders

using config::Providers::AssetsProviders::ILocalStorageManager;
using config::Providers::AssetsProviders::LocalStorageManager;
