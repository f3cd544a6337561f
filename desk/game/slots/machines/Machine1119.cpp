// Frost Crown: a choice between many free spins and rich ones, three jackpots, and some snowflakes on the middle reel
// that multiply their lines.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

constexpr int MiddleReel = 2;
const std::vector<int> Factors{2, 2, 2, 2, 2, 4, 4, 8, 16};

struct FrostCrown : Machine {
  using Machine::Machine;

  std::vector<std::string> Features() const override { return {BIG_WIN, FREE_SPINS, JACKPOT, MULTIPLIED_LINE}; }

  void Arrange(Round& round) const override {
    Machine::Arrange(round);
    for (int row = 0; row < about.rows; ++row)
      if (round.window.at[row][MiddleReel] == wild && round.dice.OneIn(5))
        round.window.factor[row][MiddleReel] = round.dice.AnyOf(Factors);
  }
};
REGISTER_MACHINE(FrostCrown, {.id = 1119,
                              .title = "Frost Crown",
                              .unlockLevel = 4,
                              .lines = 25,
                              .symbols = UsualSymbols({{12, SymbolKind::Jackpot, 2}}),
                              .payPercent = 65,
                              .bigWinFrom = 4,
                              .freeSpins = {{15, 1}, {8, 2}, {5, 3}},
                              .jackpot = JackpotKind::Classic,
                              .jackpotBets = {7, 35, 400},
                              .leastJackpotBet = 0.5});

}  // namespace
}  // namespace desk::slots
