// What the device knows of a feature package. The index, the provider and the package manager hold the same records.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/records/Shared.h"

namespace config::Providers::AssetsProviders {

enum class AssetStatus { inStorage = 0, downloading = 1, ready = 2, none = 3 };

struct AssetData {
  std::string Name;
  int Version = 0;
  std::string AssetLocation;  // its file
  AssetStatus Status = AssetStatus::none;
  BOOST_DESCRIBE_CLASS(AssetData, (), (Name, Version, AssetLocation, Status), (), ())
};

// The file AssetsData.json.
struct StorageData {
  std::vector<Shared<AssetData>> assetsData;
  std::optional<std::string> persistentDataPath;  // where the data folder was when the locations were last set right
  BOOST_DESCRIBE_CLASS(StorageData, (), (assetsData, persistentDataPath), (), ())
};

}  // namespace config::Providers::AssetsProviders

using config::Providers::AssetsProviders::AssetData;
using config::Providers::AssetsProviders::AssetStatus;
