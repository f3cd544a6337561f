/*
 * Plays the hot and red zones, jackpots and free spins of machine 1165. Much of it is about
 * timing: the server has settled a spin when its answer arrives, but balance, meter and panel may
 * show the result only when the reels have told it. Tests therefore note what is shown early, let
 * the game run up to the reveal and compare. Free spins are cut short or continued through the
 * seat, which also gives the numbers for the panel and the total.
 */
#include "engine/basics/Format.h"
#include "journeys/machines/MachineJourney.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/JackpotRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/machines/1165/GemSymbol.h"
#include "slots/machines/1165/HotZoneViews.h"
#include "slots/machines/1165/SlotGame_1165.h"
#include "ui/PopupManager.h"

// The names on the right are what appears on the screen for an outcome; the test of the pop-up
// below looks up its sign here.
GUIDE_TO_MACHINE(1165,
                 .shows = {{"hot zone", "MultiplierBadge"}, {"red zone", "RevealedGem"}, {"jackpot", "BONUS_JACKPOT"}});

TEST_F(MachineJourney, TheMeterOf1165EndsOnAllThatItsZonesHavePaid) {
  StartAt(1165);
  for (const char* outcome : {"hot zone+win", "red zone+win", "red zone+win", "red zone+jackpot"}) {
    Play(outcome);
    Look("zone");
    // The meter must end on the whole win of the spin, with what the zone has added.
    EXPECT_EQ(World::Find("WinAmountText")->Get<Text>()->Value(), ToText(Slot::instance->SpinResponse->totalWin, "N0"))
        << outcome;
    ExpectServersBalance(outcome);
  }
  Play("nothing");
  // The signs of the last zone must be gone once a spin without one is over.
  EXPECT_FALSE(Shows("RevealedGem") || Shows("MultiplierBadge"));
}

TEST_F(MachineJourney, TheBalanceOf1165DoesNotTellWhatItsStonesHide) {
  StartAt(1165);
  Spin("red zone+win");
  WaitUntil("the answer", [] { return bool(Slot::instance->SpinResponse); });
  // Read when the answer is there but the stones are whole: a higher balance would give the win
  // away.
  const std::string withoutWin = ShownBalance();
  PlayUntil("the stones to break", [&] { return Shows("RevealedGem"); });
  EXPECT_EQ(ShownBalance(), withoutWin);
  PlayToTheEnd();
  ExpectServersBalance();
}

TEST_F(MachineJourney, AJackpotUnderAStoneOf1165IsPaidAsItIsCollected) {
  StartAt(1165);
  // The outcome does not always put the jackpot under a stone, so it is played until one was
  // hidden. The checks on the balance hold in either case.
  for (bool wasHidden = false; !wasHidden;) {
    Spin("red zone+jackpot");
    WaitUntil("the answer", [] { return bool(Slot::instance->SpinResponse); });
    Run(0.1);
    const std::string withoutWin = ShownBalance();
    wasHidden = std::ranges::any_of(Slot::instance->SpinResponse->hotZoneData->redHotZoneDataArray,
                                    [](const auto& win) { return win.isJackpotWin; });
    PlayUntil("the jackpot", [&] { return Shows("BONUS_JACKPOT"); });
    Run(1);
    // Even with the jackpot's pop-up in sight the balance waits, as the amount is paid when it is
    // collected.
    EXPECT_EQ(ShownBalance(), withoutWin);
    PlayToTheEnd();
    ExpectServersBalance();
  }
}

TEST_F(MachineJourney, JackpotsThatTheBetCannotWinPassDarkOnTheReelsOf1165) {
  StartAt(1165);
  while (Slot::instance->refs.credits->totalBet() >= Slot::instance->Settings->minBetQualifiedArray.at(1))
    Tap("BetDecrease");
  // One spin at the lower bet comes first, and the shades are gathered after it.
  Play("nothing");
  std::set<float> shades;
  for (int spin = 0; spin < 4; ++spin) {
    Spin("nothing");
    // Looks at the symbols every 0.02 seconds for 200 * 0.02 = 4 seconds, so those that just pass
    // by are seen as well as those that stop.
    for (int frame = 0; frame < 200; ++frame) {
      Run(0.02);
      for (auto& gem : World::FindAll<JackpotSymbol>())
        if (gem->IsActiveAndEnabled() && gem->Get<SlotSymbol>()->symbolIndex >= 5)
          shades.insert(gem->Get<SpriteRenderer>()->color.r);
    }
  }
  // One single shade must have been found. The check also fails if no such symbol came by, as the
  // set would be empty.
  EXPECT_THAT(shades, testing::ElementsAre(0.25f));
}

