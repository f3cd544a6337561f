/*
 * Checks how a canvas sizes itself to the screen and how points travel between world and screen,
 * with and without a camera. The tests set the size of Screen, fit the canvases and compare sizes
 * and points within a small tolerance. Screen and World are shared by the whole program, so the
 * fixture puts both back after a test.
 */
#include "engine/scene/Canvas.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

void ExpectNear(Vec2 a, Vec2 b, float error = 0.05f) {
  EXPECT_NEAR(a.x, b.x, error);
  EXPECT_NEAR(a.y, b.y, error);
}

class CanvasTest : public testing::Test {
 protected:
  void TearDown() override {
    World::Clear();
    Screen::SetSize({1280, 720});
  }
};

TEST_F(CanvasTest, CoversEveryScreen) {
  struct Case {
    const char* device;
    Vec2 screen;
    float matchHeight;
    Vec2 canvas;
  };
  // A blend of 1 keeps the height at 1080, 0 keeps the width at 1920, and 0.5 gives the geometric
  // mean: sqrt(1440 * 1920) = 1662.77. The last screen is squarer than 4:3: a height of 1080 would
  // leave it 1296 wide, yet 1440 by 1200 is expected.
  const Case cases[] = {{"phone", {1280, 720}, 1, {1920, 1080}},
                        {"phone", {1280, 720}, 0, {1920, 1080}},
                        {"wide phone", {2340, 1080}, 1, {2340, 1080}},
                        {"wide phone", {2340, 1080}, 0, {1920, 886.15f}},
                        {"tablet", {2048, 1536}, 1, {1440, 1080}},
                        {"tablet", {2048, 1536}, 0, {1920, 1440}},
                        {"tablet", {2048, 1536}, 0.5f, {1662.77f, 1247.08f}},
                        {"unfolded phone", {2208, 1840}, 1, {1440, 1200}}};
  auto scaled = Object::Make("scaled");
  // The scale of a parent must not show in the fitted size.
  scaled->place.SetLocalScale(108);
  auto canvas = Object::Make("canvas", scaled)->Add<Canvas>();
  auto corner = Object::Make("corner", canvas->GetObject());
  corner->place.SetAnchors({1, 1}, {1, 1});
  for (const Case& each : cases) {
    SCOPED_TRACE(fmt::format("{}, blend {}", each.device, each.matchHeight));
    canvas->matchHeight = each.matchHeight;
    Screen::SetSize(each.screen);
    canvas->Fit();
    ExpectNear(canvas->GetPlace().Size(), each.canvas);
    ExpectNear(WorldToScreen(corner->place.WorldPosition()), each.screen);
    ExpectNear(WorldToScreen(canvas->GetPlace().WorldPosition()), each.screen / 2);
    ExpectNear(ScreenToWorld(WorldToScreen({123, -45})), {123, -45});
  }
}

TEST_F(CanvasTest, OnlyTheOutermostFitsTheScreen) {
  auto outer = Object::Make("outer")->Add<Canvas>();
  auto inner = Object::Make("inner", outer->GetObject())->Add<Canvas>();
  EXPECT_EQ(inner->GetPlace().Size(), (Vec2{0, 0}));
  Screen::SetSize({2340, 1080});
  Canvas::FitAll();
  ExpectNear(outer->GetPlace().Size(), {2340, 1080});
}

TEST_F(CanvasTest, ACameraLooksAtItsPartOfTheWorld) {
  Screen::SetSize({1280, 720});
  auto machine = Object::Make("machine");
  machine->place.SetLocalScale(108);
  auto camera = Object::Make("camera", machine)->Add<Camera>();
  camera->kind = "machine";
  EXPECT_EQ(Camera::Find("machine"), camera);
  EXPECT_FALSE(Camera::Find("lobby"));
  EXPECT_NEAR(camera->OrthographicSize(), 5, 1e-3);
  EXPECT_NEAR(camera->FieldOfView(), 60, 1e-3);
  // Half the height is 5 * 108 = 540 units on 360 pixels, so 540 units to the right lie at 640 +
  // 360 = 1000.
  ExpectNear(camera->WorldToScreen({540, 540}), {1000, 720});

  camera->SetOrthographicSize(2.5f);
  EXPECT_NEAR(camera->zoom, 2, 1e-3);
  camera->GetPlace().SetWorldPosition({100, 50});
  // Half the height is now 270 units, so 270 units from the camera make 360 pixels.
  ExpectNear(camera->WorldToScreen({370, 50}), {1000, 360});
  camera->GetPlace().SetWorldRotation(90);
  // Turned by 90 degrees, the camera has the world's up on its right.
  ExpectNear(camera->WorldToScreen({100, 320}), {1000, 360});
  ExpectNear(camera->ScreenToWorld(camera->WorldToScreen({-7, 8})), {-7, 8});
  camera->SetFieldOfView(48);
  EXPECT_NEAR(camera->FieldOfView(), 48, 1e-3);

  auto canvas = Object::Make("canvas")->Add<Canvas>();
  EXPECT_EQ(Camera::Of(*machine), camera);
  EXPECT_FALSE(Camera::Of(canvas->GetObject()));
  camera->SetEnabled(false);
  EXPECT_FALSE(Camera::Of(*machine));
}

}  // namespace
}  // namespace engine
