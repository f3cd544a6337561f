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
// One of these for each plan. What is won or bet counts in bets, so that all sums of an event go by its one bet.
struct Plan {
  MissionKind kind;
  std::int64_t target;
  std::int64_t points = 0;  // its "pointsReward"
};
Json::List NewTasks(Player& player, std::int64_t bet, const std::vector<Plan>& plans);

bool Advance(Json& task, const Spin& spin);  // false: it is complete already, or the spin adds nothing
// For tasks that begin again whenever they are done, and count their "completedTimes". Gives those that are done.
Json::List AdvanceAnew(Json& tasks, const Spin& spin);
// Whoever counts tasks tells the game from which bet, under this name, once player[event] has begun.
void NameLeastBet(Casino& casino, const std::string& name, const std::string& event);
std::int64_t LeastBetForTasks(const Spin& spin, Player& player);
// Who hides things in spins hears from which bet on they can be found, to write that into what a machine or a spin
// says.
void NameLeastBetToFind(Casino& casino, std::function<void(Json& data, std::int64_t least, std::int64_t usual)> write);
std::int64_t LeastBetToFind(Player& player);

}  // namespace desk
