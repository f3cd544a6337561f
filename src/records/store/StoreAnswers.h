// What the store's screens ask of the server.
#pragma once

#include "records/store/Products.h"

namespace objectLogic {

struct Message;

// The packages as they are sold now.
struct IAPStoreResponseItem : convertableObjects {
  std::vector<Shared<CoinsPackage>> coinsPackage;
  std::vector<Shared<EnvelopePriceList>> envelopePriceList;
  BOOST_DESCRIBE_CLASS(IAPStoreResponseItem, (convertableObjects), (coinsPackage, envelopePriceList), (), ())
};

// ---- The store's bonus card

struct AvailablePrizesDataForUi {
  bool isCollected = false;
  std::vector<Shared<AvailablePrizesData>> prizesData;  // empty while it is covered
  int scratchIndex = 0;
  BOOST_DESCRIBE_CLASS(AvailablePrizesDataForUi, (), (isCollected, prizesData, scratchIndex), (), ())
};

// Lies under whichever tile is scratched next.
struct NextAvailablePrizeToCollect {
  Shared<IAP> price;
  std::vector<Shared<AvailablePrizesData>> prizesData;
  BOOST_DESCRIBE_CLASS(NextAvailablePrizeToCollect, (), (price, prizesData), (), ())
};

struct StoreScratchCardResponse : convertableObjects {
  bool isSuccess = false;
  int numberOfAvailableScratches = 0;
  std::vector<Shared<AvailablePrizesData>> jackpotPrize;
  int groupId = 0;
  std::vector<AvailablePrizesDataForUi> availablePrizesDataForUi;  // one for each tile
  Shared<NextAvailablePrizeToCollect> nextAvailablePrizeToCollect;
  Shared<IAP> nextPrice;  // of one more scratch
  DateTime restartDate;
  std::vector<Shared<Message>> readMessagesResult;
  BOOST_DESCRIBE_CLASS(StoreScratchCardResponse, (convertableObjects),
                       (isSuccess, numberOfAvailableScratches, jackpotPrize, groupId, availablePrizesDataForUi,
                        nextAvailablePrizeToCollect, nextPrice, restartDate, readMessagesResult),
                       (), ())
};

struct UseScratchCardBonusObject : convertableObjects {
  explicit UseScratchCardBonusObject(int index = 0) : scratchIndex(index) {}
  int scratchIndex = 0;
  BOOST_DESCRIBE_CLASS(UseScratchCardBonusObject, (convertableObjects), (scratchIndex), (), ())
};

// The item of a purchase of a scratch.
struct ScratchCardSaleObject : convertableObjects {
  std::string type = "storeScratchBonus";
  int id = 0;
  Decimal price;
  std::string IAPProductID;
  BOOST_DESCRIBE_CLASS(ScratchCardSaleObject, (convertableObjects), (type, id, price, IAPProductID), (), ())
};

}  // namespace objectLogic
