// Star Voyage: coins that stay, and huge symbols in free spins.
#include "desk/game/slots/HoldAndSpin.h"

namespace desk::slots {

REGISTER_MACHINE(HoldAndSpin,
                 {.id = 1147,
                  .title = "Star Voyage",
                  .unlockLevel = 34,
                  .lines = 30,
                  .symbols = UsualSymbols({HoldAndSpin::UsualCoins}),
                  .payPercent = 71,
                  .bigWinFrom = 4,
                  .freeSpins = {{6}}},
                 HoldAndSpin::HugeSymbols);

}  // namespace desk::slots
