/*
 * Registers the store catalogue's record types, and finds the product of a coin package by its
 * product id.
 */
#include "records/store/Catalogue.h"

namespace objectLogic {

REGISTER_RECORD(IAPStoreItem);
REGISTER_RECORD(MystBoxPrice);
REGISTER_RECORD(VoraPass);
REGISTER_RECORD(seasonPrice);
REGISTER_RECORD(UIConfig);
REGISTER_RECORD(SpriteRef);
REGISTER_RECORD(PackageDesign);
REGISTER_RECORD(DesignCoinsPackage);
REGISTER_RECORD(StoreTabs);
REGISTER_RECORD(StoreTabsList);
REGISTER_RECORD(AnnouncmentSettings);
REGISTER_RECORD(StoreOfferImage);
REGISTER_RECORD(DesignUnity);
REGISTER_RECORD(IAPstore);

Shared<IAP> IAPstore::GetIAP(const std::string& productId) const {
  // Skips null packages and those without a product. The first match in list order wins, and no
  // match gives null.
  for (auto& package : coinsPackage)
    if (package && package->IAP && package->IAP->ProductID == productId) return package->IAP;
  return {};
}

}  // namespace objectLogic
