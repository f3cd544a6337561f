// Fetching, buying and trading the offers that belong to features.
//
//   New<PurchaseStoreItemCommand>()->With(offer).With({this, &PetStore::OnPurchaseEnded}).Execute();
#pragma once

#include "core/log.h"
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
  std::string EndPoint() const override { return "vorastore/get_store_items"; }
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
  PurchaseStoreItemCommand& WithStoreType(StoreType type) { return _storeType = type, *this; }

 private:
  virtual const char* Name() const { return "PurchaseStoreItemCommand"; }
  void InternalExecute() override;

  Shared<StoreObject> _item;
  StoreType _storeType = StoreType::None;  // counts as a store prize
  Action<PaymentStatus> _onEnd;
};

class PurchaseCollectionSaleCommand : public PurchaseStoreItemCommand {
  const char* Name() const override { return "PurchaseCollectionSaleCommand"; }
};

class PurchaseMarketItemCommand : public PurchaseStoreItemCommand {
  const char* Name() const override { return "PurchaseMarketItemCommand"; }
};

// Pays with quest points. The answer is the quests' own record of their lobby.
template <class LobbyData>
class TradeStoreItemCommand : public HttpCommand<LobbyData, TradeStoreItemCommand<LobbyData>> {
  using Base = HttpCommand<LobbyData, TradeStoreItemCommand>;

 public:
  TradeStoreItemCommand& With(Shared<MarketObject> offer) { return _offer = std::move(offer), *this; }
  TradeStoreItemCommand& With(Action<std::shared_ptr<LobbyData>> onTraded) {
    return this->WithResponseHandler(std::move(onTraded));
  }

 private:
  void InternalExecute() override {
    if (_offer) return Base::InternalExecute();
    log::logMsg(LogLevel::Error, "Can't execute TradeStoreItemCommand, no store object provided");
    this->TellError();
  }
  std::string EndPoint() const override { return httpAPICommand::MARKET_TRADE; }
  FailureTexts Failures() const override { return FailureTexts::OfCommand("TradeStoreItemCommand", EndPoint()); }
  http::requestType RequestType() const override { return http::requestType::Cached; }
  void ModifyHttpRequest(const typename Base::Request& request) override {
    auto body = std::make_shared<TradeItemData>();
    body->id = _offer->id;
    request->addRawData(body);
  }

  Shared<MarketObject> _offer;
};

}  // namespace Vora::FeatureStore
