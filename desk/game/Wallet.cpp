/*
 * Keeps a player's coins as text in whole numbers, so that they can outgrow 64 bits. Paying and
 * charging both go through Pay, which reads the balance, adds to it and writes it back with
 * SetBalance.
 */
#include "desk/game/Wallet.h"

#include <limits>

#include "engine/basics/Format.h"

namespace desk {

using engine::Decimal;

Decimal Balance(Player& player) {
  // Text that can't be parsed counts as no coins.
  return Decimal::Parse(player["coins"].Text()).value_or(0);
}

void SetBalance(Player& player, Decimal coins) {
  player["coins"] = coins.Truncate().ToText();
}

std::int64_t Coins(Player& player) {
  return std::min(Balance(player), Decimal(std::numeric_limits<std::int64_t>::max())).ToInt64();
}

std::string CoinsText(Player& player) {
  constexpr std::int64_t Quintillion = 1'000'000'000'000'000'000;
  return Balance(player) < Quintillion ? "" : engine::ToText(Balance(player), "N0");
}

std::int64_t Pay(Player& player, Decimal amount) {
  SetBalance(player, Balance(player) + amount);
  return Coins(player);
}

bool Charge(Player& player, Decimal amount) {
  // A negative amount would add coins when it is negated below.
  if (amount < 0 || Balance(player) < amount) return false;
  Pay(player, -amount);
  return true;
}

engine::Json::Object Collected(Player& player, std::int64_t amount) {
  Pay(player, amount);
  return {{"totalVoraCoins", Coins(player)}, {"voraCoinsAdded", amount}, {"voraCoinsStr", CoinsText(player)}};
}

engine::Json Won(Player& player, std::int64_t amount, engine::Json::Object more) {
  more["totalWin"] = amount;
  // Paid before the text is read, so that both show the new balance.
  more["voraCoins"] = Pay(player, amount);
  more["voraCoinsStr"] = CoinsText(player);
  return more;
}

}  // namespace desk
