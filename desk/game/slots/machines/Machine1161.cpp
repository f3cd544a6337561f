// Tide King: five to nine pearls anywhere win a jackpot, and free spins pay double.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

constexpr int FewestPearls = 5, MostPearls = 9;

struct TideKing : Machine {
  TideKing()
      : Machine({.id = 1161,
                 .title = "Tide King",
                 .unlockLevel = 31,
                 .lines = 30,
                 .symbols = UsualSymbols({{11, SymbolKind::Jackpot, 2, {}, {}, 2}, {12, SymbolKind::Scatter, 3}}),
                 .payPercent = 97,
                 .bigWinFrom = 4,
                 .freeSpins = {{8, 2}},
                 .jackpot = JackpotKind::Classic,
                 .jackpotBets = {5, 12, 40, 100, 500},
                 .leastJackpotBet = 0.5}) {}

  void Arrange(Round& round) const override {
    KeepAtMost(round, jackpot, IsJackpotLocked(round) ? FewestPearls - 1 : MostPearls);
  }

  void AwardFeatures(Round& round) const override {
    const Window& window = round.window;
    if (window.Count(scatter) >= 3) WinFreeSpins(round, window.CellsOf(scatter));
    if (int meter = window.Count(jackpot) - FewestPearls; meter >= 0) WinJackpot(round, meter, window.CellsOf(jackpot));
  }
};
REGISTER_MACHINE(TideKing);

}  // namespace
}  // namespace desk::slots
