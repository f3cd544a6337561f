/*
 * Drives the banner from its template, with the hooks around it replaced by ones that write to a
 * story. The tests reach levels, let game time pass and compare the story, the texts and the
 * banner's height. They cover the whole run of the banner, the choice of reported levels and the
 * announcement of unlocked machines.
 */
#include "screens/LevelUp.h"

#include "records/ShownScene.h"
#include "records/design/AppDesign.h"
#include "records/design/MachineCatalogue.h"
#include "records/slots/SpinRecords.h"
#include "screens/ScreensRoomTest.h"

namespace {

class LevelUpTest : public ScreensRoomTest {
 protected:
  LevelUpTest() {
    Plug(neighbours::tagPlayer, [this](const std::string& key, const std::string& value, int services) {
      Tell(fmt::format("{}={}:{}", key, value, services));
    });
    Plug(neighbours::payLevelReward, [this](const Ref<Object>&) { Tell("paid"); });
    // Finishes at once, so the banner is hidden in the same step in which the hint is asked for.
    Plug(neighbours::showMaxBetRush, [this](const Action<>& onDone) {
      Tell("rush");
      onDone();
    });
    banner = Object::Copy(Resources::LoadTemplate("LevelUp"), PopupManager::GetCanvas(PopupType::UI))->Get<LevelUp>();
  }

  // Changes the player's own record, from which HideLevelUp later reads the number, and shows the
  // banner with it.
  void Reach(int level) {
    auto& info = *GameState::user->levelInfo;
    info.levelNum = level;
    info.levelUpBonus = 25'000;
    info.nextMaxBet = 1'500'000;
    banner->ShowLevelUp(GameState::user->levelInfo);
  }

  Ref<LevelUp> banner;
};

TEST_F(LevelUpTest, TheBannerComesPaysAndGoes) {
  // Without an outcome PayReward pays nothing, which is why no "paid" turns up in the other tests.
  Plug(neighbours::spinOutcome, [] { return Shared<objectLogic::SpinResponse>::New(); });
  Reach(8);
  EXPECT_EQ(TakeStory(), "level=8:15, LEVEL_UP:13");
  // The slide takes 1 second and the reward is paid at its end.
  game.Run(1.1);
  EXPECT_EQ(game.Read("levelText"), "COMPLETED");
  EXPECT_EQ(game.Read("Reward"), "25,000");
  EXPECT_EQ(game.Read("NewMaxBet"), "1,500,000");
  EXPECT_EQ(banner->GetPlace().LocalPosition().y, 359);
  EXPECT_EQ(TakeStory(), "paid");
  // Covers the stay of 3 seconds and the way back of 0.7.
  game.Run(4);
  EXPECT_EQ(TakeStory(), "rush");
  EXPECT_FALSE(game.Shows("LevelUp(Clone)"));

  // The next level comes while the banner is still on its way.
  Reach(9);
  game.Run(0.5);
  // Level 10 cuts the slide of 9 short: the reward for 9 is paid at once, that for 10 after its
  // own slide, and the hint comes once.
  Reach(10);
  game.Run(6);
  EXPECT_EQ(TakeStory(), "level=9:15, LEVEL_UP:13, level=10:15, LEVEL_UP:13, paid, paid, rush");
  EXPECT_EQ(banner->GetPlace().LocalPosition().y, 760);
}

TEST_F(LevelUpTest, TheServerChoosesTheLevelsToHearOf) {
  GameState::AppDesign = objectLogic::convertFromJSON<objectLogic::AppDesign>(
      R"({"managerSettingsUnity": {"adjustEventsData": {"levelsToSend": [10, 20]}}})");
  Reach(15);
  Reach(20);
  EXPECT_EQ(story, "level=20:15, LEVEL_UP:13");
}

TEST_F(LevelUpTest, TheFirstMachineOfTheLevelIsAnnounced) {
  GameState::managerSlots = objectLogic::convertFromJSON<objectLogic::ManagerSlots>(R"({"unlocksInformation": [
      {"level": 3, "slotsGameId": "1101"}, {"level": 4, "slotsGameId": "1102"}, {"level": 4, "slotsGameId": "1103"}]})");
  ShownScene::currentSceneName = "slotGame_1100";
  Reach(4);
  auto queued = PopupManager::GetAllPopupsByName("UNLOCKED_SLOTS");
  ASSERT_EQ(queued.size(), 1u);
  EXPECT_EQ(queued[0]->prefabObject.As<objectLogic::UnlocksInformation>()->slotsGameId, "1102");

  // The waiting pop-up gets the machine of level 3 in place of 1102, and the count stays at one.
  Reach(3);
  queued = PopupManager::GetAllPopupsByName("UNLOCKED_SLOTS");
  ASSERT_EQ(queued.size(), 1u) << "the last one still waits";
  EXPECT_EQ(queued[0]->prefabObject.As<objectLogic::UnlocksInformation>()->slotsGameId, "1101");

  Plug(neighbours::isUnlockedMachineHeldBack, [] { return true; });
  Reach(4);
  // The one left is the pop-up queued before; the held back machine added none.
  EXPECT_EQ(PopupManager::CheckForPopupsCount(), 1);
}

}  // namespace
