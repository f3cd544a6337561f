/*
 * Waits in the free spins of machine 1117 for a reel with a spread symbol, then compares that reel
 * with the spin's answer and checks that a later plain spin leaves no spread behind.
 */
#include "journeys/machines/MachineJourney.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"

TEST_F(MachineJourney, AWildBeeOf1117SpreadsOverItsReelInFreeSpinsAndPaysOnAllItsCells) {
  StartAt(1117);
  Spin("free spins");
  for (int spin = 0; spin < 10; ++spin) desk::AskFor(Player(), "win");
  Ref<SlotReel> covered;
  PlayUntil("a bee to spread", [&] {
    for (auto& [key, reel] : Slot::instance->reels)
      if (reel->spreadedSymbol) covered = reel;
    return bool(covered);
  });
  Run(1.4);
  Look("spread");
  for (int row = 0; row < 3; ++row)
    EXPECT_EQ(Slot::instance->SpinResponse->finalSymbol(row, covered->reelIndex - 1), 10);
  // The reel counts from one, the answer from zero.
  PlayToTheEnd();
  Play("nothing");
  EXPECT_FALSE(covered->spreadedSymbol);
}
