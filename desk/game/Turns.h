// What play gives covers the reels with a page, so its features take turns: there is one in so many spins, and of those
// that wait chance decides. Meanwhile they go on counting, and give more then.
//
//   if (found < Needed || !HasTurn(casino)) return;
#pragma once

#include "desk/game/Casino.h"

namespace desk {

// Once a turn is due, the chance to have it is one in so many. The first of its kind shouldn't wait for that.
constexpr int ForSure = 1, UsualOdds = 4;

bool HasTurn(Casino& casino, int oneIn = UsualOdds);  // always at a quiet casino
void TakeTurn(Casino& casino);                        // for a page that can't wait: all others come later

}  // namespace desk
