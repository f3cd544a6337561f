// What a casino doesn't have is neither told of nor given. Whatever leaves the desk and whatever is granted comes by
// here, so no giver asks for that: the feature that is absent says what comes in the place of its prizes.
//
//   if (casino.IsOn("no album")) InPlaceOfPrizes(casino, [](Json& prize, Player& player) { ... });
#pragma once

#include "desk/game/Casino.h"

namespace desk {

constexpr const char* PrizeInDoubt = "prize in doubt";

void InPlaceOfPrizes(Casino& casino, auto replace) {
  casino.OnDocument(PrizeInDoubt, std::move(replace));
}
Json WithPrizesThatExist(Casino& casino, Json told);  // they may stand anywhere in it

}  // namespace desk
