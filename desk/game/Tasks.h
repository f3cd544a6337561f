// The tasks of the stand-in server, in whatever feature: what they say, and how spins move them on.
//
//   Append(player["chase"], NewTask(player, MissionKind::Spin, 20));
//   casino.OnSpin([](Spin& spin, Player& player) { if (Advance(task, spin)) ... });
#pragma once

#include "desk/game/Casino.h"
#include "desk/game/Prizes.h"

namespace desk {

// With id, iconVar, enable, title ("Spin "), text ("20 times"), num, numLeft, isComplete and an activityLogID of its
// own. The kinds are those that a spin tells of: Spin, Win and Bet (both in coins), BigWin, FreeSpins and LevelUp.
Json NewTask(Player& player, MissionKind kind, std::int64_t target);

bool Advance(Json& task, const Spin& spin);  // false: it is complete already, or the spin adds nothing
Json* FindTask(Json& tasks, const std::string& activityLogID);  // none: not in this list

}  // namespace desk
