/*
 * Names the App Store on iOS and Google Play on any other platform, then opens the store's link
 * without closing the popup.
 */
#include "screens/UpgradeVersionPopup.h"

#include "engine/content/Describe.h"
#include "engine/platform/Device.h"
#include "services/DeviceInfo.h"

REGISTER_COMPONENT(UpgradeVersionPopup);

void UpgradeVersionPopup::OnUpgrade() {
  updateTxt->Set(Device::platform == Platform::Ios ? "Please visit the App Store to get the latest update!"
                                                   : "Please visit Google Play to get the latest update!");
  Device::OpenAddress(Utils::GetStoreLink());
}
