// Machines on which five sevens or more (or pearls), wherever they stand, win one of five jackpots.
#pragma once

#include "desk/game/slots/Machine.h"

namespace desk::slots {

struct Sevens : Machine {
  static constexpr int Seven = 11, Scatter = 12, Fewest = 5, Most = 9;

  explicit Sevens(Description description) : Machine(std::move(description)) { jackpot = Seven; }

  void AwardFeatures(Round& round) const override {
    const Window& window = round.window;
    if (window.Count(scatter) >= 3) WinFreeSpins(round, window.CellsOf(scatter));
    if (int sevens = window.Count(Seven); sevens >= Fewest)
      WinJackpot(round, std::min(sevens, Most) - Fewest, window.CellsOf(Seven));
  }
};

}  // namespace desk::slots
