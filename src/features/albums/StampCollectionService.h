// The pictures of stamps and collections, by their file names. What was loaded once stays.
#pragma once

#include "core/BasicCommand.h"
#include "core/Names.h"
#include "core/VoraSingleton.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Job.h"
#include "shell/packages/ManagerAssetsBundle.h"

struct StampAssetData {
  SpritePtr Icon;
};

class StampCollectionService : public VoraSingleton<StampCollectionService> {
 public:
  // STAMPS or STAMPS_GLOSSY. Done when the pictures are there, killed when they can't be had.
  Job LoadStamps(AssetBundleControllerType stampsBundle);

  const StampAssetData* GetStampAssetData(const std::string& name) const;  // none when it is unknown
  SpritePtr IconOf(const std::string& name) const;

 private:
  void LoadStampsFromPackage(const AssetPackagePtr& package, const std::string& assetName);
  void AddToAssetsDictionary(const std::string& name, const SpritePtr& sprite);

  std::map<std::string, StampAssetData> _stampAssetDictionary;  // names in small letters
};

class LoadStampCollectionCommand : public JobCommand {
 public:
  using Callback = Action<const AssetPackagePtr&, const std::string&>;

  LoadStampCollectionCommand& WithStampBundle(AssetBundleControllerType kind) { return _stampBundle = kind, *this; }
  LoadStampCollectionCommand& WithAssetName(std::string name) { return _assetName = std::move(name), *this; }
  LoadStampCollectionCommand& WithBundleCallback(Callback callback) { return _callback = std::move(callback), *this; }

 private:
  Job InternalExecute() override;

  AssetBundleControllerType _stampBundle{};
  std::string _assetName;
  Callback _callback;
};
