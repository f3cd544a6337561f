// The parts of the first scene that others call.
#include "shell/scenes/MainCanvas.h"

#include "records/PlayState.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/MainCameraFieldView.h"
#include "shell/scenes/Neighbours.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/scenes/ScenesRoomTest.h"
#include "shell/scenes/VoraSceneManager.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

using FirstSceneTest = ScenesRoomTest;

// Checks that the cover is lifted in time by itself, and that each new call replaces the timer of
// the one before.
TEST_F(FirstSceneTest, TheOverlayNeverStays) {
  auto canvas = MainCanvas::instance;
  canvas->ShowHideLoadingScreen(true);
  // Just short of DEFAULT_TIMEOUT, which is 10 seconds, because no timeout was given.
  game.Run(9.9);
  EXPECT_TRUE(game.Shows("LoadingScreen"));
  canvas->ShowHideLoadingScreen(true, 3);  // begins anew
  // With the first timer still running, the cover would fall 0.1 seconds into this stretch and
  // leave an error.
  game.Run(2.9);
  EXPECT_TRUE(game.Shows("LoadingScreen"));
  EXPECT_THAT(errors, IsEmpty());
  game.Run(0.2);
  EXPECT_FALSE(game.Shows("LoadingScreen"));
  EXPECT_THAT(errors, ElementsAre(HasSubstr("Timed out for waiting on loading screen. Stack Trace : ")));

  canvas->ShowHideLoadingScreen(true, 3);
  // Hidden at once, without any frame between, so the shade has to be up within the same call.
  canvas->ShowHideLoadingScreen(false);
  EXPECT_TRUE(game.Shows("leavingShade")) << "the lobby would light up before the next pop-up darkens it";
  game.Run(2);
  EXPECT_FALSE(game.Shows("leavingShade"));
  canvas->ShowHideLoadingScreen(true, 3);
  // The timer started before the hiding would have run out in this stretch, at 3 of 4 seconds. The
  // cover still stands, so it was really stopped.
  game.Run(2);
  EXPECT_TRUE(game.Shows("LoadingScreen"));
}

// The two reasons to cover are raised and dropped in both orders. The cover stays as long as one
// of them holds.
TEST_F(FirstSceneTest, WhoeverWaitsLiftsNoOthersCover) {
  auto canvas = MainCanvas::instance;
  canvas->ShowHideLoadingScreen(true, 5);
  canvas->CoverForWait(true);
  canvas->CoverForWait(false);
  EXPECT_TRUE(game.Shows("LoadingScreen"));
  canvas->CoverForWait(true);
  canvas->ShowHideLoadingScreen(false);
  EXPECT_TRUE(game.Shows("LoadingScreen"));
  canvas->CoverForWait(false);
  EXPECT_FALSE(game.Shows("LoadingScreen"));
}

TEST_F(FirstSceneTest, TheRegistryKnowsTheFirstOfEachKind) {
  EXPECT_EQ(ReferencerProvider::GetMonoRefByType<MainCanvas>(Mono_References::MainCanvas), MainCanvas::instance);
  EXPECT_FALSE(ReferencerProvider::GetMonoRefByType<MainCanvas>(Mono_References::Header)) << "the second one fits";
  EXPECT_FALSE(ReferencerProvider::GetMonoRefByType<Component>(Mono_References::LoungeListener));
  EXPECT_EQ(ReferencerProvider::ManagerAssetsBundle(), ReferencerProvider::ManagerAssetsBundle());
}

// The size of a screen and the view expected on it. x is in machine units and is multiplied by
// MachineUnit before it is compared.
struct ScreenShape {
  Vec2 size;
  float fieldOfView;
  float x;
};
class MachineViewTest : public FirstSceneTest, public testing::WithParamInterface<ScreenShape> {};

TEST_P(MachineViewTest, SuitsTheScreen) {
  auto camera = MainCameraFieldView::Instance->SlotCamera();
  // The row names the machine and nothing else, so the expected numbers are the defaults of
  // CameraSlotsSetup. Its capitals also show that the case of the letters does not matter when the
  // machine is looked up.
  Template::Find("CameraSlotsSetup")->Get<CameraSlotsSetup>()->slotSetups = {{.SlotType = "SLOTGAME_1119"}};
  Screen::SetSize(GetParam().size);
  ShownScene::currentSceneName = "SlotGame_1119";
  GameState::RecentSlotSceneID = "1119";
  ShownScene::MovedScene("SlotGame_1119");
  EXPECT_NEAR(camera->FieldOfView(), GetParam().fieldOfView, 0.01f);
  EXPECT_NEAR(camera->GetPlace().WorldPosition().x, GetParam().x * MainCameraFieldView::MachineUnit, 0.01f);

  // RecentSlotSceneID is still 1119, so the expected name is "slotGame_1119" and this scene must
  // leave the view alone.
  ShownScene::MovedScene("slotGame_5");  // nobody asked for that one
  EXPECT_NEAR(camera->FieldOfView(), GetParam().fieldOfView, 0.01f);
  ShownScene::currentSceneName = "lobby";
  ShownScene::MovedScene("lobby");
  // Back to the field of view that the camera had when it was created.
  EXPECT_NEAR(camera->FieldOfView(), 60, 0.01f);
}

// The sizes stand on both sides of the two borders: a width of 1.9 times the height is still wide
// and 1.899 is not, while 1.7 is still regular and 1.699 gets the third view.
INSTANTIATE_TEST_SUITE_P(Screens, MachineViewTest,
                         testing::Values(ScreenShape{{1900, 1000}, 58, 0}, ScreenShape{{1899, 1000}, 60.1f, 0},
                                         ScreenShape{{1700, 1000}, 60.1f, 0}, ScreenShape{{1699, 1000}, 67.5f, -0.5f}));

TEST_F(FirstSceneTest, TheServerSaysHowAMachineIsSeenInTheLounge) {
  PlayState::isInLounge = true;
  neighbours::loungeModelName.Plug([] { return "12-mermaid_room"; });
  // The answer is true only for the name without the suffix, so the test fails if the reskin's
  // full name is used for the search.
  neighbours::findMachineView.Plug([](const std::string& machine, const Ref<Camera>&, MainCameraViewConfig& view) {
    view = {"Regular Aspect", {1, 2, -20}, 60};
    return machine == "slotGame_1137";
  });
  auto camera = MainCameraFieldView::Instance->SlotCamera();
  ShownScene::currentSceneName = "slotGame_1137_mermaidreskin";
  GameState::RecentSlotSceneID = "1137";
  ShownScene::MovedScene(ShownScene::currentSceneName);
  // The flag and the hooks are shared by the whole program, so they are put back before anything
  // is checked.
  PlayState::isInLounge = false;
  neighbours::loungeModelName.Unplug();
  neighbours::findMachineView.Unplug();
  EXPECT_EQ(camera->GetPlace().WorldPosition(), (Vec2{1, 2} * MainCameraFieldView::MachineUnit));
  // The view's z is -20, and 10 / 20 gives 0.5.
  EXPECT_NEAR(camera->zoom, 0.5f, 0.001f) << "from twice as far away";
}

}  // namespace
