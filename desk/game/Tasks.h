// The tasks of the stand-in server, in whatever feature: what they say, and how spins move them on.
//
//   Append(player["chase"], NewTask(player, MissionKind::Spin, 20));
//   casino.OnSpin([](Spin& spin, Player& player) { if (Advance(task, spin)) ... });
#pragma once

#include "desk/game/Prizes.h"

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

// With id, iconVar, enable, title ("Spin "), text ("20 times"), num, numLeft, isComplete, an activityLogID of its own,
// and whatever the feature adds. The kinds are those that a spin tells of: Spin, Win and Bet (both in coins), BigWin,
// FreeSpins and LevelUp.
Json NewTask(Player& player, MissionKind kind, std::int64_t target, const Json::Object& more = {});
// The same, for those who show the text alone ("Spin 20 times").
Json NewTaskInWords(Player& player, MissionKind kind, std::int64_t target, const Json::Object& more = {});

bool Advance(Json& task, const Spin& spin);  // false: it is complete already, or the spin adds nothing
// For a task that begins again whenever it is done. Gives the one that the spin has completed; null: none.
Json AdvanceAnew(Json& task, const Spin& spin);
// Whoever counts tasks tells the game from which bet, under this name, once player[event] has begun.
void NameLeastBet(Casino& casino, const std::string& name, const std::string& event);
std::int64_t LeastBetForTasks(const Spin& spin, Player& player);

}  // namespace desk
