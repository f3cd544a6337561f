// Gorgon Garden: big symbols, wilds by night, and a jackpot for a window full of gorgons.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

// Changes the symbols in a round's window, then looks for a jackpot in the result. Arrange drops
// wilds in free spins and after that either fills reels from the left with gorgons or lays one big
// block, never both. AwardFeatures takes nothing from Arrange but the window itself, in which it
// counts the gorgons.
constexpr int Gorgon = 8;
constexpr const char* BIG_SYMBOL = "big symbol";

struct GorgonsGarden : Machine {
  using Machine::Machine;

  std::vector<std::string> Features() const override { return {BIG_WIN, FREE_SPINS, JACKPOT, BIG_SYMBOL}; }

  void Arrange(Round& round) const override {
    // Both wilds may fall on one cell, and the gorgons or the block laid afterwards may cover
    // them.
    if (round.isFree)
      for (int wilds = 0; wilds < 2; ++wilds) round.window.at[round.dice.Below(3)][1 + round.dice.Below(4)] = wild;
    if (round.dice.OneIn(32)) {
      int reel = 0;
      // The first reel is certain and each further one has a chance of one in three, so five in a
      // row come once in 81 of these cases.
      do round.window.FillReel(reel++, Gorgon);
      while (reel < about.reels && round.dice.OneIn(3));
    } else if (round.dice.OneIn(14)) {
      Spread(round);
    }
  }

  // Two cells by two.
  void Spread(Round& round) const {
    // The corner lies in rows 0 to 1 and reels 0 to 3, so the block ends at row 2 and reel 4 at
    // the latest.
    int symbol = round.dice.AnyOf<int>({6, 7, 11}), row = round.dice.Below(2), reel = round.dice.Below(4);
    for (int down : {0, 1}) std::fill_n(&round.window.at[row + down][reel], 2, symbol);
    round.Mark(BIG_SYMBOL);
    if (!round.isShown) return;
    At(round.answer, "hugeSymbolUI") = Json::Object{
        {"symbol", symbol}, {"startPosition", Position({row, reel})}, {"endPosition", Position({row + 1, reel + 1})}};
  }

  void AwardFeatures(Round& round) const override {
    Machine::AwardFeatures(round);
    // A single wild left in the window spoils it.
    if (round.window.Count(Gorgon) == about.rows * about.reels && !IsJackpotLocked(round)) WinJackpot(round, 0, {});
  }
};
REGISTER_MACHINE(GorgonsGarden, {.id = 1163,
                                 .title = "Gorgon Garden",
                                 .unlockLevel = 33,
                                 .symbols = UsualSymbols({{Gorgon, SymbolKind::Plain, 2, {10, 30, 80}, {}, 3},
                                                          {9, SymbolKind::Scatter, 3},
                                                          {11, SymbolKind::Plain, 4, {50, 200, 1000}}}),
                                 .payPercent = 66,
                                 .bigWinFrom = 6,
                                 .freeSpins = {{7}},
                                 .jackpot = JackpotKind::Progressive,
                                 .jackpotBets = {120},
                                 .leastJackpotBet = 1});

}  // namespace
}  // namespace desk::slots
