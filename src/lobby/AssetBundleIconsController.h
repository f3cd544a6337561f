// Lets the album fetch its lobby icon once both its packages have come.
#pragma once

#include "core/Names.h"
#include "engine/records/Shared.h"
#include "engine/scene/Object.h"
#include "shell/packages/AssetData.h"

enum class AssetBundleControllerType : int;

class AssetBundleIconsController : public Component {
 public:
  int FinishedDownloadingStamps() const { return finishedDownloadingStampsAndAlbum; }

 protected:
  void OnStart() override;

 private:
  void OnDownloadCompleted(Shared<AssetData> package);

  std::vector<AssetBundleControllerType> bundleIcons;  // the packages whose icon has a place
  int finishedDownloadingStampsAndAlbum = 0;

  BOOST_DESCRIBE_CLASS(AssetBundleIconsController, (Component), (), (), (bundleIcons))
};
