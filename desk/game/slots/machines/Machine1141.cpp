// Pirate Plunder: few free spins, with many more coins.
#include "desk/game/slots/HoldAndSpin.h"

namespace desk::slots {

REGISTER_MACHINE(HoldAndSpin,
                 {.id = 1141,
                  .title = "Pirate Plunder",
                  .unlockLevel = 27,
                  .symbols = UsualSymbols({HoldAndSpin::UsualCoins}),
                  .payPercent = 78,
                  .bigWinFrom = 4,
                  .freeSpins = {{5}}},
                 7);

}  // namespace desk::slots
