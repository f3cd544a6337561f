// From the lobby into a machine and back, and what can go wrong on the way.
#include "records/PlayState.h"
#include "shell/scenes/VoraSceneManager.h"

#include "core/StartState.h"
#include "engine/motion/Routine.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Canvas.h"
#include "engine/scene/Scenes.h"
#include "records/design/MachineCatalogue.h"
#include "shell/scenes/ScenesRoomTest.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class SceneSwitchTest : public ScenesRoomTest {
 protected:
  // The three events write into one story, so tests check what happened and in which order. The
  // word curtain means that the loading screen has come or gone.
  SceneSwitchTest() {
    VoraSceneManager::MovedScene.Add(&listener, [this](const std::string& scene) { story += scene + " "; });
    VoraSceneManager::MoveSceneFailed.Add(&listener, [this] { story += "failed "; });
    VoraSceneManager::OnFinishedLoadingScene.Add(&listener, [this] { story += "curtain "; });
  }
  ~SceneSwitchTest() override {
    // The events are static and outlive this fixture, whose story the handlers write to.
    VoraSceneManager::MovedScene.RemoveAllOf(&listener);
    VoraSceneManager::MoveSceneFailed.RemoveAllOf(&listener);
    VoraSceneManager::OnFinishedLoadingScene.RemoveAllOf(&listener);
  }

  // Hands out the story and empties it, so each check sees just what came since the last.
  std::string Told() { return std::exchange(story, {}); }
  // Up as in a theatre: the loading screen is out of sight.
  bool IsCurtainUp() { return !game.Shows("LoadingScene_Popup(Clone)"); }
  // A whole round trip: the machine comes, the test tells in its place that it can be seen, and
  // the player goes back to the lobby.
  void VisitMachine() {
    VoraSceneManager::SwitchScene(MainScene::Slot, "7");
    game.Run(2);
    VoraSceneManager::ToggleLoadingScreenEvent();
    game.Run(2);
    VoraSceneManager::SwitchScene(MainScene::lobby);
    game.Run(3);
  }

  struct Listener : Living {
  } listener;
  std::string story;
};

TEST_F(SceneSwitchTest, AMachineComesBehindTheCurtainAndIsSeenOnceItIsReady) {
  EXPECT_TRUE(VoraSceneManager::IsLobby());
  VoraSceneManager::SwitchScene(MainScene::Slot, "7");
  EXPECT_TRUE(game.Shows("Lobby"));
  game.Run(2);
  EXPECT_EQ(Told(), "curtain slotGame_7 ");
  EXPECT_THAT(Scenes::Loaded(), ElementsAre("lobby", "slotGame_7"));
  EXPECT_TRUE(VoraSceneManager::IsSlot());
  EXPECT_FALSE(game.Shows("Lobby"));
  EXPECT_FALSE(IsCurtainUp());
  VoraSceneManager::ToggleLoadingScreenEvent();
  game.Run(2);
  EXPECT_EQ(Told(), "curtain ");
  EXPECT_TRUE(IsCurtainUp());
  EXPECT_EQ(Camera::Of(*World::Find("reels")), Camera::Find("machine"));

  VoraSceneManager::SwitchScene(MainScene::lobby);
  game.Run(3);
  // The lobby needs no loading, so it arrives within the end of the intro, before the first
  // curtain is told; the second is the outro.
  EXPECT_EQ(Told(), "lobby curtain curtain ");
  EXPECT_THAT(Scenes::Loaded(), ElementsAre("lobby"));
  EXPECT_TRUE(game.Shows("Lobby"));
  EXPECT_TRUE(IsCurtainUp());
}

TEST_F(SceneSwitchTest, MachinesLeaveNothingBehind) {
  // The first visit builds what is kept, such as the loading screen, so counting starts after it.
  VisitMachine();
  auto count = [] {
    return std::vector{World::CountObjects(), Jobs::Count(), Tweens::Count(), Routines::Count(), Texture::CountAlive()};
  };
  auto before = count();
  for (int i = 0; i < 5; ++i) VisitMachine();
  EXPECT_EQ(count(), before);
}

TEST_F(SceneSwitchTest, TheLastWishCounts) {
  VoraSceneManager::SwitchScene(MainScene::Slot, "7");
  // Too short for the intro to end: the new wish just replaces the name, and one curtain leads to
  // 1128.
  game.Run(0.1);
  VoraSceneManager::SwitchScene(MainScene::Slot, "1128");
  game.Run(2);
  EXPECT_EQ(Told(), "curtain slotGame_1128 ");
  // The loop below runs to the end of the intro, when the machine's load has just begun.
  VoraSceneManager::SwitchScene(MainScene::Slot, "7");
  while (Told().empty()) game.Frame();
  VoraSceneManager::SwitchScene(MainScene::lobby);  // while the machine is being loaded
  game.Run(3);
  EXPECT_THAT(Scenes::Loaded(), ElementsAre("lobby"));
  EXPECT_EQ(Told(), "lobby curtain curtain ");
}

