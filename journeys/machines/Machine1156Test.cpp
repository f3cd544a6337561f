// The sticky wins of 1156 and of its twin 1159.
#include <fmt/format.h>

#include "journeys/machines/MachineJourney.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"

GUIDE_TO_MACHINE(1156, .shows = {{"free spins", "ScatterAccumulationBar"}}, .bonusGames = {"free spins"});
GUIDE_TO_MACHINE(1159, .shows = {{"free spins", "ScatterAccumulationBar"}}, .bonusGames = {"free spins"});

namespace {

class StickyWins : public MachineJourney, public testing::WithParamInterface<int> {
 protected:
  // Returns a reference into the player's own record, so what a test writes there changes what the
  // server goes on with. The free spins are cut to one after they have been won, which makes the
  // spin that begins the bonus the last.
  Json& WinBonusInLastFreeSpin() {
    StartAt(GetParam());
    Spin("free spins");
    Json& seat = Player()["seats"].MakeObject()[std::to_string(machine)];
    seat.MakeObject()["left"] = 1;
    PlayUntil("the bonus", [&] { return Shows("ScatterAccumulationBar"); });
    return seat;
  }
};
INSTANTIATE_TEST_SUITE_P(Slots, StickyWins, testing::Values(1156, 1159), testing::PrintToStringParamName());

TEST_P(StickyWins, AFullBarAddsSpinsEvenAfterTheLastOne) {
  Json& seat = WinBonusInLastFreeSpin();
  Run(0.8);
  EXPECT_TRUE(Shows("StickyContainer_1x0"));
  EXPECT_EQ(game.Read("WinAmountText"), "");
  Look("begun");

  // Until a scatter comes, the bar lacks just one and the win seems to grow.
  const Json held = Seat()["bonus"]["held"];
  // Before each further step the seat is put back to two scatters, no win and the cells held at
  // the start. One scatter then fills the bar, and a step's win counts as new. Writing stops as
  // soon as spins are left, so the result stays untouched.
  PlayUntil("more spins", [&] {
    if (Seat()["left"].Int() > 0) return true;
    auto& bonus = seat.MakeObject()["bonus"].MakeObject();
    bonus["scatters"] = 2;
    bonus["won"] = 0;
    bonus["held"] = held;
    return false;
  });
  // Nothing was left before the bar was full, so what is left now is just what the bar has added.
  int won = static_cast<int>(Seat()["left"].Int());
  WaitForReels();
  Run(1);
  Look("flight");
  // The counter on the screen may follow later than the seat, so it is waited for and not compared
  // at once.
  WaitUntil("the counter", [&] { return Slot::instance->freeSpinsLeftSpins == won; });
  PlayToTheEnd();
  // This is a lower bound, as the added spins may win more: with 5 won, at least 1 + 5 = 6 must
  // have been played.
  EXPECT_GE(Seat()["played"].Int(), 1 + won);
  EXPECT_EQ(Seat()["left"].Int(), 0);
  ExpectServersBalance();
}

// The spin that begins a bonus has paid its win, but only the bonus tells it.
TEST_P(StickyWins, ReachTheTopBarWhenTheyAreTold) {
  StartAt(GetParam());
  Spin("free spins+nothing");
  PlayUntil("the bonus", [&] { return Shows("ScatterAccumulationBar"); });
  const std::string before = ShownBalance();
  std::string shown;
  // The balance is noted while the win's text is still empty, so the last note is from just before
  // the win is told. Had the balance risen early, it would differ from the one at the start of the
  // bonus.
  PlayUntil("its win", [&] {
    if (!game.Read("WinAmountText").empty()) return true;
    shown = ShownBalance();
    return false;
  });
  EXPECT_EQ(shown, before);
  Run(1.5);
  bool isSeen = false;
  // Fifteen cells make three rows of five: cell 7 gives 7 / 5 = 1 and 7 % 5 = 2, thus
  // "StickyContainer_1x2". One visible container is enough.
  for (int cell = 0; cell < 15; ++cell) isSeen |= Shows(fmt::format("StickyContainer_{}x{}", cell / 5, cell % 5));
  EXPECT_TRUE(isSeen) << "what has won";
  PlayToTheEnd();
  ExpectServersBalance();
}

TEST_P(StickyWins, FreeSpinsKeepTheirTuneAfterABonusThatWentOn) {
  StartAt(GetParam());
  Spin("free spins");
  PlayUntil("the bonus", [&] { return Shows("ScatterAccumulationBar"); });
  LeaveMachine();
  EnterMachine(machine);
  // The bonus belongs to the first free spin, so a count of two means that it was resumed and
  // finished.
  PlayUntil("the next free spin", [&] { return Seat()["played"].Int() == 2; });
  WaitUntil(
      "their tune", [] { return IsHeard("tune_free"); }, 3);
  PlayToTheEnd();
}

// Also those of 1157 and 1167, which turn the machine's own reels, too.
class BonusOnTheReels : public MachineJourney, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Slots, BonusOnTheReels, testing::Values(1156, 1157, 1159, 1167),
                         testing::PrintToStringParamName());

