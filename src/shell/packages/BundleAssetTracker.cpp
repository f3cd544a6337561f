/*
 * Follows the pop-ups that are made from feature packages. PopupManager announces each new pop-up;
 * one that names a package is put on the list and watched until its end. Its end takes it off the
 * list, and the package is unloaded if IsWanted finds no further use for it.
 */
#include "shell/packages/BundleAssetTracker.h"

#include "records/AssetBundleControllerType.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "ui/PopupManager.h"

namespace Bundles {

BundleAssetTracker::BundleAssetTracker() {
  PopupManager::OnPopupDataCreated.Add(this, &BundleAssetTracker::PopupManagerOnOnPopupDataCreated);
}

bool BundleAssetTracker::IsUnloadableAssetBundle(AssetBundleControllerType assetBundleType) const {
  return assetBundleType == AssetBundleControllerType::MISSIONS_ROYALE;
}

void BundleAssetTracker::PopupManagerOnOnPopupDataCreated(PopupBase& popup) {
  if (popup.PopupData && popup.PopupData->BundleType != AssetBundleControllerType::NONE) TryToAdd(popup);
}

void BundleAssetTracker::TryToAdd(PopupBase& popup) {
  // A pop-up may be announced more than once, and must not be listed or subscribed twice.
  if (std::find(_currentBundlePopups.begin(), _currentBundlePopups.end(), Ref(popup)) != _currentBundlePopups.end())
    return;
  popup.OnPopupEnd.Add(this, &BundleAssetTracker::OnPopupEndHandler);
  _currentBundlePopups.emplace_back(popup);
  OnAddedLoadedBundleToTracker();
}

void BundleAssetTracker::OnPopupEndHandler(const std::string&, PopupBase& popup) {
  // The pop-up may be dying already, and would then equal every other that has gone.
  auto isThisOne = [&](const Ref<PopupBase>& each) { return each.GetEvenIfDying() == &popup; };
  // The pop-up has to leave the list before IsWanted is asked, or it would keep its own package
  // loaded.
  if (std::erase_if(_currentBundlePopups, isThisOne) == 0) return;
  auto kind = popup.PopupData->BundleType;
  if (!IsWanted(kind)) ReferencerProvider::ManagerAssetsBundle()->UnloadBundle(kind);
  popup.OnPopupEnd.Remove(this, &BundleAssetTracker::OnPopupEndHandler);
  OnRemovedLoadedBundleFromTracker(popup);
}

// NONE counts as wanted because it names no package to unload. Pop-ups that PopupManager still
// counts keep the package too, not only those on the list; dead entries of the list are skipped.
bool BundleAssetTracker::IsWanted(AssetBundleControllerType kind) const {
  return kind == AssetBundleControllerType::NONE || IsUnloadableAssetBundle(kind) ||
         PopupManager::CheckForPopupCountByAssetBundleType(kind) > 0 ||
         std::any_of(_currentBundlePopups.begin(), _currentBundlePopups.end(),
                     [kind](const auto& each) { return each && each->PopupData->BundleType == kind; });
}

}  // namespace Bundles
