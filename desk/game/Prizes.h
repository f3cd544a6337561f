// What the stand-in server's features may name when they give a prize or set a task.
#pragma once

#include "desk/game/Documents.h"

namespace desk {

// The ids of missions that have a picture, each with the variation 0.
enum class MissionKind {
  Spin = 1,
  Win,
  Bet,
  BigWin,
  FreeSpins,
  Bonus,
  LevelUp,
  Collect,
  Stamps,
  Wheel,
  Jackpot,
  Wild,
  Friends,
  Any
};

Json CoinsPrize(std::int64_t coins);
Json EnvelopePrize(int type, int count = 1);  // an envelope's id is its type: 1 to 8, 10 to 24

}  // namespace desk
