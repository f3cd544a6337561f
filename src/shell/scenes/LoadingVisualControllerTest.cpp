// What the player sees while the game starts.
#include "shell/scenes/LoadingVisualController.h"

#include "core/VoraAppBuildDataManager.h"
#include "engine/motion/Animator.h"
#include "shell/scenes/ScenesRoomTest.h"

using Features::LoadingScreen::Base::LoadingVisualController;
using Features::LoadingScreen::Zel::ZelVisualLoadingController;

namespace {

class LoadingScreenTest : public ScenesRoomTest {
 protected:
  Ref<LoadingVisualController> Show(const Ref<Object>& original) {
    auto screen = Object::Copy(original, World::Find("System"))->Get<LoadingVisualController>();
    // Tests read the flags' effect through the screen alone; the event is counted, because the
    // screen itself is gone by the time it could be asked.
    screen->OnDisablingLoadingScreenEvent = [this] { ++ends; };
    return screen;
  }
  Ref<LoadingVisualController> ShowOwn() {
    return Show(VoraAppBuildDataManager::LoadTOutOfCurrentAppRscFolder("VisualLoader_Controller"));
  }
  int ends = 0;
};

TEST_F(LoadingScreenTest, GoesAsFarAsTheStartAndEndsWithTheLobby) {
  auto screen = ShowOwn();
  game.Run(1);
  // At 0.003 a frame, 60 frames in the second give 0.18.
  EXPECT_EQ(game.Read("percentage"), "18%");
  // Twenty seconds would fill the bar several times over, so what is read afterwards is the limit
  // of the stage and not the speed.
  game.Run(20);
  EXPECT_EQ(game.Read("percentage"), "40%") << "the server has not answered yet";
  GameState::isGameResourceReadyToLoad = true;
  game.Run(20);
  EXPECT_EQ(game.Read("percentage"), "80%") << "nobody is logged in yet";
  GameState::isConnected = true;
  game.Run(1);
  // The base would hold the bar at 95% here, as the lobby is not complete. The 100% comes from
  // finishedLoading, which the connection sets.
  EXPECT_EQ(game.Read("percentage"), "100%");
  EXPECT_EQ(World::Find("SlotsMachinesAnimator")->Get<Animator>()->Playing(), "");
  EXPECT_TRUE(screen);

  float outro = World::Find("LoadingScreenAnimator")->Get<Animator>()->ClipLength("LoadingScreen_Outro");
  EXPECT_GT(outro, 0);
  GameState::LoadingLobbyComplete = true;
  // The end is caught between two moments, 0.1 seconds before the outro is over and 0.1 seconds
  // after it. The slack leaves room for the frames spent on waiting until the lobby is drawn.
  game.Run(outro - 0.1);
  EXPECT_EQ(ends, 0);
  game.Run(0.2);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(screen);
}

TEST_F(LoadingScreenTest, RoundsHalvesToTheEvenNeighbour) {
  auto screen = ShowOwn()->Get<ZelVisualLoadingController>();
  // The first two lie exactly between whole numbers and go to the even one, 99.6 is rounded up,
  // and 130 is held at 100.
  for (auto [percentage, text] : {std::pair{2.5f, "2%"}, {3.5f, "4%"}, {99.6f, "100%"}, {130.f, "100%"}}) {
    screen->SetPercentage(percentage);
    EXPECT_EQ(game.Read("percentage"), text);
  }
}

TEST_F(LoadingScreenTest, WearsTheLooksThatTheServerWants) {
  // showBackgroundObjectsImages is not set here, and the slot machine is expected to vanish for
  // that reason once the looks are applied.
  auto looks = Shared<objectLogic::UserLobbyDesignData>::New();
  looks->showLogoImage = true;
  looks->logoDynamicImage = "https://pictures.test/General/crown.svg";
  // No picture comes from this address, which tries the path where the old image has to be shown
  // again.
  looks->loaderDynamicBackground = "https://pictures.test/General/nothing.svg";
  GameState::AppDesign = std::make_shared<objectLogic::AppDesign>();
  GameState::AppDesign->managerDesignUnity = Shared<objectLogic::ManagerDesignUnity>::New();
  GameState::AppDesign->managerDesignUnity->userLobbyDesign = Shared<objectLogic::UserLobbyDesign>::New();
  GameState::AppDesign->managerDesignUnity->userLobbyDesign->newUser = looks;
  ShowOwn();
  auto title = World::Find("title")->Get<Image>();
  auto ownTitle = title->sprite;
  // The design is already there, but it must not be applied before the resources are ready, so the
  // machine still shows after this frame.
  game.Frame();
  EXPECT_TRUE(game.Shows("SlotsMachinesAnimator"));
  GameState::isGameResourceReadyToLoad = true;
  game.Run(0.5);
  EXPECT_TRUE(game.Shows("title"));
  EXPECT_NE(title->sprite, ownTitle);
  EXPECT_TRUE(game.Shows("DynamicBackgroundImage")) << "without a picture it hides nothing";
  EXPECT_FALSE(game.Shows("SlotsMachinesAnimator"));
}

TEST_F(LoadingScreenTest, TheFadingOneTellsItsEndAsWell) {
  // A minimal screen with only the bar that the base fills in each frame. Both optional pictures
  // are "none", which LoadDynamicImage has to bear.
  auto screen = Show(Template::FromText(R"xml(
    <object name="fading" component="TamVisualLoadingController FadeGroup" DynamicLogoImage="none"
            DynamicBackgroundImage="none"><image name="fillAmountImage"/></object>)xml",
                                        "fading.xml"));
  GameState::isGameResourceReadyToLoad = GameState::LoadingLobbyComplete = true;
  // The fade takes 0.6 seconds: after 0.5 it is still running, after 0.8 it is over and Close has
  // been called.
  game.Run(0.5);
  EXPECT_EQ(ends, 0);
  game.Run(0.3);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(screen);
}

}  // namespace
