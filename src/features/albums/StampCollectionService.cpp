/*
 * Loads packages of stamp sprites and keeps them in one dictionary, found by file name. LoadStamps
 * runs a LoadStampCollectionCommand, whose callback brings the package to LoadStampsFromPackage;
 * from there the sprites go into the dictionary that GetStampAssetData and IconOf read.
 */
#include "features/albums/StampCollectionService.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/basics/Words.h"
#include "engine/records/EnumNames.h"
#include "records/AssetBundleControllerType.h"
#include "shell/scenes/ReferencerProvider.h"

Job StampCollectionService::LoadStamps(AssetBundleControllerType stampsBundle) {
  return New<LoadStampCollectionCommand>()
      ->WithStampBundle(stampsBundle)
      .WithAssetName(stampsBundle == AssetBundleControllerType::STAMPS ? "Stamps" : "GlossyStamps")
      .WithBundleCallback({this, &StampCollectionService::LoadStampsFromPackage})
      .Execute();
}

void StampCollectionService::LoadStampsFromPackage(const AssetPackagePtr& package, const std::string& assetName) {
  if (!package) return log::Error("Stamp Error: _stampBundlePackage is null");
  // An entry named like the sheet itself, such as "Stamps", is no single stamp and is left out.
  for (auto& [name, sprite] : package->LoadSubAssetFromPackage(assetName))
    if (name != assetName) AddToAssetsDictionary(name, sprite);
}

void StampCollectionService::AddToAssetsDictionary(const std::string& name, const SpritePtr& sprite) {
  if (!sprite) return log::Error("Stamp Error: loaded sprite " + name + " is null");
  // Stored and sought in small letters, so "Cat_01" and "cat_01" are one stamp; a later load of
  // the same name replaces the picture.
  _stampAssetDictionary[SmallLetters(name)] = {sprite};
}

const StampAssetData* StampCollectionService::GetStampAssetData(const std::string& name) const {
  // The pointer given out stays good through later loads: a map doesn't move its entries, and
  // nothing here erases them.
  auto found = _stampAssetDictionary.find(SmallLetters(name));
  return found == _stampAssetDictionary.end() ? nullptr : &found->second;
}

SpritePtr StampCollectionService::IconOf(const std::string& name) const {
  auto* asset = GetStampAssetData(name);
  return asset ? asset->Icon : nullptr;
}

Job LoadStampCollectionCommand::InternalExecute() {
  static constexpr const char* Speaker = "LoadStampCollectionCommand";
  std::string name = NameOf(_stampBundle);
  log::WriteToConsole(LogLevel::Log, Format("{0} - Loading {1} bundle", Speaker, name));
  return ReferencerProvider::ManagerAssetsBundle()->GetBundleJob(
      name, {this, [this](AssetPackagePtr package) { _callback(package, _assetName); }}, {}, {}, false,
      [name](const auto&) { log::Error("{0} - Error loading {1} bundle", Speaker, name); });
}
