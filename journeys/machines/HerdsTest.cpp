/*
 * Plays the same jackpot spin on three machines and adds free spins to running ones on the third,
 * checking what each feature leaves on screen. The herd test notes a symbol's place, looks at the
 * reels once they stop, then plays on and compares the place again.
 */
#include "journeys/machines/MachineJourney.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"

GUIDE_TO_MACHINE(1145, .shows = {{"stampede", "Herd"}});
GUIDE_TO_MACHINE(1160, .shows = {{"stampede", "Herd"}});
GUIDE_TO_MACHINE(1166, .shows = {{"stampede", "Herd"}});

namespace {

class Herd : public MachineJourney, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Slots, Herd, testing::Values(1145, 1160, 1166), testing::PrintToStringParamName());

TEST_P(Herd, KeepsTheLastReelWaitingSpreadsOverAllAndLeavesTheCabinetWhereItWas) {
  StartAt(GetParam());
  Ref<Slot> slot = Slot::instance;
  // Taken before the feature starts, because the last checks want this cell back within 0.5 on
  // both axes.
  const Vec2 cell = slot->GetMPFSymbol(2, 1)->place.WorldPosition();
  // A win comes first so that WinAmountText has an amount to lose; otherwise finding it empty
  // during the jackpot would prove little.
  Play("win");
  Spin("jackpot");
  WaitUntil("the last reel to anticipate", [&] { return slot->ReelAt(4)->anticipation; });
  Look("anticipation");
  WaitForReels();
  Run(0.8);
  Look("herd");
  for (auto& [key, reel] : slot->reels) EXPECT_TRUE(reel->spreadedSymbol) << key;
  EXPECT_EQ(game.Shows("JackpotWinnerText"), machine != 1166);
  EXPECT_EQ(game.Read("WinAmountText"), "") << "of the spin before";

  PlayToTheEnd();
  Play("nothing");
  EXPECT_FALSE(game.Shows("Herd"));
  EXPECT_TRUE(game.Shows("JackpotAmountText"));
  Vec2 now = slot->GetMPFSymbol(2, 1)->place.WorldPosition();
  EXPECT_NEAR(now.x, cell.x, 0.5);
  EXPECT_NEAR(now.y, cell.y, 0.5);
}

TEST_F(MachineJourney, MoreFreeSpinsLeaveTheSkyOf1166Glowing) {
  StartAt(1166);
  auto glow = [sky = World::Find("bgAnimator")->Get<FadeGroup>()] { return sky->Alpha(); };
  Spin("free spins");
  PlayUntil("the glow", [&] { return glow() == 1; });
  desk::AskFor(Player(), "free spins");
  WaitForPopup("FREE_SPINS", 60);
  PlayUntil("them to go on", [] { return NamesOfPopups().empty(); });
  Run(0.1);
  EXPECT_EQ(glow(), 1);
}

}  // namespace
