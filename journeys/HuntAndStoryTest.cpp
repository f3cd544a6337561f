#include "features/hunt/SlotHuntViews.h"
#include "features/story/VoraBookController.h"
#include "journeys/machines/MachineJourney.h"
#include "records/PlayState.h"

namespace {

class Hunt : public MachineJourney {};

TEST_F(Hunt, ThreeItemsWinAGift) {
  Start(Veteran({"slot hunt"}));
  WaitFor("SlotHuntIndicator(Clone)");
  EnterMachine(machine = 1101);
  Tap("SlotHuntSideButton/Button");
  Player()["huntItemsNext"] = 3;
  Spin("nothing");
  WaitUntil("the items", [] { return World::FindAll<SlotHuntItemCollectible>().size() == 3; });
  Run(1.2);
  Look("items");
  WaitForPopup("SLOT_HUNT_COLLECT_GIFTS_POPUP");
  Run(2);
  Look("gift");
  Tap("_claimButton");
  WaitForNoPopup();
  LeaveMachine();
  EXPECT_FALSE(World::Find("SlotHuntSideButton"));
}

TEST(HuntMeter, FillsBetweenTheQualifiedBets) {
  std::pair<int, std::optional<float>> cases[] = {{50, {}}, {100, 0}, {300, 0.5f}, {900, 1}};
  for (auto [bet, chance] : cases) EXPECT_EQ(SlotHuntSideButtonWidget::ChanceOf(bet, {500, 0, 100}), chance) << bet;
}

class Story : public MachineJourney {
 protected:
  void Turn(const std::string& button) {
    Tap(button);
    Run(1.2);
    Look("page");
  }
};

TEST_F(Story, AChapterIsReadPlayedAndPaid) {
  Start();
  VoraStoryBook::VoraBookController::Open();
  for (auto button : {"beginButton", "easy", "nextBtn", "nextBtn", "nextBtn"}) Turn(button);
  Tap("startBtn");
  machine = 1101;
  Tap("playButton", 40);
  EXPECT_EQ(PlayState::storyId, "the-missing-crown");
  for (auto& task : Player()["storyTasks"].MakeList()) desk::At(task, "numLeft") = 1;
  Look("tasks");
  Spin("win");
  WaitForPopup("FINISHED_CHAPTER");
  Tap("chapterCollect");
  WaitForPopup("VORA_STORY");
  Turn("backBtn");
  EXPECT_FALSE(PlayState::isInStory);
  EXPECT_FALSE(World::Find("startBtn")->IsActive());
  Tap("leaveBook");
}

TEST_F(Story, TheEndPaysAfterARefusal) {
  Prepare();
  Player()["storyDifficulty"] = 2;
  Player()["storyPage"] = 15;
  Player()["storyPrize"] = 9'000'000;
  Start();
  VoraStoryBook::VoraBookController::Open();
  Provoke("story");
  server.Misbehave("collect_story_finish", desk::Fault::Refusal(500).Times(1));
  for (int attempt = 0; attempt < 2; ++attempt) Turn("finishPage/collectButton");
  WaitForNoPopup();
  EXPECT_EQ(Player()["storiesFinished"].Int(), 1);
}

}  // namespace
