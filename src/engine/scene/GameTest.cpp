/*
 * Checks the order of hooks and callbacks within a frame, across a pause and at the end of the
 * game, and then what a simulated tap does or complains about. The first test lets everything
 * append a word to one shared string and compares the sentence. The tap tests turn the exception
 * from Tap into text, so that a success and the different refusals can be compared alike.
 */
#include "engine/scene/Game.h"

#include <gtest/gtest.h>

#include "engine/motion/Job.h"
#include "engine/motion/Routine.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Canvas.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"

namespace engine {
namespace {

// Lives outside the test's inner block, as the last words are added while the game is being
// destroyed.
std::string story;

struct Witness : Component {
  void OnStart() override { story += "start "; }
  void OnFrame() override { story += "frame "; }
  void OnLateFrame() override { story += "late "; }
  void OnApplicationPause(bool paused) override { story += paused ? "paused " : "resumed "; }
  void OnApplicationQuit() override { story += "quit "; }
  void OnDestroyed() override { story += "destroyed "; }
};

Routine WaitAFrame() {
  co_await NextFrame{};
  story += "routine ";
}

TEST(GameTest, AFrameHasItsOrder) {
  story.clear();
  {
    TestGame game;
    auto object = Object::Make("witness");
    auto witness = object->Add<Witness>();
    Start(witness, WaitAFrame());
    // Shorter than a frame of 1/60 s, so it is due in the first one. The tween below lasts a
    // second and therefore speaks in both frames.
    After(0.001, witness, [] { story += "job "; });
    Tween::Value(witness, 0, 1, 1, [](double) { story += "tween "; });
    Input::OnAnyTouchDown.Add(witness.Get(), [](const Touch&) { story += "touch "; });
    Input::Press(0, {5, 5});
    game.Frame();
    EXPECT_EQ(story, "touch start frame routine job tween late ");

    story.clear();
    Game::Pause(true);
    // An hour in steps of one second. RunFrame returns early while paused, so the steps add
    // nothing to the story.
    game.Run(3600, 1);
    Game::Pause(false);
    game.Frame();
    EXPECT_EQ(story, "paused resumed frame tween late ");
    EXPECT_NEAR(Clock::Delta(), 1 / 60.0, 1e-6);
    story.clear();
  }
  EXPECT_EQ(story, "quit destroyed ");
}

class TapTest : public testing::Test {
 protected:
  Ref<Button> AddButton(const char* name, Vec2 place) {
    auto object = Object::Make(name, _canvas);
    object->place.SetSize({200, 80});
    object->place.SetAnchoredPosition(place);
    object->Add<Image>();
    auto button = object->Add<Button>();
    // Keeps the pointer, not a copy of the text, so the name must outlive the button, as a string
    // literal does.
    button->OnPress.Add([this, name] { _pressed += name; });
    return button;
  }
  std::string Complaint(std::string_view name) {
    try {
      _game.Tap(name);
      return "none";
    } catch (const std::runtime_error& error) {
      return error.what();
    }
  }

  // Stands before _canvas, whose initializer already makes objects in the running game.
  TestGame _game;
  Ref<Object> _canvas = [] {
    auto canvas = Object::Make("canvas");
    canvas->Add<Canvas>();
    return canvas;
  }();
  std::string _pressed;
};

TEST_F(TapTest, PressesWhatThePlayerSeesAndTellsWhyItCannot) {
  AddButton("yes", {-300, 0});
  auto no = AddButton("no", {300, 0});
  EXPECT_EQ(Complaint("canvas/yes"), "none");
  EXPECT_EQ(_pressed, "yes");

  EXPECT_EQ(Complaint("maybe"), "there is nothing named maybe");
  no->SetInteractable(false);
  EXPECT_EQ(Complaint("no"), "canvas/no is switched off");
  no->SetInteractable(true);
  no->GetPlace().SetAnchoredPosition({3000, 0});
  // The canvas is 1920 wide on a screen of 1280, so 3000 units are 2000 pixels from the middle:
  // 640 + 2000 = 2640.
  EXPECT_EQ(Complaint("no"), "canvas/no lies outside the screen, at 2640, 360");
  no->GetPlace().SetAnchoredPosition({300, 0});
  auto cover = Object::Make("cover", _canvas);
  cover->place.SetAnchoredPosition({300, 0});
  cover->place.SetSize({400, 400});
  cover->Add<Image>();
  EXPECT_EQ(Complaint("no"), "canvas/no is covered by canvas/cover");
  cover->GetInChildren<Image>()->takesTouches = false;
  no->GetObject().SetActive(false);
  EXPECT_FALSE(_game.Shows("no"));
  EXPECT_EQ(Complaint("no"), "canvas/no is hidden");
  no->GetObject().SetActive(true);
  EXPECT_EQ(Complaint("no"), "none");
  // The refused taps have pressed nothing.
  EXPECT_EQ(_pressed, "yesno");

  cover->GetInChildren<Image>()->takesTouches = true;  // a list, and its button has yet to appear
  no->GetObject().SetParent(cover);
  no->Get<Image>()->takesTouches = false;
  EXPECT_EQ(Complaint("no"), "canvas/cover/no takes no touches");
}

}  // namespace
}  // namespace engine
