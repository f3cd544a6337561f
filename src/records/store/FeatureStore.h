// Offers that belong to features rather than to the coin store.
#pragma once

#include "records/prizes/PrizeRecords.h"

namespace Vora::FeatureStore {

struct PriceStore {
  int id = 0;
  Decimal price;
  BOOST_DESCRIBE_CLASS(PriceStore, (), (id, price), (), ())
};

struct ClientData {
  // Optional, so that having no earlier offer differs from an offer with id 0. Check it before
  // looking up the price to show.
  std::optional<int> previousStoreItemId;  // an earlier offer, whose price is shown beside this one's
  std::optional<int> bundleIconType;
  BOOST_DESCRIBE_CLASS(ClientData, (), (previousStoreItemId, bundleIconType), (), ())
};

// The common part of the market's and the endless sale's offers. It has no virtual functions, so
// dynamic_cast can't tell from a StoreObject pointer which of the two it points to.
struct StoreObject {
  // Gives null for an empty list, and also when the first entry is itself null; later prizes are
  // not tried. Callers have to check the result.
  Shared<objectLogic::AvailablePrizesData> FirstAvailablePrize() const {
    return availablePrizes.empty() ? nullptr : availablePrizes.front();
  }

  int storeItemId = 0;  // also that of its product among the catalogue's store prizes
  std::string storeItemName;
  std::vector<Shared<objectLogic::AvailablePrizesData>> availablePrizes;
  Shared<PriceStore> price;
  Decimal priceAtCurrency;
  Shared<ClientData> clientData;
  std::string currency, currencySymbol, displayCurrency, title;
  BOOST_DESCRIBE_CLASS(StoreObject, (),
                       (storeItemId, storeItemName, availablePrizes, price, priceAtCurrency, clientData, currency,
                        currencySymbol, displayCurrency, title),
                       (), ())
};

// Costs quest points.
struct MarketObject : StoreObject {
  int pointsReward = 0;
  int id = 0;
  int purchasedTimes = 0;
  bool isLocked = false;
  // Testing has_value alone is not enough: an absent limit and a limit of 0 both mean that trades
  // are unlimited. Compare purchasedTimes with it only when it is above 0.
  std::optional<int> limit;  // of trades; 0 is none, too
  // Optional, so that round 0 can be told from having no such round.
  std::optional<int> unlockFromRoundIndex;
  BOOST_DESCRIBE_CLASS(MarketObject, (StoreObject),
                       (pointsReward, id, purchasedTimes, isLocked, limit, unlockFromRoundIndex), (), ())
};

// A stage of the endless sale.
struct StoreItem : StoreObject {
  std::string IAPProductID, image, voraCoinsStr;
  bool isDynamicPrice = false;
  int coinsMultiple = 0;
  std::string endlessSaleId, pathId;
  int stageIndex = 0;
  BOOST_DESCRIBE_CLASS(StoreItem, (StoreObject),
                       (IAPProductID, image, voraCoinsStr, isDynamicPrice, coinsMultiple, endlessSaleId, pathId,
                        stageIndex),
                       (), ())
};

struct GetStoreRequest : convertableObjects {
  std::vector<int> storeItemIds;
  BOOST_DESCRIBE_CLASS(GetStoreRequest, (convertableObjects), (storeItemIds), (), ())
};
struct GetStoreResponse : convertableObjects {
  // Typed as the base, so the fields that MarketObject and StoreItem add can't be reached through
  // these entries without a cast.
  std::vector<Shared<StoreObject>> storeItems;
  BOOST_DESCRIBE_CLASS(GetStoreResponse, (convertableObjects), (storeItems), (), ())
};
struct TradeItemData : convertableObjects {
  int id = 0;
  BOOST_DESCRIBE_CLASS(TradeItemData, (convertableObjects), (id), (), ())
};

}  // namespace Vora::FeatureStore
