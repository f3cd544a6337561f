/*
 * Checks that machine 1161 doubles wins in its free spins, that its summary waits for the doubled
 * amount, and that the lock on its jackpots follows the bet. The free spins are steered through
 * ordered outcomes and the seat, the lock by lowering the bet.
 */
#include "engine/basics/Format.h"
#include "engine/drawing/Graphic.h"
#include "journeys/machines/MachineJourney.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/jackpots/JackpotMeters.h"

TEST_F(MachineJourney, EveryFreeWinOf1161IsDoubledAndItsOwnSummarySurfaces) {
  StartAt(1161);
  // Turned off so that the machine shows its own summary instead of the shared one.
  Slot::instance->shouldUseNewGenericEndPopup = false;
  Spin("free spins");
  for (int wins = 0; wins < 2; ++wins) desk::AskFor(Player(), "win");
  PlayUntil("the second free spin", [&] { return Seat()["played"].Int() == 2; });
  EXPECT_EQ(Slot::instance->WinMultiplier, 2);
  WaitForReels();
  Run(1);
  Look("doubled");
  PlayToTheEnd();
  // Outside free spins there is no multiplier, which reads as 0 and not as 1.
  EXPECT_EQ(Slot::instance->WinMultiplier, 0);
  ExpectServersBalance();
  while (!Shows("Notice")) Tap("BetDecrease");
  Run(1);
  Look("locked");
}

TEST_F(MachineJourney, TheLastWinOf1161IsDoubledBeforeTheSummaryCoversIt) {
  Provoke("Generic FreeSpins Summary");  // its package may be late: then there is a simpler one
  StartAt(1161);
  Spin("free spins");
  PlayUntil("free spins", [] { return Slot::instance->mode == SlotMode::freeSpins; });
  // Cut to one spin only after the mode has changed, so the win asked for next falls into the last
  // free spin.
  desk::At(Player()["seats"], "1161/left") = 1;
  desk::AskFor(Player(), "win");
  WaitForPopup("FREE_SPINS_END", 30);
  EXPECT_EQ(game.Read("WinAmountText"), ToText(Slot::instance->SpinResponse->totalWin, "N0"));
  PlayToTheEnd();
}

// The sale takes the place of the jackpots, until it is made small.
TEST_F(MachineJourney, TheLockOf1161IsRightAfterASaleHasHiddenIt) {
  Start(Veteran({"rapid sale"}));
  EnterMachine(machine = 1161);
  auto isLocked = [] { return World::Find("_jackpotEffectsAnimator")->Get<FadeGroup>()->Alpha() > 0.5f; };
  // The test needs an open jackpot to begin with, otherwise the later change would prove nothing.
  ASSERT_FALSE(isLocked());
  WaitFor("saleDynamicBtn");
  Tap("closeRapidSale");
  Run(2);
  EXPECT_FALSE(isLocked());
  Look("open");
  // This brings the large sale back. The bet then falls below the least for the first jackpot
  // while the jackpots are covered, and the lock must be right when they return.
  Tap("minBgImage");
  Run(2);
  auto bet = [] { return Slot::instance->refs.credits->totalBet(); };
  while (bet() >= JackpotClassic::instance->LeastBetFor(0)) Tap("BetDecrease");
  Tap("closeRapidSale");
  Run(2);
  EXPECT_TRUE(isLocked());
  Look("locked");
}
