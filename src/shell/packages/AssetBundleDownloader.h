// Gathers every content package that the server has named, and asks for the size of each.
#pragma once

#include <vector>

#include "core/Names.h"
#include "screens/BundleListItem.h"

namespace Bundles::AssetBundleScripts_Ignore {

using BundleItemPtr = std::shared_ptr<BundleItemData>;

class AssetBundleDownloader : public Component {
 public:
  static inline std::vector<BundleItemPtr> AssetBundles;
  static inline bool AreSizesKnown = false;    // as far as they can be
  static inline Event<> AssetsDataDownloaded;  // now they are

 protected:
  void OnCreated() override;

 private:
  void GatherBundles();
  void GatherSlotBundles();
  void GatherFeatureBundles();
  void Add(BundleItemData bundle);
  void GetFileSize(const BundleItemPtr& bundle);
  void TellSummary();

  size_t _downloadTaskList = 0;  // questions on their way
  std::string _errorLog;
  BOOST_DESCRIBE_CLASS(AssetBundleDownloader, (Component), (), (), ())
};

}  // namespace Bundles::AssetBundleScripts_Ignore
