/*
 * Plays the link of machine 1167, its free spins, its collect and the lock on its grand jackpot.
 * The link is the centre: it starts when nothing lies over it, locks the bet, counts up to what
 * the server pays and can be resumed after a break, also in the middle of free spins. Tests order
 * the outcomes, watch the dark overlay or the seat to know where the link is, and then compare
 * texts, buttons and balance.
 */
#include "desk/game/Wallet.h"
#include "engine/basics/Format.h"
#include "engine/widgets/Widgets.h"
#include "journeys/machines/MachineJourney.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "ui/PopupTurns.h"

GUIDE_TO_MACHINE(1167,
                 .shows = {{"bonus", "blackOverlay"}, {"collect", "Symbol_19(Clone)"}, {"jackpot", "BONUS_JACKPOT"}});

TEST_F(MachineJourney, TheLinkOf1167DoublesAndCountsUpToWhatTheServerPays) {
  StartAt(1167);
  Spin("bonus+double+jackpot coin");
  // What the server has paid by the end of the link is measured against this, and the panel must
  // show the same amount.
  std::int64_t before = desk::Coins(Player());
  WaitFor("blackOverlay");
  Run(2.2);
  Look("start");
  PlayUntil("the double", [&] { return !Seat()["bonus"]["doubleIsDue"].Bool(); });
  Run(5);
  Look("double");
  PlayUntil("a jackpot", [&] { return Shows("BONUS_JACKPOT"); });
  PlayUntil("its end", [&] { return !Shows("BONUS_JACKPOT"); });
  Run(0.4);
  Look("count");
  PlayUntil("the end pop-up", [&] { return Shows("BONUS_JACKPOT_START_POPUP"); });
  EXPECT_EQ(World::Find("winPanel")->GetInChildren<Text>()->Value(), ToText(desk::Coins(Player()) - before, "N0"));
  PlayToTheEnd();
}

TEST_F(MachineJourney, AJackpotOf1167FallsSilentWhenItsPopupIsClearedAway) {
  StartAt(1167);
  Spin("bonus+jackpot coin");
  PlayUntil("a jackpot", [&] { return Shows("BONUS_JACKPOT"); });
  Run(1);
  MakeWayForTapped();
  PlayToTheEnd();
}

TEST_F(MachineJourney, TheBetOf1167IsLockedDuringItsLinkAndFreeAfterIt) {
  StartAt(1167);
  auto freeButtons = [] {
    auto isFree = [](const char* name) { return World::Find(name)->Get<Button>()->IsInteractable(); };
    // The three truths add up to a number from 0, with the bet locked, to 3, with each button
    // free.
    return isFree("BetDecrease") + isFree("BetIncrease") + isFree("MaxBet");
  };
  Spin("bonus+jackpot coin");
  WaitFor("blackOverlay");
  int freeInLink = 0;
  PlayUntil("the end of the link", [&] {
    if (!Shows("blackOverlay")) return true;
    // The highest number seen during the link is kept, so one button that is free for a moment is
    // enough to fail.
    freeInLink = std::max(freeInLink, freeButtons());
    return false;
  });
  EXPECT_EQ(freeInLink, 0);
  PlayToTheEnd();
  EXPECT_EQ(freeButtons(), 3);
}

TEST_F(MachineJourney, FreeSpinsThatAreWonAgainAt1167AreCountedAtOnce) {
  StartAt(1167);
  Spin("free spins");
  desk::AskFor(Player(), "free spins");
  PlayUntil("the first free spin", [&] { return Seat()["played"].Int() == 1; });
  WaitForPopup("FREE_SPINS");
  // The tooltip is read after the pop-up has gone and must hold the new number without waiting for
  // another spin.
  WaitForNoPopup();
  EXPECT_THAT(game.Read("FreeSpinsTooltipText"), testing::HasSubstr(std::to_string(Seat()["left"].Int())));
  PlayToTheEnd();
}

TEST_F(MachineJourney, TheLinkOf1167BeginsWhenNothingLiesOverIt) {
  StartAt(1167);
  Spin("bonus");
  Tap("PiggyButton");
  WaitForPopup("PIGGY_BANK");
  Run(12);
  // Exactly one pop-up: that of the link must not have opened on top of it or beneath.
  EXPECT_THAT(NamesOfPopups(), testing::ElementsAre("PIGGY_BANK"));
  Tap("_closeButton");
  WaitForPopup("BONUS_JACKPOT_START_POPUP");
  PlayToTheEnd();
}

