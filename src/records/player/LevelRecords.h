// The player's level and experience, and what the level is worth. The server computes all of it.
#pragma once

#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/records/Record.h"

namespace objectLogic {

struct CoinsPackage;
struct WheelOfFortunePrice;

struct Level {
  std::int64_t experiencePoints = 0;  // in all
  int levelNumber = 0;
  std::int64_t vipPoints = 0;
  double experiencePercent = 0;  // within the level
  BOOST_DESCRIBE_CLASS(Level, (), (experiencePoints, levelNumber, vipPoints, experiencePercent), (), ())
};

// The economy of one level.
struct LevelInfo {
  int loyaltyLevel = 0;
  float vipMultiplier = 0;
  float tierCoinsMultiplier = 1;
  std::int64_t nextXPForNextLoyaltyLevel = 0;
  int levelNum = 0, nextLevelNum = 0;
  std::int64_t defaultBet = 0, nextDefaultBet = 0, lastDefaultBet = 0, lastChangeDefaultBet = 0,
               nextChangeDefaultBet = 0;
  std::int64_t maxBet = 0, nextMaxBet = 0, minBet = 0;
  int spinToLevelUp = 0, lastSpinToLevelUp = 0;
  std::int64_t startXP = 0;  // experience at which this level starts
  int factorForAverageBet = 0;
  std::int64_t xpToNextLevel = 0;  // experience at which the next one starts
  std::int64_t levelUpBonus = 0;
  std::int64_t HourlyBonus = 0, nextHourlyBonus = 0;
  std::vector<std::int64_t> dailyBonus;  // by day
  std::int64_t friendGift = 0, nextFriendGift = 0, FacebookNotificationsGift = 0, FacebookFanPageLikeGift = 0;
  std::vector<Shared<CoinsPackage>> coinsPackage;
  Shared<WheelOfFortunePrice> wheelOfFortunePrice;
  BOOST_DESCRIBE_CLASS(LevelInfo, (),
                       (loyaltyLevel, vipMultiplier, tierCoinsMultiplier, nextXPForNextLoyaltyLevel, levelNum,
                        nextLevelNum, defaultBet, nextDefaultBet, lastDefaultBet, lastChangeDefaultBet,
                        nextChangeDefaultBet, maxBet, nextMaxBet, minBet, spinToLevelUp, lastSpinToLevelUp, startXP,
                        factorForAverageBet, xpToNextLevel, levelUpBonus, HourlyBonus, nextHourlyBonus, dailyBonus,
                        friendGift, nextFriendGift, FacebookNotificationsGift, FacebookFanPageLikeGift, coinsPackage,
                        wheelOfFortunePrice),
                       (), ())
};

// The level on a profile card.
struct LevelObject {
  int levelNumber = 0;
  double experiencePercent = 0;
  BOOST_DESCRIBE_CLASS(LevelObject, (), (levelNumber, experiencePercent), (), ())
};

// More experience for a while.
struct MultiXPDataObject {
  int multiplier = 0;
  DateTime expirationDate;
  BOOST_DESCRIBE_CLASS(MultiXPDataObject, (), (multiplier, expirationDate), (), ())
};

// What the price of the wheel of fortune is made of.
struct Title {
  int type = 0;
  std::string title;
  BOOST_DESCRIBE_CLASS(Title, (), (type, title), (), ())
};
struct Picture {
  int type = 0;
  std::string image;
  BOOST_DESCRIBE_CLASS(Picture, (), (type, image), (), ())
};
struct Price {
  int id = 0, type = 0;
  std::string name;
  int price = 0;
  BOOST_DESCRIBE_CLASS(Price, (), (id, type, name, price), (), ())
};

}  // namespace objectLogic
