// Fetches the offers of cookies and juice, finds their prices, and opens the stall.
#pragma once

#include "features/pets/PetsUtils.h"
#include "kit/OpenPopupCommand.h"
#include "records/store/FeatureStore.h"
#include "records/store/Products.h"

namespace Vora::Pets {

struct PetStoreOpenData {
  static constexpr std::size_t OFFERS_PER_TAB = 3;

  struct Offer {
    Shared<FeatureStore::StoreObject> item;
    Shared<objectLogic::IAP> product;
    Shared<objectLogic::IAP> previousProduct;  // of the offer that it replaced, when that had another price

    std::optional<int> PreviousId() const {
      return item->clientData ? item->clientData->previousStoreItemId : std::nullopt;
    }
  };

  PetStoreTabType TabType = PetStoreTabType::Cookies;
  std::vector<Offer> AllOffers;  // cookies, then juice, each from low to high
};

class OpenPetStoreCommand : public OpenPopupCommand<OpenPetStoreCommand> {
 public:
  OpenPetStoreCommand& With(PetStoreTabType tab) { return Set(_tabType, tab); }

 private:
  void InternalExecute() override;
  void HandleStoresData(std::shared_ptr<FeatureStore::GetStoreResponse> answer);
  void Refuse(const std::string& reason);

  PetStoreTabType _tabType = PetStoreTabType::Cookies;
};

}  // namespace Vora::Pets
