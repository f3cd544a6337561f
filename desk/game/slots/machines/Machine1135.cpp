// Potion Cellar: a bottle says whether the wins of the free spins count twice, four or six times.
#include "desk/game/slots/DrawnPrize.h"

namespace desk::slots {

REGISTER_MACHINE(DrawnPrizeMachine,
                 {.id = 1135,
                  .title = "Potion Cellar",
                  .unlockLevel = 21,
                  .symbols = UsualSymbols({BonusForScatter}),
                  .payPercent = 77,
                  .bigWinFrom = 5},
                 std::vector<DrawnPrize>{{3, {8, 2}}, {2, {8, 4}}, {1, {8, 6}}});

}  // namespace desk::slots
