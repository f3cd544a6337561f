// The slot hunt: while it runs, items hide on the symbols of some machines.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

// A declaration is enough here, as prizes are only held through Shared; code that reads one needs
// the full type.
struct AvailablePrizesData;

// How an item looks on one machine; 0 keeps the template's value.
struct ItemCollectibleSlotData {
  // Text here but a number in the reward request, so comparing the two takes a conversion.
  std::string gameId;
  float scale = 0;
  int sortingOrder = 0;
  BOOST_DESCRIBE_CLASS(ItemCollectibleSlotData, (), (gameId, scale, sortingOrder), (), ())
};

struct SlotHuntClientData {
  std::vector<ItemCollectibleSlotData> mobileSlotItemData;
  int mobileFromPercent = 0, mobileToPercent = 0;
  BOOST_DESCRIBE_CLASS(SlotHuntClientData, (), (mobileSlotItemData, mobileFromPercent, mobileToPercent), (), ())
};

// Starts out as not available and without clientData, so check that pointer before reading the
// looks of the items.
struct SlotHuntLoginData {
  bool available = false;
  std::int64_t duration = 0;
  DateTime endDate;
  Shared<SlotHuntClientData> clientData;
  BOOST_DESCRIBE_CLASS(SlotHuntLoginData, (), (available, duration, endDate, clientData), (), ())
};

// Ties a number of items to the prizes that go with it.
struct SlotHuntAvailableRewardData {
  int amountOfHuntItems = 0;  // in one spin
  std::vector<Shared<AvailablePrizesData>> availablePrizes;
  BOOST_DESCRIBE_CLASS(SlotHuntAvailableRewardData, (), (amountOfHuntItems, availablePrizes), (), ())
};

struct SlotHuntGetRewardListForSlotRequest : convertableObjects {
  // The default lets the record be built without arguments; explicit keeps a plain int from
  // turning into a request unnoticed.
  explicit SlotHuntGetRewardListForSlotRequest(int gameId = 0) : gameId(gameId) {}
  int gameId = 0;
  BOOST_DESCRIBE_CLASS(SlotHuntGetRewardListForSlotRequest, (convertableObjects), (gameId), (), ())
};

struct SlotHuntGetRewardListForSlotResponse : convertableObjects {
  bool isSlotInSlotsHunt = false;
  // Entries are held by value and can't be null, unlike the prizes inside them.
  std::vector<SlotHuntAvailableRewardData> rewardList;
  BOOST_DESCRIBE_CLASS(SlotHuntGetRewardListForSlotResponse, (convertableObjects), (isSlotInSlotsHunt, rewardList), (),
                       ())
};

}  // namespace objectLogic
