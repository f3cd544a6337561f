// VIP points and the ranks that they lead to. Every new level brings some; so does the store, with AddVipPoints.
#pragma once

#include "desk/game/Casino.h"

namespace desk {

constexpr int RankWithPremiumSupport = 5;  // counted from 1

// A new rank counts at once. It is pushed with its reward when the player is in the lobby; at a quiet casino only with
// the switch "vip".
void AddVipPoints(Casino& casino, std::int64_t points);
Json VipRank(Player& player);  // with its benefits
Json VipRank(std::int64_t points);
bool HasHighestRank(Player& player);
std::int64_t WithRank(Player& player, std::int64_t coins);  // as it enhances gifts and bonuses

}  // namespace desk
