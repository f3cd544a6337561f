// Stone Idol: a box holds the jackpot or free spins, in which a wild of two by two cells moves about.
#include "desk/game/slots/DrawnPrize.h"

namespace desk::slots {
namespace {

struct StoneIdol : DrawnPrizeMachine {
  using DrawnPrizeMachine::DrawnPrizeMachine;

  void Arrange(Round& round) const override {
    if (!round.isFree) return;
    int top = round.dice.Below(about.rows - 1), left = 1 + round.dice.Below(about.reels - 2);
    Json::List cells;
    for (int row : {top, top + 1})
      for (int reel : {left, left + 1}) {
        round.window.at[row][reel] = wild;
        if (round.isShown) cells.push_back(Json::List{row, reel});
      }
    if (round.isShown) Append(At(round.answer, "randomWildsBig"), cells);
  }
};
REGISTER_MACHINE(StoneIdol,
                 {.id = 1133,
                  .title = "Stone Idol",
                  .unlockLevel = 19,
                  .symbols = UsualSymbols({{11, SymbolKind::Bonus, 5, {}, {0, 2, 4}}}),
                  .payPercent = 36,
                  .bigWinFrom = 4,
                  .jackpot = JackpotKind::Classic,
                  .jackpotBets = {100}},
                 std::vector<DrawnPrize>{{1, {}, 0}, {5, {10}}, {5, {5, 2}}, {3, {5, 3}}, {2, {7, 3}}});

}  // namespace
}  // namespace desk::slots
