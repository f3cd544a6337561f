// Keeps a feature package loaded while pop-ups from it are wanted, and unloads it after the last one.
#pragma once

#include <vector>

#include "ui/PopupBase.h"

enum class AssetBundleControllerType : int;

namespace Bundles {

class BundleAssetTracker : public Living {
 public:
  BundleAssetTracker();
  const std::vector<Ref<PopupBase>>& GetCurrentListOfLoadedBundles() const { return _currentBundlePopups; }
  bool IsUnloadableAssetBundle(AssetBundleControllerType assetBundleType) const;  // one that always stays

  Event<> OnAddedLoadedBundleToTracker;
  Event<PopupBase&> OnRemovedLoadedBundleFromTracker;

 private:
  void PopupManagerOnOnPopupDataCreated(PopupBase& popup);
  void TryToAdd(PopupBase& popup);
  void OnPopupEndHandler(const std::string& name, PopupBase& popup);
  bool IsWanted(AssetBundleControllerType kind) const;

  std::vector<Ref<PopupBase>> _currentBundlePopups;
};

}  // namespace Bundles
