// Lava Isle: wins that stick in free spins, in which the volcano also throws wilds onto the reels.
#include "desk/game/slots/StickyWins.h"

namespace desk::slots {
namespace {

struct LavaIsle : StickyWins {
  using StickyWins::StickyWins;

  void Arrange(Round& round) const override {
    StickyWins::Arrange(round);
    if (!round.isFree || !round.dice.OneIn(3)) return;
    int row = round.dice.Below(about.rows), reel = 1 + round.dice.Below(about.reels - 1);
    round.window.at[row][reel] = wild;
    if (round.isShown) At(round.answer, "randomWildLocation") = Position({row, reel});
  }
};
REGISTER_MACHINE(LavaIsle,
                 {.id = 1159,
                  .title = "Lava Isle",
                  .unlockLevel = 29,
                  .ribbon = "ONFIRE",
                  .lines = 25,
                  .symbols = StickyWins::Symbols(),
                  .payPercent = 47,
                  .bigWinFrom = 4,
                  .freeSpins = {{6}},
                  .jackpot = JackpotKind::Classic,
                  .jackpotBets = {8, 40, 800}},
                 std::vector{10, 15, 20});

}  // namespace
}  // namespace desk::slots
