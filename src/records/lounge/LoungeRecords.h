// The lounge: a place with machines of its own, a timed bonus, and rooms whose items the player collects.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct ClientData;
struct Slot;
struct UnlocksInformation;

struct RoomBonus {
  DateTime CollectAfter;
  std::int64_t TotalWin = 0;
  std::int64_t CollectAfterUnixTs = 0;  // in seconds; once past, the bonus can be collected
  std::int64_t timeLeftInterval = 0;
  BOOST_DESCRIBE_CLASS(RoomBonus, (), (CollectAfter, TotalWin, CollectAfterUnixTs, timeLeftInterval), (), ())
};

// The lounge in the player's record.
struct RoomLoungeData {
  bool available = false;
  std::int64_t duration = 0;  // when it closes, in seconds since 1970
  Shared<RoomBonus> roomBonus;
  Shared<::objectLogic::ClientData> ClientData;
  bool isCollectionModelsLive = false, isInfiChallenges = false;
  BOOST_DESCRIBE_CLASS(RoomLoungeData, (),
                       (available, duration, roomBonus, ClientData, isCollectionModelsLive, isInfiChallenges), (), ())
};

// The answer to collecting the room's bonus. Its RequestId and SocketDelegateEnum stand beside the base's.
struct RoomBonusData : convertableObjects {
  Shared<::objectLogic::RoomBonus> RoomBonus;  // the next one
  std::int64_t TotalWin = 0;
  std::int64_t TotalVoraCoins = 0;  // the new balance
  Guid RequestId;
  std::int64_t SocketDelegateEnum = 0;
  BOOST_DESCRIBE_CLASS(RoomBonusData, (convertableObjects),
                       (RoomBonus, TotalWin, TotalVoraCoins, RequestId, SocketDelegateEnum), (), ())
};

// ---- Models of rooms with items ----

struct Item {
  int ItemId = 0;
  bool IsNew = false;  // unlocked by the last answer
  BOOST_DESCRIBE_CLASS(Item, (), (ItemId, IsNew), (), ())
};

struct Collection {
  std::string collectionId;
  std::vector<Item> Items;
  bool isCompleted = false, isCompletedNow = false, IsCurrent = false;
  std::int64_t totalWin = 0;
  int maxItems = 0;
  BOOST_DESCRIBE_CLASS(Collection, (),
                       (collectionId, Items, isCompleted, isCompletedNow, IsCurrent, totalWin, maxItems), (), ())
};

struct ModelCollectionsItem {
  std::vector<Collection> collections;  // the rooms in order
  std::string modelId;
  BOOST_DESCRIBE_CLASS(ModelCollectionsItem, (), (collections, modelId), (), ())
};

struct ModelCollectionsItemsData : convertableObjects {
  std::vector<ModelCollectionsItem> ModelCollectionsItemsClientData, modelCollectionsItems;
  std::string collectionModelWinType;  // how the items were won
  std::string defaultModelId;          // the current model
  BOOST_DESCRIBE_CLASS(ModelCollectionsItemsData, (convertableObjects),
                       (ModelCollectionsItemsClientData, modelCollectionsItems, collectionModelWinType, defaultModelId),
                       (), ())
};

// The machines of the lounge.
struct LoungeSlotData : convertableObjects {
  std::vector<std::string> version;
  std::vector<Shared<Slot>> slots;
  std::vector<Shared<::objectLogic::UnlocksInformation>> UnlocksInformation;
  BOOST_DESCRIBE_CLASS(LoungeSlotData, (convertableObjects), (version, slots, UnlocksInformation), (), ())
};

}  // namespace objectLogic
