// Honey Hollow: free spins, in which wild bees spread over their reels, and a comb of twelve cells to pick from.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

struct HoneyHollow : Machine {
  using Machine::Machine;

  // The game shows them as they have landed, and spreads those that pay.
  void Arrange(Round& round) const override {
    if (!round.isFree) return;
    const auto bees = round.window.CellsOf(wild);
    for (Cell bee : bees)
      for (int row = 0; row < about.rows; ++row)
        if (int& symbol = round.window.at[row][bee.reel]; symbol > wild) symbol = 1;  // it would be covered
    if (round.isShown) At(round.answer, "finalSymbolUI") = round.window.ToJson();
    for (Cell bee : bees) round.window.FillReel(bee.reel, wild);
  }
};
REGISTER_MACHINE(HoneyHollow, {.id = 1117,
                               .title = "Honey Hollow",
                               .unlockLevel = 4,
                               .symbols = UsualSymbols({UsualBonus}),
                               .payPercent = 64,
                               .freeSpins = {{10}},
                               .boxes = {1, 1, 1, 1, 2, 2, 2, 3, 5, 0, 0, 0}});

}  // namespace
}  // namespace desk::slots
