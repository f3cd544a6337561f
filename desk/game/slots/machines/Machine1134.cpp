// Neon Diner: three classic reels, and a fourth that multiplies what they pay.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

// Lets the fourth reel multiply what the other three pay. The symbol table keeps the two groups on
// reels of their own, and each line shape ends in the middle row of the last reel. Arrange reads
// that one cell before the wins are counted.
constexpr int LastReel = 3, MiddleRow = 2, Blank = 12;
// These must stay consecutive and in the order of Multipliers, which is indexed by the distance
// from Double: Tenfold is 11 - 8 = 3, hence 10.
constexpr int Double = 8, Triple = 9, Fivefold = 10, Tenfold = 11;

std::vector<Symbol> Symbols() {
  using enum SymbolKind;
  const std::vector<int> paying{0, 1, 2}, last{LastReel};
  return {{1, Plain, 60, {9}, paying},    {2, Plain, 8, {25}, paying},  {3, Plain, 3, {60}, paying},
          {4, Plain, 2, {100}, paying},   {5, Plain, 1, {200}, paying}, {6, Wild, 14, {200}, paying},
          {7, Scatter, 9, {}, paying},    {Double, Other, 8, {}, last}, {Triple, Other, 4, {}, last},
          {Fivefold, Other, 2, {}, last}, {Tenfold, Other, 1, {}, last}};
}

struct NeonDiner : Machine {
  NeonDiner()
      : Machine({.id = 1134,
                 .title = "Neon Diner",
                 .unlockLevel = 7,
                 .reels = 4,
                 .rows = 5,
                 .lines = 5,
                 .shapes = {{2, 2, 2, 2}, {1, 1, 1, 2}, {3, 3, 3, 2}, {1, 2, 3, 2}, {3, 2, 1, 2}},
                 .symbols = Symbols(),
                 .blank = Blank,
                 .payPercent = 53,
                 .bigWinFrom = 20,
                 .freeSpins = {{8, 2}}}) {}

  void Arrange(Round& round) const override {
    constexpr int Multipliers[] = {2, 3, 5, 10};
    // A blank leaves the multiplier as it is. Otherwise the factor is multiplied in, so one that
    // the round already has still counts.
    if (int symbol = round.window.at[MiddleRow][LastReel]; symbol != Blank)
      round.multiplier *= Multipliers[symbol - Double];
  }
};
REGISTER_MACHINE(NeonDiner);

}  // namespace
}  // namespace desk::slots
