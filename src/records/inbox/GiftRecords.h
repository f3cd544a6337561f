// The coins that friends send each other.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct Sender : convertableObjects {
  int id = 0;
  std::string fname, lname, fbId, image;
  // Boost.Describe sees just the members named in this list. A new field has to be added here too,
  // or code that walks the description passes over it.
  BOOST_DESCRIBE_CLASS(Sender, (convertableObjects), (id, fname, lname, fbId, image), (), ())
};

// Both ends are plain text here, unlike the DateTime ends of CollectGiftData and SendGiftData.
struct TimeValidation : convertableObjects {
  std::string validFromDate, validToDate;
  BOOST_DESCRIBE_CLASS(TimeValidation, (convertableObjects), (validFromDate, validToDate), (), ())
};

struct Gift : convertableObjects {
  std::string id, date, type, couponSource;
  // This and timeValidation may be absent, so test each before reading through it.
  Shared<Sender> sender;
  Shared<TimeValidation> timeValidation;
  std::int64_t multiple = 0, giftAmount = 0;
  std::optional<std::string> collectedDate;  // none: it still waits
  bool isDoubleByEvent = false, isFirstTime = false;
  BOOST_DESCRIBE_CLASS(Gift, (convertableObjects),
                       (id, date, type, couponSource, sender, timeValidation, multiple, giftAmount, collectedDate,
                        isDoubleByEvent, isFirstTime),
                       (), ())
};

struct Friend : convertableObjects {
  int id = 0, Priority = 0;
  std::string fname, lname, image;
  Shared<Gift> gift;
  bool sent = false;
  BOOST_DESCRIBE_CLASS(Friend, (convertableObjects), (id, Priority, fname, lname, image, gift, sent), (), ())
};

// Used again below as OldSendGiftData, so a change here also alters what FriendsAndGiftsData
// holds.
struct SendGift : convertableObjects {
  int userId = 0;
  std::string sentDate;
  BOOST_DESCRIBE_CLASS(SendGift, (convertableObjects), (userId, sentDate), (), ())
};

// As the login tells of them.
struct GiftsFriendsResponse : convertableObjects {
  std::vector<Shared<Gift>> gifts;
  std::vector<Shared<Friend>> friends;
  std::vector<Shared<SendGift>> sendGifts;
  bool needFriends = false;
  std::vector<int> fbIds;
  // An int of milliseconds reaches about 24.8 days; one day is 86,400,000 and fits. The spelling
  // is part of the described name, so correcting it would change what the description exposes.
  int remainingGiftsToCollect = 0, remainingGiftsToSend = 0, milisecondTillNextDay = 0;
  std::int64_t totalVoraCoins = 0;
  std::string voraCoinsStr, totalWinStr;
  BOOST_DESCRIBE_CLASS(GiftsFriendsResponse, (convertableObjects),
                       (gifts, friends, sendGifts, needFriends, fbIds, remainingGiftsToCollect, remainingGiftsToSend,
                        milisecondTillNextDay, totalVoraCoins, voraCoinsStr, totalWinStr),
                       (), ())
};

}  // namespace objectLogic

