// Storm Titan: diamonds rain on the reels in free spins, and a fourth scatter brings more of those.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

struct StormTitan : Machine {
  static constexpr int Diamond = 9, MoreSpins = 4;

  using Machine::Machine;

  void Arrange(Round& round) const override {
    if (!round.isFree) return;
    for (int row = 0; row < about.rows; ++row)
      for (int reel = 0; reel < about.reels; ++reel)
        if (round.dice.OneIn(6)) round.window.at[row][reel] = Diamond;
  }

  void AwardFeatures(Round& round) const override {
    Machine::AwardFeatures(round);
    if (round.window.Count(scatter) < 4) return;
    GrantFreeSpins(round.seat, {MoreSpins});
    if (round.isShown) At(round.answer, "isFreeSpinsWin") = about.freeSpins[0].spins + MoreSpins;
  }
};
REGISTER_MACHINE(
    StormTitan,
    {.id = 1130, .title = "Storm Titan", .unlockLevel = 15, .lines = 30, .payPercent = 67, .bigWinFrom = 5});

}  // namespace
}  // namespace desk::slots
