// Moonlit Panda: wins that stick in free spins, and three jackpots.
#include "desk/game/slots/StickyWins.h"

namespace desk::slots {

REGISTER_MACHINE(StickyWins,
                 {.id = 1156,
                  .title = "Moonlit Panda",
                  .unlockLevel = 26,
                  .symbols = StickyWins::Symbols(),
                  .payPercent = 49,
                  .bigWinFrom = 4,
                  .freeSpins = {{6}},
                  .jackpot = JackpotKind::Classic,
                  .jackpotBets = {10, 50, 500}},
                 std::vector{5});

}  // namespace desk::slots
