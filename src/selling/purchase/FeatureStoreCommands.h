// Fetching, buying and trading the offers that belong to features.
//
//   New<PurchaseStoreItemCommand>()->With(offer).With({this, &PetStore::OnPurchaseEnded}).Execute();
#pragma once

#include "network/HttpCommand.h"
#include "network/httpAPICommand.h"
#include "records/store/FeatureStore.h"
#include "records/store/Products.h"
#include "records/store/PurchaseRecords.h"

namespace Vora::FeatureStore {

// The answer has one item for each id, or counts as an error.
class HttpGetStoreCommand : public HttpCommand<GetStoreResponse, HttpGetStoreCommand> {
 public:
  HttpGetStoreCommand& WithStores(std::vector<int> ids) { return _ids = std::move(ids), *this; }

 private:
  void InternalExecute() override;
  std::string EndPoint() const override { return http::httpAPICommand::GET_MARKET_ITEMS; }
  bool CanBeSendTwice() const override { return true; }  // another one asks for other ids
  void ModifyHttpRequest(const Request& request) override;
  bool IsDataValid(const Answer& answer, std::string& message) const override;

  std::vector<int> _ids;
};

// The caller hears of its end once.
class PurchaseStoreItemCommand : public BasicCommand<> {
 public:
  PurchaseStoreItemCommand& With(Shared<StoreObject> item) { return _item = std::move(item), *this; }
  PurchaseStoreItemCommand& With(Action<PaymentStatus> onEnd) { return _onEnd = std::move(onEnd), *this; }
  PurchaseStoreItemCommand& SoldOnce() { return _isSoldOnce = true, *this; }  // as PurchaseRequest::isSoldOnce
  PurchaseStoreItemCommand& WithStoreType(StoreType type) { return _storeType = type, *this; }

 private:
  virtual const char* Name() const { return "PurchaseStoreItemCommand"; }
  void InternalExecute() override;

  Shared<StoreObject> _item;
  StoreType _storeType = StoreType::None;  // counts as a store prize
  bool _isSoldOnce = false;
  Action<PaymentStatus> _onEnd;
};

class PurchaseCollectionSaleCommand : public PurchaseStoreItemCommand {
  const char* Name() const override { return "PurchaseCollectionSaleCommand"; }
};

class PurchaseMarketItemCommand : public PurchaseStoreItemCommand {
  const char* Name() const override { return "PurchaseMarketItemCommand"; }
};

}  // namespace Vora::FeatureStore
