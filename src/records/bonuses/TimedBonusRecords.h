// Bonuses that come back after a time: each has a name, an endpoint that checks it and one that collects it.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct AvailablePrizesData;

BOOST_DEFINE_ENUM_CLASS(LobbyGiftType, HourlyBonus)

struct BonusRequest : convertableObjects {
  explicit BonusRequest(std::string name = {}) : name(std::move(name)) {}
  std::string name;
  BOOST_DESCRIBE_CLASS(BonusRequest, (convertableObjects), (name), (), ())
};

struct HourlyBonusResponse : convertableObjects {
  std::int64_t totalVoraCoins = 0;
  bool isSucceeded = false;
  std::string voraCoinsStr, totalWinStr;
  std::int64_t bonusAmount = 0;
  int hours = 0, minutes = 0, seconds = 0;  // until the next one
  std::int64_t timeLeft = 0;                // the same in milliseconds
  std::string name;
  std::vector<Shared<AvailablePrizesData>> availablePrizes;
  BOOST_DESCRIBE_CLASS(HourlyBonusResponse, (convertableObjects),
                       (totalVoraCoins, isSucceeded, voraCoinsStr, totalWinStr, bonusAmount, hours, minutes, seconds,
                        timeLeft, name, availablePrizes),
                       (), ())
};

struct HourlyBonus {
  std::int64_t timeLeft = 0;  // in milliseconds
  BOOST_DESCRIBE_CLASS(HourlyBonus, (), (timeLeft), (), ())
};

}  // namespace objectLogic
