// What the engine promises to every screen, from its template to the last thing that it leaves behind.
#include <ctime>

#include <gtest/gtest.h>

#include "engine/basics/Console.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/drawing/Renderer.h"
#include "engine/motion/Job.h"
#include "engine/motion/Routine.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Canvas.h"
#include "engine/scene/Game.h"
#include "engine/text/Text.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"

namespace journey {

using namespace engine;

// Outlives the screens, so a listener that stayed behind would show in HasListeners.
Event<> coinsChanged;

// Asks for a rating, and does everything at once that a screen may be busy with.
struct RateScreen : Component {
  Ref<Text> _title;
  Ref<Button> _rateButton;
  Ref<Button> _laterButton;
  int rated = 0;

  void OnStart() override {
    auto panel = Ref<Object>(GetObject());
    // Still waiting when the screen goes after about half a second, as is the Sequence below, so
    // the test of leftovers has something to find.
    After(60, this, [] {});
    Every({.every = 0.1}, this, [] {});
    Tween::Scale(panel, 1.1f, 1).Loops(-1, Loop::BackAndForth);
    Sequence(this).Wait(60).Call([] {});
    engine::Start(this, Breathe());
    coinsChanged.Add(this, [] {});
    Input::OnAnyTouchDown.Add(this, [](const Touch&) {});

    auto trophy = Object::Make("trophy", panel)->Add<Image>();
    trophy->takesTouches = false;
    trophy->sprite = Resources::Load<Sprite>("General/trophy");
    auto music = panel->Add<SoundSource>();
    // 800 samples at 8000 a second last 0.1 s; without the loop the sound would be over before the
    // test counts it.
    music->clip = SoundClip::FromSamples(std::vector<float>(800), 8000, "silence");
    music->loop = true;
    music->Play();
  }
  Routine Breathe() {
    // Has no end of its own; it has to go with the component that owns it.
    for (;;) co_await Seconds(0.5);
  }
  void OnRate() { ++rated; }
  void OnLater() {
    // Destroy marks the object and leaves the removal to the end of the frame, so the lines below
    // still run in a whole component.
    GetObject().Destroy();
    After(60, this, [] {});  // nobody is there any more to own it
    Tween::MoveLocal(GetObject(), {0, 0}, 60);
  }
  BOOST_DESCRIBE_CLASS(RateScreen, (Component), (_title, _rateButton, _laterButton, OnRate, OnLater), (), ())
};
// Object::CopyLoose leaves out components whose type is not registered, and Open shows a copy of
// the template.
REGISTER_COMPONENT(RateScreen);

class JourneyTest : public testing::Test {
 protected:
  Ref<Object> Open(std::string_view xml) {
    auto screen = Object::Copy(Template::FromText(xml, "journey.xml"), _canvas);
    // Gives the screen frames enough to run OnStart before a test looks at it.
    _game.Run(0.5);
    return screen;
  }

  // Declared before _canvas, because making the canvas needs the game.
  TestGame _game;
  Ref<Object> _canvas = [] {
    auto canvas = Object::Make("canvas");
    canvas->Add<Canvas>();
    return canvas;
  }();
};

TEST_F(JourneyTest, ThreeLinesAreAUsableScreen) {
  auto screen = Open(R"(<popup name="RateUs" component="RateScreen">
                          <button name="_rateButton" press="OnRate">Rate us</button>
                        </popup>)");
  EXPECT_EQ(_game.Read("_title"), "Title");
  EXPECT_EQ(_game.Read("_laterButton"), "Later");
  EXPECT_TRUE(_game.Shows("default panel"));
  _game.Tap("_rateButton");
  EXPECT_EQ(screen->Get<RateScreen>()->rated, 1);
  _game.Tap("_laterButton");  // the template says nothing about it
}

TEST_F(JourneyTest, AScreenThatGoesInItsOwnClickLeavesNothingBehind) {
  auto count = [] {
    return fmt::format("{} objects, {} jobs, {} tweens, {} routines, {} sounds, {} pictures, listeners: {} {}",
                       World::CountObjects(), Jobs::Count(), Tweens::Count(), Routines::Count(), Sound::CountPlaying(),
                       Renderer::CountTextures(), coinsChanged.HasListeners(), Input::OnAnyTouchDown.HasListeners());
  };
  constexpr auto Xml = R"(<popup name="RateUs" component="RateScreen">
                            <button name="_laterButton" press="OnLater"/>
                          </popup>)";
  Template::FromText(Xml, "journey.xml");  // stays for the next time, with its pictures
  _game.Run(0.5);
  std::string before = count();
  Open(Xml);
  // Proves that the count notices an open screen; otherwise the equality at the end would say
  // nothing.
  EXPECT_NE(count(), before);
  EXPECT_EQ(Sound::CountPlaying(), 1);
  _game.Tap("_laterButton");
  // Removal happens at the end of a frame, so a whole one passes before the count.
  _game.Frame();
  EXPECT_EQ(count(), before);
}

TEST_F(JourneyTest, AnHourOfRepeatingJobsTakesLessThanASecond) {
  int runs = 0;
  for (int i = 0; i < 20; ++i) Every({.every = 1, .first = 1}, _canvas, [&] { ++runs; });
  // Processor time, so that waiting for other programs does not count.
  std::clock_t start = std::clock();
  _game.Run(3600);
  double seconds = static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
  // 20 jobs run once a second for 3600 seconds, 72000 runs; the tolerance allows one run more or
  // less for each job.
  EXPECT_NEAR(runs, 20 * 3600, 20);
#if !__has_feature(address_sanitizer)
  // Left out under AddressSanitizer, whose checks slow the program down.
  EXPECT_LT(seconds, 1);
#endif
  RecordProperty("seconds", std::to_string(seconds));
}

}  // namespace journey
