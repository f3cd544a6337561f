// Sapphire Lamp: free spins, and a board of twelve boxes to pick from.
#include "desk/game/slots/Machine.h"

namespace desk::slots {

REGISTER_MACHINE(Machine, {.id = 1101,
                           .title = "Sapphire Lamp",
                           .ribbon = "FEATURED",
                           .symbols = UsualSymbols({UsualBonus}),
                           .boxes = {1, 1, 1, 2, 2, 2, 3, 4, 8, 0, 0, 0}});

}  // namespace desk::slots
