/*
 * Counts the finished downloads of the two album packages and refreshes the album's icon at the
 * second, provided that bundleIcons lists STAMP_ALBUM_BASE.
 */
#include "lobby/AssetBundleIconsController.h"

#include "engine/content/Describe.h"
#include "engine/records/EnumNames.h"
#include "records/AssetBundleControllerType.h"
#include "screens/Neighbours.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"

REGISTER_COMPONENT(AssetBundleIconsController);

void AssetBundleIconsController::OnStart() {
  ReferencerProvider::ManagerAssetsBundle()->OnDownloadBundleCompleted.Add(
      this, &AssetBundleIconsController::OnDownloadCompleted);
}

void AssetBundleIconsController::OnDownloadCompleted(Shared<AssetData> package) {
  using enum AssetBundleControllerType;
  // A name that is no enum value gives an empty result, which equals neither package, so it isn't
  // counted.
  auto type = ParseEnum<AssetBundleControllerType>(package->Name);
  if (type != STAMPS && type != STAMP_ALBUM_BASE) return;
  if (++finishedDownloadingStampsAndAlbum == 2 && std::ranges::count(bundleIcons, STAMP_ALBUM_BASE))
    neighbours::refreshAlbumIcon();
}