// A machine tells that it can be seen some seconds after it came, when the player may long be on the way home.
TEST_F(SceneSwitchTest, WhoLeavesBeforeTheMachineIsSeenComesHome) {
  // The late signal comes 0 to just under 2 seconds after leaving, in steps of 0.05, so that it
  // meets the intro and what follows it.
  for (double seconds = 0; seconds < 2; seconds += 0.05) {
    VoraSceneManager::SwitchScene(MainScene::Slot, "7");
    game.Run(2);
    VoraSceneManager::SwitchScene(MainScene::lobby);
    game.Run(seconds);
    VoraSceneManager::ToggleLoadingScreenEvent();
    game.Run(5);
    ASSERT_TRUE(VoraSceneManager::IsLobby()) << seconds;
    ASSERT_TRUE(IsCurtainUp()) << seconds;
  }
}

TEST_F(SceneSwitchTest, WhatCantBeLoadedLeadsBackToTheLobby) {
  VoraSceneManager::SwitchScene(MainScene::Slot, "7");
  game.Run(2);
  VoraSceneManager::SwitchScene(MainScene::Slot, "404");
  game.Run(3);
  // The second curtain is the intro on the way to 404; then the load fails, the lobby arrives and
  // the outro ends.
  EXPECT_EQ(Told(), "curtain slotGame_7 curtain failed lobby curtain ");
  EXPECT_THAT(errors, testing::Contains(HasSubstr("VoraSceneManager: Could not load Scene slotGame_404")));
  EXPECT_TRUE(game.Shows("Lobby"));
  EXPECT_TRUE(IsCurtainUp());

  // The lounge's package is not there, and nobody says so.
  PlayState::isInLounge = true;
  // With the flag set, the lobby becomes the Lounge inside this call, so the flag can be cleared
  // right after.
  VoraSceneManager::SwitchScene(MainScene::lobby);
  PlayState::isInLounge = false;
  game.Run(14);
  EXPECT_EQ(Told(), "curtain ");
  // The watchdog runs out in Load, so the lounge is given up.
  game.Run(4);
  EXPECT_EQ(Told(), "failed lobby curtain ");
  EXPECT_TRUE(IsCurtainUp());
}

TEST_F(SceneSwitchTest, ACurtainThatNobodyOpensOpensByItself) {
  VoraSceneManager::SwitchScene(MainScene::Slot, "7");
  game.Run(14.9);
  auto reels = World::Find("reels");
  EXPECT_FALSE(IsCurtainUp());
  game.Run(2);
  EXPECT_TRUE(IsCurtainUp());
  // Here the watchdog ran out in Ready, so only the screen goes and the machine stays loaded.
  EXPECT_EQ(World::Find("reels"), reels) << "the machine was loaded again";
  EXPECT_THAT(errors, testing::Contains(HasSubstr("loading screen was not disabled automatically")));
  Told();
  // The screen is gone, so no outro is played, but its end is still told.
  VoraSceneManager::ToggleLoadingScreenEvent();  // the machine is ready at last
  game.Run(2);
  EXPECT_EQ(Told(), "curtain ") << "it waits for this to resume its bonus";
}

TEST_F(SceneSwitchTest, ANewLoginClosesEveryOtherScene) {
  VoraSceneManager::SwitchScene(MainScene::Slot, "7");
  game.Run(2);
  // Loaded past the manager, so it is neither its current nor its next scene; the login must find
  // it among those loaded.
  Scenes::LoadNow("slotGame_1128");
  Told();
  StartState::OnUserReLogin.Raise();
  EXPECT_THAT(Scenes::Loaded(), ElementsAre("lobby"));
  EXPECT_TRUE(VoraSceneManager::IsLobby());
  game.Run(3);
  EXPECT_EQ(Told(), "lobby curtain curtain ");
  EXPECT_TRUE(IsCurtainUp());

  VoraSceneManager::SwitchScene(MainScene::Slot, "7");
  while (Told().empty()) game.Frame();
  Scenes::OnLoaded.Add(&listener, [this](auto& scene) { story += "loaded " + scene; });
  StartState::OnUserReLogin.Raise();  // while the machine is being loaded
  game.Run(3);
  Scenes::OnLoaded.RemoveAllOf(&listener);
  EXPECT_EQ(Told(), "lobby curtain curtain ");
}

TEST_F(SceneSwitchTest, TheRecentMachineIsOpenedAgain) {
  VoraSceneManager::MoveToRecentSlot();
  game.Run(2);
  EXPECT_EQ(VoraSceneManager::currentSceneName, "slotGame_1128");
  GameState::RecentSlotSceneID = "7";
  // IsSlot ends the call before the new id is read.
  VoraSceneManager::MoveToRecentSlot();
  game.Run(2);
  EXPECT_EQ(VoraSceneManager::currentSceneName, "slotGame_1128") << "the player sits at a machine";
}

}  // namespace