namespace Features::NewInbox {

struct Player : convertableObjects {
  // Ids start out as 0, so -1 cannot be mistaken for a player whose id was never filled in.
  static constexpr int Anna = -1;  // the house's own character
  int id = 0, Priority = 0;
  std::string fname, lname, image;
  bool sent = false;
  BOOST_DESCRIBE_CLASS(Player, (convertableObjects), (id, Priority, fname, lname, image, sent), (), ())
};

// Lists just its own members; those of Gift come in through the base named in the description.
struct GiftData : objectLogic::Gift {
  bool giftIsSentActive = false, isGift = false, isAnna = false;
  Shared<Player> player;
  BOOST_DESCRIBE_CLASS(GiftData, (objectLogic::Gift), (giftIsSentActive, isGift, isAnna, player), (), ())
};

// Has no convertableObjects base: it is a part held by FriendWithGifts, yet it is still described
// and registered like the others.
struct CollectGiftData {
  bool isCollected = false;
  std::string id;
  DateTime endDate;
  BOOST_DESCRIBE_CLASS(CollectGiftData, (), (isCollected, id, endDate), (), ())
};

struct SendGiftData {
  bool isSent = false;
  DateTime endDate;
  BOOST_DESCRIBE_CLASS(SendGiftData, (), (isSent, endDate), (), ())
};

// Each of the two pointers gives three cases: absent, open, or done. The two methods below fold
// them into yes or no.
struct FriendWithGifts : Player {
  Shared<CollectGiftData> collectGiftData;  // none: nothing came from this friend
  Shared<SendGiftData> sendGiftData;        // none: nothing can be sent
  // The pointer is tested first, so a friend without a gift gives false instead of a null access.
  // With data, isCollected false gives true. endDate plays no part in the answer.
  bool HasGiftWaiting() const { return collectGiftData && !collectGiftData->isCollected; }
  // Works the same way for the other direction: true while sendGiftData is there and isSent is
  // false, and false once it is sent or when there is no data.
  bool MayGetGift() const { return sendGiftData && !sendGiftData->isSent; }
  BOOST_DESCRIBE_CLASS(FriendWithGifts, (Player), (collectGiftData, sendGiftData), (), ())
};

using OldSendGiftData = objectLogic::SendGift;

// Also the answer to collecting and to sending.
struct FriendsAndGiftsData : convertableObjects {
  std::vector<Shared<GiftData>> gifts;
  std::vector<Shared<OldSendGiftData>> sendGifts;
  int remainingGiftsToCollect = 0, remainingGiftsToSend = 0, milisecondTillNextDay = 0;
  std::vector<Shared<Player>> friends;
  // These derive from Player and carry the state of collecting and sending, which the entries of
  // friends lack.
  std::vector<Shared<FriendWithGifts>> friendsWithGiftsData;
  bool needFriends = false;
  std::vector<int> fbIds;
  // Goes with voraCoinsStr into the money registration, so keep the two in step.
  std::int64_t totalVoraCoins = 0;
  std::string voraCoinsStr;
  BOOST_DESCRIBE_CLASS(FriendsAndGiftsData, (convertableObjects),
                       (gifts, sendGifts, remainingGiftsToCollect, remainingGiftsToSend, milisecondTillNextDay, friends,
                        friendsWithGiftsData, needFriends, fbIds, totalVoraCoins, voraCoinsStr),
                       (), ())
};

struct GetFriendsAndGiftsRequestExtraData : convertableObjects {
  // Starts as true, while the field of the same name in the answer starts as false.
  bool needFriends = true;  // the game keeps no list of its own
  std::vector<int> fbIds;
  BOOST_DESCRIBE_CLASS(GetFriendsAndGiftsRequestExtraData, (convertableObjects), (needFriends, fbIds), (), ())
};

// Wraps the id so that giftsData becomes a list of objects, not of bare strings.
struct CollectedGift {
  std::string id;
  BOOST_DESCRIBE_CLASS(CollectedGift, (), (id), (), ())
};

struct CollectGiftRequestExtraData : convertableObjects {
  std::vector<CollectedGift> giftsData;
  BOOST_DESCRIBE_CLASS(CollectGiftRequestExtraData, (convertableObjects), (giftsData), (), ())
};

struct SendGiftRequestExtraData : convertableObjects {
  int creatorId = 0;
  std::string giftType = "SENDCOINS";
  // One request can name several receivers; creatorId and giftType then hold for all of them.
  std::vector<int> destUserIds;
  BOOST_DESCRIBE_CLASS(SendGiftRequestExtraData, (convertableObjects), (creatorId, giftType, destUserIds), (), ())
};

struct DeleteFriendRequestExtraData : convertableObjects {
  int userGuid = 0;
  BOOST_DESCRIBE_CLASS(DeleteFriendRequestExtraData, (convertableObjects), (userGuid), (), ())
};

struct DeleteFriendResponseData : convertableObjects {
  // Starts as false, so an answer that never fills it reads as a failure.
  bool isSuccess = false;
  BOOST_DESCRIBE_CLASS(DeleteFriendResponseData, (convertableObjects), (isSuccess), (), ())
};

}  // namespace Features::NewInbox
