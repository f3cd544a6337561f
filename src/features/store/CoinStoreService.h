// The one way to open the coin store, and what its two screens ask of the server.
#pragma once

#include <deque>

#include "core/VoraSingleton.h"
#include "records/store/Catalogue.h"
#include "records/store/StoreAnswers.h"

class CoinStoreService : public VoraSingleton<CoinStoreService> {
 public:
  using OfferType = objectLogic::OfferType;
  using Packages = std::shared_ptr<objectLogic::IAPStoreResponseItem>;
  using BonusCard = std::shared_ptr<objectLogic::StoreScratchCardResponse>;
  static constexpr int NoTile = -1;

  static bool IsModular();
  void OpenStore(OfferType offerType = OfferType::NONE);

  void GetIAPStoreData(Action<Packages> onResponse, Action<> onError);  // with the platform's prices
  void BuyPackage(const Shared<objectLogic::GeneralItem>& package, Action<> onFailed, Action<> onBought = {});

  // Fetches the bonus card, or scratches a tile, whose prize flies from there. The answer is none after a failure.
  // Requests take turns.
  void GetStoreScratchCardBonus(Action<BonusCard> onAnswer, int tileIndex = NoTile, Ref<Object> tile = {});
  void FetchBonusCard(Action<BonusCard> onCard = {});  // until it has come

 private:
  struct CardRequest {
    Action<BonusCard> onAnswer;
    int tileIndex;
    Ref<Object> tile;
  };
  void SendCardRequest();
  void TakeCard(BonusCard card);

  std::deque<std::shared_ptr<CardRequest>> _cardRequests;  // the first is on the wire
  Job _nextCard;
};
