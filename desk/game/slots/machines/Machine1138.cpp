// Sugar Peaks: free spins double every win, that of the bonus too.
#include "desk/game/slots/HoldAndSpin.h"

namespace desk::slots {

REGISTER_MACHINE(HoldAndSpin, {.id = 1138,
                               .title = "Sugar Peaks",
                               .unlockLevel = 22,
                               .lines = 25,
                               .symbols = UsualSymbols({HoldAndSpin::UsualCoins}),
                               .payPercent = 81,
                               .bigWinFrom = 4,
                               .freeSpins = {{8, 2}}});

}  // namespace desk::slots
