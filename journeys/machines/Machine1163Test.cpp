/*
 * Follows the free spins of machine 1163, which start after wilds have flown in, can be won again
 * and end with a summary, and checks the light on a winning line beside a big symbol.
 */
#include "journeys/machines/MachineJourney.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCompute.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/machines/1163/FreeSpins_1163.h"

GUIDE_TO_MACHINE(1163, .shows = {{"big symbol", "BigPicture"}});

TEST_F(MachineJourney, TheNightOf1163WaitsForFifteenWildsAndItsOwnSummaryEndsIt) {
  StartAt(1163);
  Slot::instance->shouldUseNewGenericEndPopup = false;
  Spin("free spins+big symbol");
  desk::AskFor(Player(), "win");
  auto wilds = [] { return World::FindAll<FlyingWildSymbol_1163>().size(); };
  // Nine of the fifteen are in flight here, a good moment for the picture.
  PlayUntil("some wilds", [&] { return wilds() == 9; });
  Look("flying");
  WaitUntil("the free spins", [] { return Slot::instance->mode == SlotMode::freeSpins; });
  // The mode may change only when the last wild is there, so the full number is expected at that
  // very moment.
  EXPECT_EQ(wilds(), 15u);
  PlayToTheEnd();
  EXPECT_EQ(wilds(), 0u);
  ExpectServersBalance();
}

TEST_F(MachineJourney, TheNightOf1163GrowsLonger) {
  StartAt(1163);
  Spin("free spins");
  desk::AskFor(Player(), "free spins");
  PlayUntil("more free spins", [] { return World::FindFirst<ReFreeSpins_1163>() != nullptr; });
  Run(1);
  Look("again");
  PlayToTheEnd();
  ExpectServersBalance();
}

TEST_F(MachineJourney, TheLineThatPaysIn1163StaysLitBesideABigSymbol) {
  StartAt(1163);
  Spin("big symbol+win");
  WaitForReels();
  Run(2);
  // A cell of the line that was dimmed along with the losing symbols would not have its lit
  // colour.
  for (auto& cell : Slot::instance->refs.compute->lineResultData.front()->winPositions) {
    auto symbol = Slot::instance->SymbolAt(cell.col, cell.row);
    EXPECT_EQ(symbol->GetSpriteRenderer()->color, symbol->onColor) << cell.col;
  }
}
