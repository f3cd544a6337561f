// The server pays a level's bonus with the spin that reaches it. A banner or a pop-up shows it later, and by then any
// other balance may have brought it. So it is added once, and only while the top bar lacks it.
#pragma once

#include <cstdint>
#include <string>

#include "player/balance/PlayCoinFlyEffectCommand.h"

class LevelBonus {
 public:
  static void Owe(std::int64_t coins, std::int64_t firstTotalWithIt);
  static void Forget() { _owed = 0; }
  static void NoteTotal(std::int64_t total);
  static bool IsOwed() { return _owed > 0; }

  // A balance beyond the number comes as a text. With nothing to add, the coins only fly.
  static void Pay(const std::string& balance = {}, CoinFlight flight = {});

 private:
  static inline std::int64_t _owed = 0, _firstTotalWithIt = 0;
};
