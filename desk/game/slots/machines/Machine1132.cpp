// Midnight Vault: three jackpots, which only a high enough bet can win.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

struct MidnightVault : Machine {
  MidnightVault()
      : Machine({.id = 1132,
                 .title = "Midnight Vault",
                 .unlockLevel = 17,
                 .symbols = UsualSymbols({{12, SymbolKind::Jackpot, 2}}),
                 .payPercent = 90,
                 .bigWinFrom = 6,
                 .freeSpins = {{10}},
                 .jackpot = JackpotKind::Classic,
                 .jackpotBets = {15, 80, 800}}) {}

  // The lowest bet holds for the whole visit, whatever levels it brings.
  void AddToGameData(Json& data, Seat& seat) const override { At(data, "jackpotMinBet") = seat.own = seat.usualBet; }

  void Arrange(Round& round) const override {
    if (round.totalBet >= round.seat.own.Int()) return;
    auto cells = round.window.CellsOf(jackpot);
    for (; cells.size() > 2; cells.pop_back()) round.window.at[cells.back().row][cells.back().reel] = 1;
  }
};
REGISTER_MACHINE(MidnightVault);

}  // namespace
}  // namespace desk::slots