TEST_F(MachineJourney, EachJackpotOf1165HasANameOfItsOwn) {
  StartAt(1165);
  // With the highest bet none of the jackpots is out of reach.
  Tap("MaxBet");
  for (int jackpot = 2; jackpot <= 5; ++jackpot) {
    Spin(fmt::format("jackpot {}+big win", jackpot));
    PlayUntil("the jackpot", [&] { return Shows("BONUS_JACKPOT"); });
    Run(1);
    Look("jackpot");
    PlayToTheEnd();
    ExpectServersBalance();
  }
}

TEST_F(MachineJourney, APopupThatClosesDuringARedZoneOf1165StartsNoFreeSpin) {
  StartAt(1165);
  Spin("free spins");
  desk::AskFor(Player(), "red zone+win");
  PlayUntil("the stones to break", [&] { return Shows("RevealedGem"); });
  Color zone = World::FindFirst<HotZoneView>()->Get<SpriteRenderer>()->color;
  // More red than blue tells that the zone has the colour of a red one.
  EXPECT_GT(zone.r, zone.b);
  // Called directly, as if a pop-up had just closed. It must not start the next free spin while
  // the stones are breaking.
  PopupManager::CheckForPopups();
  Run(3);
  EXPECT_EQ(Seat()["played"].Int(), 1);
  PlayToTheEnd();
}

TEST_F(MachineJourney, ThePanelOf1165CountsFreeSpinsThatGoOnFromTheirStart) {
  StartAt(1165);
  Spin("free spins");
  PlayUntil("free spins", [] { return Slot::instance->mode == SlotMode::freeSpins; });
  LeaveMachine();
  EnterMachine(machine);
  PlayUntil("the way there", [] { return Slot::instance->Get<SlotGame_1165>()->IsCurrentlyInFreeSpinsMode(); });
  EXPECT_EQ(game.Read("_freeSpinsTextField"), fmt::format("FREE SPINS: {}", Seat()["left"].Int()));
  PlayToTheEnd();
}

TEST_F(MachineJourney, TheTotalOfTheFreeSpinsOf1165GrowsAlsoAtTheNextVisit) {
  StartAt(1165);
  Spin("free spins");
  // Four spins leave one after the three wins, so the total is read before the summary.
  desk::At(Player()["seats"], "1165/left") = 4;
  for (int spin = 0; spin < 3; ++spin) desk::AskFor(Player(), "win");
  PlayUntil("the first free spin", [&] { return Seat()["played"].Int() == 1; });
  WaitForReels();
  LeaveMachine();
  EnterMachine(machine);
  PlayUntil("the third", [&] { return Seat()["played"].Int() == 3; });
  // The total has to include the win from the visit before, not just those since the return.
  WaitForText("RemarksText", Format("Total Win {0:N0}", Seat()["won"].Int()), 6);
  // Still the third spin: the text was right before the next one began.
  EXPECT_EQ(Seat()["played"].Int(), 3);
  PlayToTheEnd();
}

TEST_F(MachineJourney, ThePanelOf1165AddsSpinsThatAreWonAgainOnceTheyAreTold) {
  StartAt(1165);
  Spin("free spins");
  for (const char* next : {"nothing", "free spins"}) desk::AskFor(Player(), next);
  // The same pop-up also announces the first free spins. The mode tells the two apart, as it
  // changes only after that one.
  PlayUntil("more spins", [&] { return Slot::instance->mode == SlotMode::freeSpins && Shows("FREE_SPINS"); });
  int won = Slot::instance->SpinResponse->isFreeSpinsWin;
  // The seat has the new spins already, the panel not yet: with 11 left, 5 of them new, it must
  // show 6.
  EXPECT_EQ(game.Read("_freeSpinsTextField"), fmt::format("FREE SPINS: {}", Seat()["left"].Int() - won));
  PlayToTheEnd();
}

// The red zone, and the royal match of 1164.
class ShowOnTheReels : public MachineJourney, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Slots, ShowOnTheReels, testing::Values(1164, 1165), testing::PrintToStringParamName());

TEST_P(ShowOnTheReels, WaitsWhileAPopupLiesOverIt) {
  StartAt(GetParam());
  const std::string feature = machine == 1164 ? "royal match" : "red zone",
                    sign = MachineGuide::Of(machine).shows[feature];
  Spin(feature);
  Tap("PiggyButton");
  WaitForPopup("PIGGY_BANK");
  Run(15);
  // The feature has been won, but its sign must not appear while the pop-up covers the reels.
  EXPECT_FALSE(Shows(sign));
  Tap("_closeButton");
  PlayUntil(sign, [&] { return Shows(sign); });
  PlayToTheEnd();
  ExpectServersBalance();
}
