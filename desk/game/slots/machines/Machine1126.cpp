// Pumpkin Manor: free spins, and a patch of eight pumpkins to pick from.
#include "desk/game/slots/Machine.h"

namespace desk::slots {

REGISTER_MACHINE(Machine, {.id = 1126,
                           .title = "Pumpkin Manor",
                           .unlockLevel = 11,
                           .lines = 25,
                           .symbols = UsualSymbols({UsualBonus}),
                           .payPercent = 95,
                           .bigWinFrom = 6,
                           .boxes = {1, 2, 2, 3, 4, 10, 0, 0}});

}  // namespace desk::slots
