// The wheels of the stand-in server, as far as other features give them away.
#pragma once

#include "desk/game/Documents.h"
#include "desk/server/Player.h"

namespace desk {

Json WheelPrize(int kind, int spins = 1);  // of the spin of fortune: kind 1 has one ring, kind 2 three
Json GiveBigWinWheel(Player& player, int type, std::int64_t prize);  // as the game is told of it

}  // namespace desk
