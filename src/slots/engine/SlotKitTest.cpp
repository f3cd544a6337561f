/*
 * Exercises three shared services: random draws by range, the camera view that the server sets for
 * a machine, and the queue of pop-ups held back during a spin. The latter two are singletons, so a
 * test fills them through the same calls as the game and reads the result back.
 */
#include <gtest/gtest.h>

#include "engine/scene/Game.h"
#include "records/GameState.h"
#include "records/design/AppDesign.h"
#include "slots/engine/CameraPerspectiveService.h"
#include "slots/engine/RNGManager.h"
#include "slots/engine/SlotPendingPopups.h"

TEST(SlotKit, EveryGeneratorFillsItsRangeAndStaysInIt) {
  for (auto generator : {pRNGs::RngNativeDotNet, pRNGs::RngMersenneTwister, pRNGs::RngCryptoServiceProvider}) {
    std::set<std::uint32_t> drawn;
    // The upper bound is left out: 1 to 5 gives 1, 2, 3 or 4. With 400 draws, missing one of four
    // equally likely values is practically impossible.
    for (int i = 0; i < 400; ++i) drawn.insert(RNGManager::getRandomRange(generator, 1, 5));
    EXPECT_EQ(drawn, (std::set<std::uint32_t>{1, 2, 3, 4}));
  }
  // Equal bounds leave no value to draw.
  EXPECT_THROW(RNGManager::getRandomRange(pRNGs::RngMersenneTwister, 3, 3), std::out_of_range);
}

TEST(SlotKit, TheServerPlacesTheCameraForEachClassOfScreen) {
  TestGame game;
  GameState::AppDesign = std::make_shared<objectLogic::AppDesign>();
  ASSERT_TRUE(ReadRecord(R"({"managerSettingsUnity": {"slotsCameraDesign": {"settings": [
    {"SlotType": {"Type": "SLOTGAME_1157"},
     "PhoneData": {"CameraPos": {"position": [1, 2, -10]}, "FieldOfVIew": 60},
     "WidePhoneData": {"CameraPos": {"position": [0, 0, -10]}, "FieldOfView": 55},
     "TabletData": {"CameraPos": {"position": [0, 0]}, "FieldOfVIew": 70}},
    {"SlotType": {"Type": "SLOTGAME_1101"}}, {"SlotType": {"Type": "slotgame_1101"}}]}}})",
                         *GameState::AppDesign));
  auto& service = CameraPerspectiveService::Instance();
  service.Initialize();
  auto camera = Object::Make("camera")->Add<Camera>();
  // The height stays 1000, so a width of 1780 is an aspect of 1.78.
  auto viewAt = [&](float width) {
    Screen::SetSize({width, 1000});
    MainCameraViewConfig view;
    if (!service.FindView("slotGame_1157", camera, view)) return std::string("none");
    return fmt::format("{} {} {}", view.ViewType, view.FieldOfView, view.Position.y);
  };
  EXPECT_EQ(viewAt(1780), "Regular Aspect 60 2");
  EXPECT_EQ(viewAt(2170), "Wide Aspect 55 0");
  EXPECT_EQ(viewAt(1330), "none");  // its position is too short
  // Neither two entries that differ only in case and hold no views, nor an unlisted id, give
  // settings.
  EXPECT_FALSE(service.GetSettingsById("slotGame_1101"));
  EXPECT_FALSE(service.GetSettingsById("slotGame_1119"));
}

TEST(SlotKit, APopupThatWaitsForItsSpinGoesWithTheLogin) {
  auto& pending = SlotPendingPopups::Instance();
  // Held first, so that the pop-up waits in the queue.
  pending.HoldUntilShown();
  pending.AddPopup(Popup::New());
  for (auto* service : VoraSingletonSystem::Resetables) service->ResetAppLogic();
  EXPECT_EQ(pending.PendingPopupCount(), 0);
}
