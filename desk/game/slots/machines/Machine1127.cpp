// Big Top Lion: in free spins two reels side by side are wild, and others at every spin. Jacks spring out of four
// boxes.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

struct BigTopLion : Machine {
  using Machine::Machine;

  void AddToGameData(Json& data, Seat& seat) const override {
    if (seat.freeSpins.left > 0) At(data, "tableIndexWild") = Json::List{seat.own.Int()};
    if (seat.freeSpins.played > 0 && seat.freeSpins.left > 0) At(data, "isFreeSpins/special/optionID") = 0;
  }

  void Arrange(Round& round) const override {
    if (!round.isFree) return;
    for (int reel : {0, 1}) round.window.FillReel(static_cast<int>(round.seat.own.Int()) + reel, wild);
  }

  // The seat remembers the left one of the next spin's wild reels.
  void AwardFeatures(Round& round) const override {
    Machine::AwardFeatures(round);
    if (round.seat.freeSpins.left == 0) return;
    round.seat.own = 1 + round.dice.Below(3);
    if (round.isShown) At(round.answer, "tableIndexWild") = Json::List{round.seat.own};
  }
};
REGISTER_MACHINE(BigTopLion, {.id = 1127,
                              .title = "Big Top Lion",
                              .unlockLevel = 11,
                              .symbols = UsualSymbols({{11, SymbolKind::Scatter, 2}, UsualBonus}),
                              .payPercent = 68,
                              .bigWinFrom = 5,
                              .freeSpins = {{6}},
                              .boxes = {2, 3, 5, 0}});

}  // namespace
}  // namespace desk::slots
