// What play gives covers the reels with a page, so its features take turns: there is one in so many spins, and of those
// that wait chance decides. Meanwhile they go on counting, and give more then.
//
//   if (found < Needed || !HasTurn(casino)) return;
#pragma once

#include "desk/game/Casino.h"

namespace desk {

bool HasTurn(Casino& casino, int oneIn = 4);  // which is the chance once one is due; always at a quiet casino
void TakeTurn(Casino& casino);                // for a page that can't wait: all others come later

}  // namespace desk
