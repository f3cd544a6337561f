// The developers' package browser: every content package with its size, whether the device holds it, and whether it is
// open.
#pragma once

#include <vector>

#include "engine/drawing/Graphic.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "shell/packages/AssetBundleDownloader.h"

// The name is enough for the Ref below; the source file includes the full class.
class CacheManager;

namespace Bundles::AssetBundleScripts_Ignore {

// The downloader's event and OnEnabled are the two ways in, and the two buttons work on a list
// that is already there.
class AssetBundlePanelUI : public Component {
 protected:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  void BuildList();
  void AddRow(const BundleItemPtr& bundle);
  void Refresh();
  void ClearMemory();
  void ShowList(bool hasRows);
  void CheckStatus(BundleItemData& bundle);
  void CheckFeature(BundleItemData& bundle);
  void CheckMachine(BundleItemData& bundle);
  std::string TotalSize(bool ofMachines, bool BundleItemData::*counts) const;

  // ShowList keeps exactly one of these two active.
  Ref<Object> bundleView, emptyBundleView;
  Ref<Image> osIcon;
  SpritePtr iosIcon, androidIcon;
  Ref<Text> assetBundleCount, slotBundleCount;
  Ref<Object> bundleItemParent, slot_bundleItemParent;
  Ref<BundleListItem> bundleItemTemplate;
  Ref<Text> assetsCache, assetsLoaded, slotsCache, slotsLoaded;  // total sizes
  Ref<Button> refreshButton, clearMemory;

  // One row for each entry of _bundles, in the same order. BuildList replaces both together.
  std::vector<Ref<BundleListItem>> _bundleItemsList;
  // Looked up by BuildList when it is not set yet, before CheckMachine needs it.
  Ref<CacheManager> _cacheManagerRef;
  // Shared with AssetBundleDownloader, not copies of its records.
  std::vector<BundleItemPtr> _bundles;
  // Set at the end of the first BuildList; from then on OnEnabled renews a list that has entries
  // instead of building it.
  bool _init = false;
  BOOST_DESCRIBE_CLASS(AssetBundlePanelUI, (Component), (), (),
                       (bundleView, emptyBundleView, osIcon, iosIcon, androidIcon, assetBundleCount, slotBundleCount,
                        bundleItemParent, slot_bundleItemParent, bundleItemTemplate, assetsCache, assetsLoaded,
                        slotsCache, slotsLoaded, refreshButton, clearMemory))
};

}  // namespace Bundles::AssetBundleScripts_Ignore
