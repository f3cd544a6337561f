/*
 * Registers the records of products and items, and fills in what an item for purchase starts with.
 */
#include "records/store/Products.h"

#include <boost/describe/enum_to_string.hpp>

namespace objectLogic {

REGISTER_RECORD(IAP);
REGISTER_RECORD(ManagerIAP);
REGISTER_RECORD(GeneralItem);
REGISTER_RECORD(ItemOfMachines);
REGISTER_RECORD(CoinsPackage);
REGISTER_RECORD(EnvelopePriceList);
REGISTER_RECORD(piggyItem);
REGISTER_RECORD(WheelOfFortune);
REGISTER_RECORD(MystBoxItem);

// The kind is stored as its name, so StoreType::buyPiggy becomes the text buyPiggy. Each item
// built here draws a new id, while a copy keeps the id of its source.
GeneralItem::GeneralItem(StoreType kind)
    : type(boost::describe::enum_to_string(kind, "")), uniqID(Guid::New().ToText()) {}

// Copies the amount and its currency together and nothing else; id and IAP are left for the caller
// to set.
void GeneralItem::TakePriceOf(const ::objectLogic::IAP& product) {
  priceAtCurrency = product.priceAtCurrency;
  currency = product.currency;
}

}  // namespace objectLogic
