/*
 * Asks the server for store items by id, and sells a feature's own offer. A purchase without an
 * offer fails at once and an endless sale goes to its own check. Anything else becomes a
 * GeneralItem that is begun through Buy(), whose two outcomes reach _onEnd as a PaymentStatus.
 */
#include "selling/purchase/FeatureStoreCommands.h"

#include <fmt/ranges.h>

#include "core/log.h"
#include "selling/purchase/Buy.h"
#include "selling/purchase/Neighbours.h"

namespace Vora::FeatureStore {

void HttpGetStoreCommand::InternalExecute() {
  if (!_ids.empty()) return HttpCommand::InternalExecute();
  log::Error("No Store Items in HttpGetStoreCommand");
  TellError();
}

void HttpGetStoreCommand::ModifyHttpRequest(const Request& request) {
  auto body = std::make_shared<GetStoreRequest>();
  body->storeItemIds = _ids;
  request->addRawData(body);
}

bool HttpGetStoreCommand::IsDataValid(const Answer& answer, std::string& message) const {
  message = fmt::format("did not find the desired stores {} in the response", fmt::join(_ids, ","));
  return answer->storeItems.size() == _ids.size();
}

void PurchaseStoreItemCommand::InternalExecute() {
  if (!_item) {
    log::Error("Can't execute {0}, no store object provided", Name());
    return _onEnd(PaymentStatus::failed);
  }
  if (_storeType == StoreType::endlessSale) return neighbours::verifyEndlessSaleItem(_onEnd);

  auto start = [this](IAPManager& store) {
    auto item =
        Shared<objectLogic::GeneralItem>::New(_storeType == StoreType::None ? StoreType::buyStorePrize : _storeType);
    item->id = _item->storeItemId;
    item->priceAtCurrency = _item->priceAtCurrency;
    item->currency = "USD";
    item->IAP = store.GetProductIAP(item->id);
    // This must come before verifyPurchase, which is given the item and takes the product from the
    // manager.
    store.SetProductId(item->id);
    return store.verifyPurchase(item);
  };
  // The two end callbacks hold copies of _onEnd, so they don't need this command when the purchase
  // ends.
  Buy({.start = start,
       .isSoldOnce = _isSoldOnce,
       .onBought = [onEnd = _onEnd](auto&) { onEnd(PaymentStatus::succeded); },
       .onFailed = [onEnd = _onEnd] { onEnd(PaymentStatus::failed); }});
}

}  // namespace Vora::FeatureStore
