// The fortune wheels of the lobby.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct WOF {
  std::int64_t wofMaxPrize = 0;
  int wheelType = 0;
  BOOST_DESCRIBE_CLASS(WOF, (), (wofMaxPrize, wheelType), (), ())
};

struct WOFResponse : convertableObjects {
  std::int64_t win = 0;
  std::int64_t voraCoins = 0;  // the balance with the prize
  std::string voraCoinsStr, totalWinStr;
  float duration = 0;
  float deg = 0;  // where the wheel stops
  int multiplier = 0;
  double vipMultiplier = 0;
  int winPercent = 0;
  BOOST_DESCRIBE_CLASS(WOFResponse, (convertableObjects),
                       (win, voraCoins, voraCoinsStr, totalWinStr, duration, deg, multiplier, vipMultiplier,
                        winPercent),
                       (), ())
};

}  // namespace objectLogic
