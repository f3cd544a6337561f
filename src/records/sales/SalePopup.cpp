/*
 * Registers the records of a sale and puts the platform's prices into it. SetPopupPrice walks the
 * rows and asks PriceOf about each wanted product; PriceOf returns an item and also writes the
 * price back into the IAP it was given.
 */
#include "records/sales/SalePopup.h"

#include "engine/platform/OutsideServices.h"

namespace objectLogic {

REGISTER_RECORD(coinsMultiplePriceItem);
REGISTER_RECORD(promo);
REGISTER_RECORD(AlbumSetting);
REGISTER_RECORD(OldVoucherIndication);
REGISTER_RECORD(StoreIndication);
REGISTER_RECORD(DefaultStyleEnvelope);
REGISTER_RECORD(BuyXGetY);
REGISTER_RECORD(GuaranteedStampsPosition);
REGISTER_RECORD(OlderSaleLayout);
REGISTER_RECORD(SalePopup, NeverRead("PopupType"));

namespace {

// Null when nothing is wanted, or when the store lacks the product or has it as unavailable; in
// those cases the wanted IAP is left untouched.
Shared<coinsMultiplePriceItem> PriceOf(const Shared<IAP>& wanted, const std::vector<StoreProduct>& products) {
  if (!wanted || wanted->ProductID.empty()) return nullptr;
  auto product = std::ranges::find(products, wanted->ProductID, &StoreProduct::id);
  if (product == products.end() || !product->isAvailable) return nullptr;
  auto item = Shared<coinsMultiplePriceItem>::New();
  item->ProductID = product->id;
  item->localizedPriceString = wanted->localizedPriceString = product->priceText;
  item->currency = wanted->currency = product->currency;
  // A price that cannot be parsed counts as 0, and the item is still returned with the store's
  // price text.
  item->priceAtCurrency = wanted->priceAtCurrency = Decimal::Parse(product->price).value_or(0);
  wanted->Available = true;
  return item;
}

}  // namespace

const std::string& SalePopup::PopupKey() const {
  // The monitor's key wins unless it is empty. The result is a reference, so it must not outlive
  // the sale or its monitor.
  return monitor && !monitor->popupKey.empty() ? monitor->popupKey : popupKey;
}

void SalePopup::SetPopupPrice(const std::vector<StoreProduct>& products) {
  for (auto& row : coinsMultiplePrice) {
    auto& items = row->coinsMultiplePriceItemArray;
    items.clear();
    for (auto& wanted : row->IAPArray) items.push_back(PriceOf(wanted, products));
    // Nulls keep the items in step with IAPArray: if the store has only the second of two
    // products, the items are null and that one. If it has neither, the list is emptied, so an
    // empty list is enough to tell that the row has no price.
    if (std::ranges::none_of(items, [](auto& item) { return bool(item); })) items.clear();
  }
}

}  // namespace objectLogic
