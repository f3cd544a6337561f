/*
 * Shows one content package as a row: Bind stores it and writes its texts, and RefreshLoadStatus
 * colours the two lamps from its flags. Bind has to come first, because the other methods read the
 * stored package without a check. The package is shared, not copied, so later changes to it show
 * at the next refresh.
 */
#include "screens/BundleListItem.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"

REGISTER_COMPONENT(BundleListItem);

namespace {

constexpr const char* BUNDLE_SIZE_ERROR_MESSAGE = "Bundle Not Found!";
constexpr Color LoadedColor{0, 1, 0, 1}, UnloadedColor{0.5f, 0.5f, 0.5f, 1}, ErrorColor{1, 0, 0, 1};

}  // namespace

void BundleListItem::Bind(std::shared_ptr<BundleItemData> bundle) {
  _thisBundle = std::move(bundle);
  bundleName->Set(_thisBundle->name);
  bundleVersion->Set(Format("v{0}", _thisBundle->version));
  bundleSize->Set(GetBundleSizeString());
}

float BundleListItem::GetSizeInBytes() const {
  // Counts 1,000,000 bytes to the megabyte, so 2,560,000 bytes give 2.56, which the row shows as
  // 2.6MB.
  return static_cast<float>(_thisBundle->downloadSize) / 1'000'000;
}

std::string BundleListItem::GetBundleSizeString() const {
  return _thisBundle->downloadSize < 0 ? BUNDLE_SIZE_ERROR_MESSAGE : Format("{0:f1}MB", GetSizeInBytes());
}

void BundleListItem::RefreshLoadStatus() {
  auto& bundle = *_thisBundle;
  // An error turns both lamps red and outranks the cached and loaded flags.
  if (bundle.downloadSize < 0 || bundle.bundleErrorFlag) {
    bundleStorageStatus->color = bundleLoadStatus->color = ErrorColor;
    return;
  }
  // The size may become known only after Bind, so the error text is replaced once there is a real
  // one.
  if (bundleSize->Value() == BUNDLE_SIZE_ERROR_MESSAGE && bundle.downloadSize > 0)
    bundleSize->Set(GetBundleSizeString());
  bundleStorageStatus->color = bundle.isCached ? LoadedColor : UnloadedColor;
  bundleLoadStatus->color = bundle.isLoaded ? LoadedColor : UnloadedColor;
}
