// Midnight Vault: three jackpots, which only a high enough bet can win. Other vaults feed the highest, too.
#include "desk/game/slots/Machine.h"

namespace desk::slots {

REGISTER_MACHINE(Machine, {.id = 1132,
                           .title = "Midnight Vault",
                           .unlockLevel = 17,
                           .symbols = UsualSymbols({{12, SymbolKind::Jackpot, 2}}),
                           .payPercent = 95,
                           .bigWinFrom = 6,
                           .freeSpins = {{10}},
                           .jackpot = JackpotKind::Classic,
                           .jackpotBets = {8, 40, 400},
                           .leastJackpotBet = 1,
                           .isHighestLinked = true});

}  // namespace desk::slots
