// Diamond Dig: its coins are diamonds, and free spins have more of them.
#include "desk/game/slots/HoldAndSpin.h"

namespace desk::slots {

REGISTER_MACHINE(HoldAndSpin,
                 {.id = 1136,
                  .title = "Diamond Dig",
                  .unlockLevel = 11,
                  .lines = 25,
                  .symbols = UsualSymbols({HoldAndSpin::UsualCoins}),
                  .payPercent = 108,
                  .bigWinFrom = 4,
                  .freeSpins = {{6}},
                  .jackpot = JackpotKind::Personal,
                  .jackpotBets = {5, 12, 50, 250},
                  .leastJackpotBet = 1},
                 10);

}  // namespace desk::slots
