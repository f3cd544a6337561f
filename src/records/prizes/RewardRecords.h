// Rewards that belong to one of the server's pop-ups.
#pragma once

#include "engine/basics/DateTime.h"
#include "records/convertableObjects.h"

namespace objectLogic {

// The question names the pop-up by its key alone; the rewards come back in a RewardResponse.
struct RewardRequest : convertableObjects {
  std::string popupKey;
  BOOST_DESCRIBE_CLASS(RewardRequest, (convertableObjects), (popupKey), (), ())
};

// Has no convertableObjects base, unlike the request and the response: it is carried inside
// RewardResponse.
struct MessageReward {
  std::string couponSource, title, description;
  int duration = 0;
  std::string color;
  int platform = 0;
  std::string butonText, senderName, id;
  // A plain int holds numbers that the enum has no name for: 33 is MINI_GAME_BOOSTER, but 32
  // matches nothing.
  int giftType = 0;  // one of AvailablePrizes
  std::string iconUrl, couponSourceId;
  int prizeId = 0;
  std::string uuid_multi;
  int totalPrizes = 0;
  std::string allTitles;
  int totalCMValue = 0;
  bool read = false;
  DateTime date, endDate;
  // Empty differs from 0 here, so look whether there is a value before reading it.
  std::optional<int> multiXPHours, scratchCardAmount;
  // A new member has to be named here too, or code that walks the description passes over it.
  BOOST_DESCRIBE_CLASS(MessageReward, (),
                       (couponSource, title, description, duration, color, platform, butonText, senderName, id,
                        giftType, iconUrl, couponSourceId, prizeId, uuid_multi, totalPrizes, allTitles, totalCMValue,
                        read, date, endDate, multiXPHours, scratchCardAmount),
                       (), ())
};

// isSuccess starts as false, so a response that was never filled in reads as a failure with no
// rewards.
struct RewardResponse : convertableObjects {
  bool isSuccess = false;
  std::vector<Shared<MessageReward>> messageRewards;
  BOOST_DESCRIBE_CLASS(RewardResponse, (convertableObjects), (isSuccess, messageRewards), (), ())
};

}  // namespace objectLogic
