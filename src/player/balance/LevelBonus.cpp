/*
 * Keeps one owed bonus until Pay hands it to SpinBalance, or a total that reaches the noted mark
 * cancels it.
 */
#include "player/balance/LevelBonus.h"

#include "player/balance/SpinBalance.h"

void LevelBonus::Owe(std::int64_t coins, std::int64_t firstTotalWithIt) {
  _owed = coins;
  _firstTotalWithIt = firstTotalWithIt;
}

void LevelBonus::NoteTotal(std::int64_t total) {
  if (total >= _firstTotalWithIt) Forget();
}

void LevelBonus::Pay(const std::string& balance, CoinFlight flight) {
  // The debt is cleared before Add runs, so a second Pay adds 0.
  SpinBalance::Add(std::exchange(_owed, 0), balance, flight);
}
