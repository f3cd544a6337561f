/*
 * Lists the packages that AssetBundleDownloader has gathered, features and slot packages under
 * separate parents, with the total sizes of what is cached and loaded. BuildList makes the rows
 * once the sizes are known, and ends in Refresh. Refresh asks the package manager or CacheManager
 * about each record, writes the answers into the record's flags, and then lets rows and totals
 * read them.
 */
#include "shell/packages/AssetBundlePanelUI.h"

#include "core/deviceType.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/platform/Device.h"
#include "records/AssetBundleControllerType.h"
#include "shell/packages/CacheManager.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"

namespace Bundles::AssetBundleScripts_Ignore {

REGISTER_COMPONENT(AssetBundlePanelUI);

void AssetBundlePanelUI::OnCreated() {
  AssetBundleDownloader::AssetsDataDownloaded.AddOnly(this, &AssetBundlePanelUI::BuildList);
  refreshButton->OnPress.RemoveAll();
  refreshButton->OnPress.Add(this, &AssetBundlePanelUI::Refresh);
  clearMemory->OnPress.RemoveAll();
  clearMemory->OnPress.Add(this, &AssetBundlePanelUI::ClearMemory);
}

// Once a list has been built, only its status is renewed. Before that, the list is built if the
// sizes came while the panel was off; otherwise the empty view stays until AssetsDataDownloaded
// calls BuildList.
void AssetBundlePanelUI::OnEnabled() {
  if (_init && !_bundles.empty()) return Refresh();
  if (AssetBundleDownloader::AreSizesKnown) return BuildList();
  ShowList(false);
}

void AssetBundlePanelUI::ShowList(bool hasRows) {
  bundleView->SetActive(hasRows);
  emptyBundleView->SetActive(!hasRows);
}

void AssetBundlePanelUI::BuildList() {
  osIcon->sprite = Utils::GetDeviceType() == deviceType::IOS ? iosIcon : androidIcon;
  if (!_cacheManagerRef)
    _cacheManagerRef = ReferencerProvider::GetMonoRefByType<CacheManager>(Mono_References::CacheManager);
  // The list is emptied first, so that it holds no destroyed rows while new ones are added.
  for (const auto& row : std::exchange(_bundleItemsList, {}))
    if (row) row->GetObject().Destroy();
  // Copies pointers, not records: the flags that CheckStatus sets are set in the downloader's
  // records too.
  _bundles = AssetBundleDownloader::AssetBundles;
  auto machines = std::count_if(_bundles.begin(), _bundles.end(), [](const auto& each) { return each->isSlotBundle; });
  slotBundleCount->Set(Format("Available Bundles: {0}", machines));
  // What is not a slot package is a feature: of 6 records with 2 slot packages, 4 are counted
  // here.
  assetBundleCount->Set(Format("Available Bundles: {0}", static_cast<std::int64_t>(_bundles.size()) - machines));
  // The template is active only while rows are copied from it, and is hidden again after the last.
  bundleItemTemplate->GetObject().SetActive(true);
  for (const auto& bundle : _bundles) AddRow(bundle);
  bundleItemTemplate->GetObject().SetActive(false);
  Refresh();
  _init = true;
  ShowList(!_bundles.empty());
}

void AssetBundlePanelUI::AddRow(const BundleItemPtr& bundle) {
  auto row = Object::Copy(bundleItemTemplate, bundle->isSlotBundle ? slot_bundleItemParent : bundleItemParent);
  row->Bind(bundle);
  _bundleItemsList.push_back(row);
}

void AssetBundlePanelUI::Refresh() {
  // The flags must be renewed before the rows and the totals, which are drawn from the same
  // records.
  for (const auto& bundle : _bundles) CheckStatus(*bundle);
  for (const auto& row : _bundleItemsList) row->RefreshLoadStatus();
  assetsCache->Set(TotalSize(false, &BundleItemData::isCached));
  assetsLoaded->Set(TotalSize(false, &BundleItemData::isLoaded));
  slotsCache->Set(TotalSize(true, &BundleItemData::isCached));
  slotsLoaded->Set(TotalSize(true, &BundleItemData::isLoaded));
}

// The member pointer chooses the flag that a record must have to be counted.
std::string AssetBundlePanelUI::TotalSize(bool ofMachines, bool BundleItemData::*counts) const {
  if (_bundleItemsList.empty()) return "-";
  std::int64_t sum = 0;
  for (const auto& bundle : _bundles)
    if (bundle->isSlotBundle == ofMachines && (*bundle).*counts) sum += bundle->downloadSize;
  // The division is between whole numbers, so the fraction is dropped before formatting: 1'500'000
  // + 2'600'000 gives 4, shown as 4.0MB.
  return Format("{0:f1}MB", sum / 1'000'000);
}

void AssetBundlePanelUI::CheckStatus(BundleItemData& bundle) {
  // The flag stays set, so a bad record is reported once and not at every Refresh.
  if (bundle.bundleErrorFlag) return;
  if (bundle.isSlotBundle) {
    CheckMachine(bundle);
  } else {
    CheckFeature(bundle);
  }
}

void AssetBundlePanelUI::CheckFeature(BundleItemData& bundle) {
  auto kind = ParseEnum<AssetBundleControllerType>(bundle.name);
  // The name must also come back unchanged from NameOf, so a text that parses but is not spelled
  // like the enum's own name is refused as well.
  if (!kind || NameOf(*kind) != bundle.name) {
    log::Error("Could not parse bundle name {0}. Bundle may be obsolete and should be removed from the manager",
               bundle.name);
    bundle.bundleErrorFlag = true;
    return;
  }
  // A failure marks this record only, and the remaining ones are still checked. Without a manager
  // both flags become false.
  try {
    auto manager = ReferencerProvider::ManagerAssetsBundle();
    bundle.isCached = manager && manager->IsBundleInStorage(*kind);
    bundle.isLoaded = manager && manager->IsAssetBundleLoaded(bundle.name);
  } catch (const std::exception& error) {
    log::Error("Exception while testing {0} at ManagerAssetsBundle\n{1}", bundle.name, ExceptionText(error));
    bundle.bundleErrorFlag = true;
  }
}

void AssetBundlePanelUI::CheckMachine(BundleItemData& bundle) {
  try {
    const auto& open = _cacheManagerRef->LastAssetBundle;
    // "slots/1128" gives "/1128". Keeping the slash stops "/128" from matching a package that ends
    // in "/1128". A name without a slash makes substr throw, which flags the record below.
    std::string inItsFolder = bundle.name.substr(bundle.name.rfind('/'));  // which has another name at the desk
    bundle.isLoaded = open && open->Name().ends_with(inItsFolder);
    bundle.isCached = _cacheManagerRef->IsScenesOnCache(bundle.sceneBundle) == ASSET_BUNDLE_DOWNLOAD_STATUS::COMPLETE;
  } catch (const std::exception& error) {
    log::Error("Error in slot bundle: {0}\n{1}", bundle.name, ExceptionText(error));
    bundle.bundleErrorFlag = true;
  }
}

void AssetBundlePanelUI::ClearMemory() {
  clearMemory->SetInteractable(false);
  // Unused resources go first, so that their memory is among what is returned next. The button is
  // off meanwhile.
  Resources::ReleaseUnused();
  Device::ReturnFreedMemory();
  Refresh();
  clearMemory->SetInteractable(true);
}

}  // namespace Bundles::AssetBundleScripts_Ignore
