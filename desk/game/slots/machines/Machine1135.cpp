// Potion Cellar: a bottle says whether the wins of the free spins count twice, four or six times.
#include "desk/game/slots/DrawnPrize.h"

namespace desk::slots {
namespace {

struct PotionCellar : DrawnPrizeMachine {
  PotionCellar()
      : DrawnPrizeMachine({.id = 1135,
                           .title = "Potion Cellar",
                           .unlockLevel = 21,
                           .symbols = UsualSymbols({BonusForScatter}),
                           .payPercent = 77,
                           .bigWinFrom = 5},
                          {{3, {8, 2}}, {2, {8, 4}}, {1, {8, 6}}}) {}
};
REGISTER_MACHINE(PotionCellar);

}  // namespace
}  // namespace desk::slots
