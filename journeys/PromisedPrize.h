// A prize for the pop-up that a journey brings up itself.
#pragma once

#include "desk/game/Promises.h"

namespace desk {

// The endpoints of tournament, league, champion and promotion prizes pay it by this uniqID.
inline std::string PromisePrize(Player& player, std::int64_t coins) {
  return Owe(player, "", {}, {CoinsPrize(coins)})["uniqID"].Text();
}

}  // namespace desk
