// A content package in the developers' browser: its version and size, and two lamps.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/records/Shared.h"
#include "engine/text/Text.h"

namespace objectLogic {
struct SceneBundle;
}

namespace Bundles::AssetBundleScripts_Ignore {

struct BundleItemData {
  std::string name;  // "slots/1157" for the scene of a machine
  int version = 0;
  std::string downloadUrl;
  bool isLoadOnDemand = false, canBeRemovedFromCache = false, disableCaching = false;
  std::int64_t downloadSize = -1;                // bytes; below 0: not known
  Shared<objectLogic::SceneBundle> sceneBundle;  // of a machine
  bool isLoaded = false;                         // now
  bool isCached = false;                         // on the device
  bool isSlotBundle = false;
  bool bundleErrorFlag = false;  // nobody can tell how it stands
};

}  // namespace Bundles::AssetBundleScripts_Ignore

using Bundles::AssetBundleScripts_Ignore::BundleItemData;

class BundleListItem : public Component {
 public:
  void Bind(std::shared_ptr<BundleItemData> bundle);
  void RefreshLoadStatus();
  std::string GetBundleSizeString() const;
  float GetSizeInBytes() const;  // in megabytes, whatever the name says

 private:
  Ref<Text> bundleName, bundleVersion, bundleSize;
  Ref<Image> bundleStorageStatus, bundleLoadStatus;
  std::shared_ptr<BundleItemData> _thisBundle;
  BOOST_DESCRIBE_CLASS(BundleListItem, (Component), (), (),
                       (bundleName, bundleVersion, bundleSize, bundleStorageStatus, bundleLoadStatus))
};
