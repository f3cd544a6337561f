// Tide King: five to nine pearls anywhere win a jackpot, and free spins pay double.
#include "desk/game/slots/Sevens.h"

namespace desk::slots {
namespace {

struct TideKing : Sevens {
  using Sevens::Sevens;

  void Arrange(Round& round) const override { KeepAtMost(round, jackpot, IsJackpotLocked(round) ? Fewest - 1 : Most); }
};
REGISTER_MACHINE(TideKing,
                 {.id = 1161,
                  .title = "Tide King",
                  .unlockLevel = 31,
                  .lines = 30,
                  .symbols = UsualSymbols({{11, SymbolKind::Jackpot, 2, {}, {}, 2}, {12, SymbolKind::Scatter, 3}}),
                  .payPercent = 97,
                  .bigWinFrom = 4,
                  .freeSpins = {{8, 2}},
                  .jackpot = JackpotKind::Classic,
                  .jackpotBets = {5, 12, 40, 100, 500},
                  .leastJackpotBet = 0.5});

}  // namespace
}  // namespace desk::slots
