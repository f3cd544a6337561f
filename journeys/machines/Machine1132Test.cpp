/*
 * Tests the lock that machine 1132 shows while the bet is too low for its jackpot. A tap on it
 * raises the bet to the least that qualifies, so it must be dark whenever the bet can't change: in
 * mid-spin and during free spins. The last test counts the symbols that are lit after a jackpot.
 */
#include "journeys/machines/MachineJourney.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotSymbol.h"

TEST_F(MachineJourney, TheLockOf1132OpensAtATapButNotInMidSpin) {
  StartAt(1132);
  PlayToTheEnd();
  auto& slot = *Slot::instance;
  EXPECT_FALSE(Shows("tapToPlayObj"));
  // One step down is enough to fall below the jackpot's least bet.
  slot.DecrementBet();
  Run(0.3);
  Look("locked");
  Spin("nothing");
  // A tap on something that takes none throws, which is how these tests tell that the lock is
  // dark.
  EXPECT_ANY_THROW(game.Tap("tapToPlayObj")) << "lit in mid-spin";
  PlayToTheEnd();
  auto envelope = [] { return World::Find("EnvelopeIcon")->Get<Image>()->sprite; };
  auto ofLowBet = envelope();
  Tap("tapToPlayObj");
  EXPECT_NE(envelope(), ofLowBet);
  EXPECT_EQ(slot.refs.credits->totalBet(), slot.Settings->jackpotMinBet);
  EXPECT_FALSE(Shows("tapToPlayObj"));

  slot.DecrementBet();
  Tap("MaxBet");
  EXPECT_FALSE(Shows("tapToPlayObj")) << "the highest bet is high enough";
}

TEST_F(MachineJourney, AutoSpinDoesNotGoOnWithTheBetThatOpensTheLockOf1132) {
  StartAt(1132);
  PlayToTheEnd();
  Slot::instance->DecrementBet();
  desk::AskFor(Player(), "nothing");
  HoldSpinButton();
  WaitForReels();
  Tap("tapToPlayObj");
  PlayToTheEnd();
  // The tap came between two automatic spins; a second request would have staked the raised bet
  // unasked.
  EXPECT_EQ(server.Asked("slot/spin").size(), 1u);
}

TEST_F(MachineJourney, WhatFreeSpinsTakeNoTapForIsDark) {
  StartAt(1132);
  PlayToTheEnd();
  Tap("BetDecrease");
  Spin("free spins");
  PlayUntil("the trigger", [] { return Slot::instance->GetSlotState() == SlotState::showingSpecialSymbols; });
  EXPECT_ANY_THROW(game.Tap("tapToPlayObj"));
  // Between two free spins the machine does take a spin, yet the bet is still bound to the one
  // that won them.
  PlayUntil("a free spin's end", [&] { return Seat()["played"].Int() == 2 && Slot::instance->TakesPlayersSpin(); });
  EXPECT_ANY_THROW(game.Tap("tapToPlayObj"));
  EXPECT_NE(World::Find("AutoImage")->Get<Image>()->tint, Color());
  Look("dark");
  PlayToTheEnd();
  Tap("tapToPlayObj");
  EXPECT_FALSE(Shows("tapToPlayObj"));
}

TEST_F(MachineJourney, TheLockOf1132IsThatOfTheFreeSpinsWhichGoOnAfterTheGameWasStartedAnew) {
  StartAt(1132);
  PlayToTheEnd();
  Tap("BetDecrease");
  Spin("free spins");
  PlayUntil("free spins", [] { return Slot::instance->IsFreeSpins(); });
  LeaveMachine();
  // Without a remembered bet, the lock can be right only if the bet comes from the free spins.
  ForgetBets();
  EnterMachine(machine);
  WaitForPopup("FREE_SPINS");
  EXPECT_TRUE(Shows("tapToPlayObj"));
  PlayToTheEnd();
}

TEST_F(MachineJourney, TheJackpotsSymbolsOf1132AreLitAgainAsSoonAsItsPopupHasGone) {
  auto lit = [] {
    return std::ranges::count_if(World::FindAll<SlotSymbol>(), [](const Ref<SlotSymbol>& symbol) {
      // A symbol counts as lit when its picture has its full colour again.
      return symbol->GetInChildren<SpriteRenderer>()->color == symbol->onColor;
    });
  };
  StartAt(1132);
  Spin("jackpot");
  PlayUntil("the jackpot", [&] { return Shows("CLASSIC_JACKPOT_WIN"); });
  PlayUntil("its end", [&] { return !Shows("CLASSIC_JACKPOT_WIN"); });
  Run(0.2);
  EXPECT_EQ(lit(), 3);
}
