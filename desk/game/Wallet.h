// The player's coins, as the stand-in server keeps them.
#pragma once

#include "desk/server/Player.h"
#include "engine/basics/Decimal.h"

namespace desk {

engine::Decimal Balance(Player& player);
void SetBalance(Player& player, engine::Decimal coins);

// Answers name the balance twice. The number stops at the largest that fits; the text is empty below 10^18, since a
// text turns the game to big numbers.
std::int64_t Coins(Player& player);
std::string CoinsText(Player& player);

std::int64_t Pay(Player& player, engine::Decimal amount);  // to the player; gives Coins()
bool Charge(Player& player, engine::Decimal amount);       // false, and nothing is taken, when there are too few

// Pays, and answers as most collects do.
engine::Json::Object Collected(Player& player, std::int64_t amount);
// Others read {totalWin, voraCoins, voraCoinsStr}, and what they have asked for beside it.
engine::Json Won(Player& player, std::int64_t amount, engine::Json::Object more = {});

}  // namespace desk
