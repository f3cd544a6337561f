// Frost Crown: a choice between many free spins and rich ones, and three jackpots.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

struct FrostCrown : Machine {
  FrostCrown()
      : Machine({.id = 1119,
                 .title = "Frost Crown",
                 .unlockLevel = 2,
                 .lines = 25,
                 .symbols = UsualSymbols({{12, SymbolKind::Jackpot, 2}}),
                 .payPercent = 80,
                 .bigWinFrom = 4,
                 .freeSpins = {{15, 1}, {8, 2}, {5, 3}},
                 .jackpot = JackpotKind::Classic,
                 .jackpotBets = {12, 60, 600}}) {}
};
REGISTER_MACHINE(FrostCrown);

}  // namespace
}  // namespace desk::slots
