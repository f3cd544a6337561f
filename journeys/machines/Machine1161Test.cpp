#include "journeys/machines/MachineJourney.h"
#include "slots/engine/Slot.h"

TEST_F(MachineJourney, EveryFreeWinOf1161IsDoubledAndItsOwnSummarySurfaces) {
  StartAt(1161);
  Slot::instance->shouldUseNewGenericEndPopup = false;
  Spin("free spins");
  for (int wins = 0; wins < 2; ++wins) desk::AskFor(Player(), "win");
  PlayUntil("the second free spin", [&] { return Seat()["played"].Int() == 2; });
  EXPECT_EQ(Slot::instance->WinMultiplier, 2);
  WaitForReels();
  Run(1);
  Look("doubled");
  PlayToTheEnd();
  EXPECT_EQ(Slot::instance->WinMultiplier, 0);
  ExpectServersBalance();
  while (!Shows("Notice")) Tap("BetDecrease");
  Run(1);
  Look("locked");
}
