// Honey Hollow: free spins, and a comb of twelve cells to pick from.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

struct HoneyHollow : Machine {
  HoneyHollow()
      : Machine({.id = 1117,
                 .title = "Honey Hollow",
                 .unlockLevel = 3,
                 .symbols = UsualSymbols({UsualBonus}),
                 .payPercent = 100,
                 .freeSpins = {{10}},
                 .boxes = {1, 1, 1, 1, 2, 2, 2, 3, 5, 0, 0, 0}}) {}
};
REGISTER_MACHINE(HoneyHollow);

}  // namespace
}  // namespace desk::slots