TEST_F(MachineJourney, FreeSpinsOf1167GoOnAfterALinkThatWasLeftInTheirMiddle) {
  StartAt(1167);
  Spin("free spins");
  // The first free spin wins more of them, the second collects and the third brings the link.
  for (const char* outcome : {"free spins", "collect", "bonus"}) desk::AskFor(Player(), outcome);
  PlayUntil("the bonus", [&] { return Shows("blackOverlay"); });
  TakeBreak(700);
  WaitUntil("the machine to go", [] { return !Slot::instance; });
  WaitForLobby();
  EnterMachine(machine);
  WaitFor("blackOverlay");
  // The spin whose link was interrupted stays the third and is not played anew.
  EXPECT_EQ(Seat()["played"].Int(), 3);
  // Spins 4 to 12 are ordered after the return, and the twelfth, the last, brings another link
  // before the summary.
  for (int spin = 4; spin <= 12; ++spin) desk::AskFor(Player(), spin == 12 ? "bonus" : "nothing");
  PlayUntil("the next free spin", [&] { return !Shows("blackOverlay"); });
  Run(0.1);
  EXPECT_EQ(World::Find("FreeSpinsBg")->Get<FadeGroup>()->Alpha(), 1);  // it is night still
  PlayUntil("the summary", [&] { return Shows("FREE_SPINS_END"); });
  PlayToTheEnd();
  EXPECT_EQ(Seat()["played"].Int(), 12);
  // When the free spins are over, the machine must not go on spinning by itself.
  EXPECT_EQ(Slot::instance->SpinMode, SlotSpinMode::none);
}

TEST_F(MachineJourney, ALowBetLocksTheGrandJackpotOf1167) {
  StartAt(1167);
  EXPECT_FALSE(Shows("lockGameObject"));
  Tap("BetDecrease");
  WaitFor("lockGameObject");
  Look("locked");
  Tap("BetIncrease");
  WaitUntil("the notice to go", [&] { return !Shows("jackpotMinBetParent"); });
}

// Only in a spin in which she has waited for a reel.
TEST_F(MachineJourney, TheMaidenOf1167KissesARichCollect) {
  StartAt(1167);
  // A kiss is not certain in any one spin, so up to twenty are tried, and the loop ends as soon as
  // one is seen.
  for (int spins = 0; spins < 20 && !Shows("KissAnimator"); ++spins) {
    Spin("collect");
    PlayUntil("a kiss or the end", [&] { return Shows("KissAnimator") || IsAtRest(); });
  }
  // Without a kiss the checks below would have nothing to look at.
  ASSERT_TRUE(Shows("KissAnimator"));
  Run(1.3);
  Look("kiss");
  Run(3);
  EXPECT_FALSE(Shows("KissAnimator"));
  Look("collect");
  PlayToTheEnd();
}

TEST_F(MachineJourney, TheLinkOf1167WaitsForTheCollectOfItsSpin) {
  // Changes the server's answer: a spin that wins the link also gets a collect, made from the
  // table of wins in its bonus. Both then have to be shown for the same spin.
  Prepare(Veteran()).OnSpin([](desk::Spin& spin, desk::Player&) {
    if (spin.answer["isBonusGameWin"].Bool())
      desk::At(spin.answer, "onCollect") = spin.answer["reSpinBonusGame"]["winTable"];
  });
  StartAt(1167);
  Spin("bonus+win");
  WaitForPopup("BONUS_JACKPOT_START_POPUP", 30);
  // The collect has written its win before the link announces itself; an empty text would mean
  // that the link came first.
  EXPECT_NE(game.Read("WinAmountText"), "");
  PlayToTheEnd();
  Play("nothing");
}

TEST_F(MachineJourney, ADoubleThatWasCountedKeepsItsNumberAtTheNextVisit) {
  StartAt(1167);
  Spin("bonus+double");
  PlayUntil("the double", [&] { return !Seat()["bonus"]["doubleIsDue"].Bool(); });
  Run(6);
  LeaveMachine();
  EnterMachine(machine);
  // The number of requests is taken as the condition is made, after the return, so it needs a
  // re-spin of the new visit.
  PlayUntil("a re-spin", [&, asked = server.Asked("slot/spin_bonus_selector_reel").size()] {
    return server.Asked("slot/spin_bonus_selector_reel").size() > asked;
  });
  Run(4);
  auto held = World::Find("Link(Clone)")->GetAllInChildren<Text>(false);
  // At least seven texts must be found, or the loop below could pass without having looked at
  // anything.
  EXPECT_GE(held.size(), 7u);
  // The double has been counted, so its coin must show an amount and not go back to its sign.
  for (auto& text : held) EXPECT_NE(text->Value(), "X2");
  PlayToTheEnd();
}