TEST_P(BonusOnTheReels, WaitsWhileAPopupLiesOverIt) {
  StartAt(GetParam());
  // 1157 and 1167 have an outcome that leads straight to their bonus; the other two reach it
  // through their free spins.
  Spin(machine == 1157 || machine == 1167 ? "bonus" : "free spins");
  // Both kinds of request are added up, as neither a common spin nor a re-spin may start under the
  // pop-up.
  auto spins = [&] { return server.Asked("slot/spin").size() + server.Asked("slot/spin_bonus_selector_reel").size(); };
  PlayUntil("a re-spin", [&] { return !server.Asked("slot/spin_bonus_selector_reel").empty(); });
  Tap("PiggyButton");
  WaitForPopup("PIGGY_BANK");
  Run(1);
  // Counted only when the pop-up has been open for a while, so that a spin asked for as it opened
  // is not held against the machine.
  auto before = spins();
  Run(15);
  EXPECT_EQ(spins(), before);
  Tap("_closeButton");
  // If the bonus had no re-spin left, no further request need come, and the machine comes to rest
  // instead.
  PlayUntil("the next", [&] { return spins() > before || IsAtRest(); });
  PlayToTheEnd();
}

TEST_F(MachineJourney, TheVolcanoOf1159EruptsAnewAndTheFreeSpinsKeepTheirBet) {
  StartAt(1159);
  Spin("free spins");
  WaitForPopup("FREE_SPINS");
  // The break ends the visit while the free spins are still to be played, so the machine must
  // begin them again on entry.
  TakeBreak(601);
  WaitForLobby();
  EnterMachine(machine);
  Run(1);
  // The tap has to fail: free spins are played with the bet that won them.
  EXPECT_ANY_THROW(game.Tap("BetIncrease"));
  PlayToTheEnd();
}

TEST_F(MachineJourney, StopIsDarkWhileTheVolcanoOf1159ThrowsAWild) {
  StartAt(1159);
  Spin("free spins");
  PlayUntil("a thrown wild", [] {
    auto& slot = *Slot::instance;
    // The answer is missing until the server has replied, so it is tested before its wild is read.
    return slot.GetSlotState() == SlotState::spinning && slot.SpinResponse && slot.SpinResponse->randomWildLocation;
  });
  EXPECT_FALSE(World::Find("SpinBtn")->Get<Image>()->takesTouches);
  PlayToTheEnd();
}

TEST_F(MachineJourney, TheBarOf1159KeepsItsScattersForTheNextVisit) {
  StartAt(1159);
  Spin("free spins");
  PlayUntil("the bonus", [&] { return Shows("ScatterAccumulationBar"); });
  // Two scatters are written straight into the server's record, and the next visit has to draw
  // them: two places filled, the third empty.
  desk::At(Player()["seats"], "1159/bonus/scatters") = 2;
  LeaveMachine();
  EnterMachine(machine);
  WaitFor("ScatterAccumulationBar");
  Run(1);
  Look("bar");
  EXPECT_TRUE(Shows("firstSlot/ScatterIcon(Clone)") && Shows("secondSlot/ScatterIcon(Clone)"));
  EXPECT_FALSE(Shows("thirdSlot/ScatterIcon(Clone)"));
  PlayToTheEnd();
}

TEST_P(StickyWins, TheTotalIsRightThoughThePlayerLeftDuringTheLastSpinsBonus) {
  Json& seat = WinBonusInLastFreeSpin();
  // The extra million stands for earlier free spins. A summary that counted just what happened in
  // this visit would fall short of it.
  seat.MakeObject()["won"] = seat["won"].Int() + 1'000'000;  // in the spins before
  LeaveMachine();
  WaitForLobby();
  EnterMachine(machine);
  std::int64_t won = 0;
  PlayUntil("the summary", [&] {
    // The highest total is kept, so the comparison does not depend on what the seat holds once the
    // summary is on the screen.
    won = std::max(won, Seat()["won"].Int());
    return Shows("FREE_SPINS_END");
  });
  EXPECT_EQ(game.Read("RemarksText"), engine::Format("Total Win {0:N0}", won));
  PlayToTheEnd();
}

}  // namespace
