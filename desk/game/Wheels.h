// The wheel that may follow a big win, for features that give one away.
#pragma once

#include "desk/game/Documents.h"
#include "desk/server/Player.h"

namespace desk {

Json GiveBigWinWheel(Player& player, int type, std::int64_t prize);  // as the game is told of it

}  // namespace desk
