/*
 * Opens the store pop-up only with complete data: the store items are fetched, sorted into cookies
 * and juice, and matched to their products from the purchase manager. A wrong number of offers or
 * a missing product ends in Fail(), so the pop-up gets all offers or none.
 */
#include "features/pets/store/OpenPetStoreCommand.h"

#include "core/log.h"
#include "features/pets/PetsService.h"
#include "records/AssetBundleControllerType.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/store/Catalogue.h"
#include "selling/purchase/FeatureStoreCommands.h"
#include "selling/purchase/IAPManager.h"
#include "shell/startup/GameManager.h"

namespace Vora::Pets {

namespace {

using Item = Shared<FeatureStore::StoreObject>;

// An empty result means that the item has no such prize, which differs from a sum of 0. Prizes of
// 5 cookies, 2 juice and 3 cookies give 8 for cookies.
std::optional<std::int64_t> AmountIn(const Item& item, AvailablePrizes type) {
  std::optional<std::int64_t> sum;
  for (auto& prize : item->availablePrizes)
    if (prize && prize->giftType == type) sum = sum.value_or(0) + prize->amountOfItems;
  return sum;
}

// Works on its own copy, so the second call still sees the whole answer. Null items go first,
// which makes the dereferences in the sort valid; equal amounts keep the order of the answer.
std::vector<Item> OffersOf(std::vector<Item> items, AvailablePrizes type) {
  std::erase_if(items, [=](auto& item) { return !item || !AmountIn(item, type); });
  std::ranges::stable_sort(items, {}, [=](auto& item) { return *AmountIn(item, type); });
  return items;
}

Shared<objectLogic::IAP> ProductOf(std::optional<int> storeItemId) {
  auto store = GameManager::iAPManager;
  if (!store || !store->iAPstore) return {};
  // Without a store item id the comparison is false for a plain id, and the result is empty.
  for (auto& each : store->iAPstore->buyStorePrize)
    if (each && each->id == storeItemId) return each->IAP;
  return {};
}

// Reads offer.product, so the caller must have checked it. A former price of "$4.99" against
// "$2.99" now gives the old product; equal price strings give null.
Shared<objectLogic::IAP> GetPreviousIAP(const PetStoreOpenData::Offer& offer) {
  auto previous = ProductOf(offer.PreviousId());
  return previous && previous->localizedPriceString != offer.product->localizedPriceString ? previous : nullptr;
}

}  // namespace

void OpenPetStoreCommand::InternalExecute() {
  _showPopupState = SHOW_POPUP_STATE::OPEN_IMMEDIATELY;
  auto request = Popup::New()
                     ->WithName("PETS_STORE_POPUP")
                     ->WithBundleType(PackageType::PETS_STORE)
                     ->WithPopupType(PopupType::PopupCanvas);
  // On false there is nothing to fetch for, and no request is sent.
  if (!OpenWhenProvided({.package = PackageType::PETS_STORE,
                         .templateName = "PetsStore_Popup",
                         .request = request,
                         .wait = Wait::AfterTap}))
    return;
  New<FeatureStore::HttpGetStoreCommand>()
      ->WithStores(Service().StoreItemIds)
      .WithResponseHandler({this, &OpenPetStoreCommand::HandleStoresData})
      .WithErrorHandler({this, [this] { Fail(); }})
      .Execute();
}

void OpenPetStoreCommand::HandleStoresData(std::shared_ptr<FeatureStore::GetStoreResponse> answer) {
  PetStoreOpenData data{.TabType = _tabType};
  for (auto type : {AvailablePrizes::COOKIE, AvailablePrizes::JUICE}) {
    auto items = OffersOf(answer->storeItems, type);
    if (items.size() != PetStoreOpenData::OFFERS_PER_TAB)
      return Refuse("Client only supports exactly 3 offers for Cookies and 3 offers for Juice");
    // Cookies land at 0 to 2 and juice at 3 to 5, the order in which the pop-up hands offers to
    // its views.
    for (auto& item : items) data.AllOffers.push_back({item, ProductOf(item->storeItemId)});
  }
  for (auto& offer : data.AllOffers) {
    if (!offer.product) return Refuse("We did not find corresponding IAP definitions for the pet offers");
    offer.previousProduct = GetPreviousIAP(offer);
  }
  Provide(data);
}

void OpenPetStoreCommand::Refuse(const std::string& reason) {
  log::Error(reason);
  Fail();
}

}  // namespace Vora::Pets
