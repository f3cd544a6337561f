/*
 * Covers the progress bar of machine 1144: the wheel that multiplies its amount when it is full,
 * and its empty look while the scene opens. The expected figures come from the server's seat and
 * the player's balance.
 */
#include "desk/game/Wallet.h"
#include "engine/basics/Format.h"
#include "engine/drawing/Graphic.h"
#include "journeys/machines/MachineJourney.h"
#include "shell/scenes/VoraSceneManager.h"

GUIDE_TO_MACHINE(1144, .shows = {{"full bar", "PROGRESS_BAR_JACKPOT"}}, .bonusGames = {"full bar"},
                 .complaints = {"Leprechaun spin wheel response is null!"});

TEST_F(MachineJourney, TheWheelOf1144PaysTheBarTimesTheSumOfItsTurns) {
  StartAt(1144);
  Spin("full bar");
  // Both are read after the spin and before the wheel, so the balance grows by the wheel's win
  // alone.
  const std::int64_t prize = Seat()["own"]["amount"].Int(), before = desk::Coins(Player());
  WaitForPopup("PROGRESS_BAR_JACKPOT");
  Tap("stage/SpinBtn");
  Run(7);
  Look("stopped");
  Run(3.6);
  Look("again");
  Tap("SpinAgainBtn");
  Tap("SpinAgainBtn");
  WaitFor("CollectBtn");
  Look("summary");
  const std::int64_t won = desk::Coins(Player()) - before;
  // The multiplier is worked out backwards: a bar of 2,000 that paid 14,000 must read "X7".
  EXPECT_EQ(game.Read("MultiplierAmountText"), "X" + std::to_string(won / prize));
  EXPECT_EQ(game.Read("TotalWinAmountText"), engine::ToText(won, "N0"));
  PlayToTheEnd();
}

TEST_F(MachineJourney, TheBarOf1144IsNotFullWhileTheCurtainOpens) {
  Start();
  VoraSceneManager::MoveToSlot("1144");
  WaitFor("ProgressBarBg");
  auto& material = World::Find("ProgressBarBg")->Get<Graphic>()->material;
  ASSERT_TRUE(material);
  EXPECT_EQ(material->Number("_Fill", 1), 0);
  PlayToTheEnd();
}
