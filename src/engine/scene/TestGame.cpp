/*
 * Drives the game without a window for tests: each Frame moves the test clock on and then runs one
 * frame of the game. Run, RunUntil and the input methods are built on Frame, so a press or move is
 * handled as frames pass. The game, the clock and the platform are shared by the whole process, so
 * one TestGame must end before the next begins.
 */
#include <unistd.h>

#include <filesystem>

#include "engine/basics/FrameMeter.h"
#include "engine/drawing/Renderer.h"
#include "engine/platform/Device.h"
#include "engine/scene/Canvas.h"
#include "engine/scene/Game.h"
#include "engine/text/Text.h"
#include "engine/widgets/Aim.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"

namespace engine {
namespace {

// Multiplies the alphas of the active fade groups from the object upwards, then its own graphic's:
// groups of 0.5 and 0.5 with a graphic of 0.8 give 0.2. A group that ignores its parents still
// counts itself, but ends the climb.
float AlphaOf(const Object& object) {
  float alpha = 1;
  for (Ref<Object> each = const_cast<Object&>(object); each; each = each->Parent())
    if (auto group = each->Get<FadeGroup>(); group && group->IsActiveAndEnabled()) {
      alpha *= group->Alpha();
      if (group->ignoresParents) break;
    }
  auto graphic = object.Get<Graphic>();
  return graphic ? alpha * graphic->Alpha() : alpha;
}

}  // namespace

TestGame::TestGame(GameOptions options) : _time(std::make_shared<TestTime>()) {
  options.hasWindow = false;
  if (options.dataFolder.empty()) {
    static int count = 0;
    _ownFolder = (std::filesystem::temp_directory_path() / fmt::format("game_test_{}_{}/", getpid(), ++count)).string();
    std::filesystem::remove_all(_ownFolder);  // a killed process of the same number may have left its own
    options.dataFolder = _ownFolder;
  }
  // Before the start, so that the game runs on the test's time from its first moment.
  Clock::Replace(_time);
  if (!Game::Start(options)) throw std::runtime_error("the game can't be drawn here");
}

TestGame::~TestGame() {
  Game::Stop();
  Clock::Replace(nullptr);
  Device::platform = Platform::Android;
  std::error_code ignored;
  // A destructor must not throw, so a failed removal is passed over. A folder that the caller
  // chose is left alone.
  if (!_ownFolder.empty()) std::filesystem::remove_all(_ownFolder, ignored);
}

void TestGame::Frame(double seconds) {
  _time->Pass(seconds);
  {
    FrameMeter::Stretch frame(FrameMeter::Work::Ours);
    Game::RunFrame();
  }
  FrameMeter::EndFrame();
}

void TestGame::Run(double seconds, double frame) {
  // The last frame takes what is left: 0.05 seconds in frames of 0.02 run as 0.02, 0.02 and 0.01.
  // The small bound keeps rounding from adding an empty frame. The frame length must be above
  // zero, or this never ends.
  for (double left = seconds; left > 1e-9; left -= frame) Frame(std::min(left, frame));
}

bool TestGame::RunUntil(const std::function<bool()>& condition, double atMost) {
  // A condition that holds already costs no frame. It is asked once more after the loop, so asking
  // must not change its answer.
  for (double end = Clock::Steady() + atMost; Clock::Steady() < end && !condition();) Frame();
  return condition();
}

Vec2 TestGame::ScreenPlaceOf(const Object& object) const {
  return Aim::PlaceOf(object);
}

void TestGame::Tap(std::string_view name) {
  TapAt(Aim::At(name));
}

void TestGame::TapAt(Vec2 screen) {
  // Press and release each get their own frame, so that the game sees the finger down before it
  // goes up.
  Input::Press(0, screen);
  Frame();
  Input::Release(0, screen);
  Frame();
}

void TestGame::Drag(Vec2 fromScreen, Vec2 toScreen, double seconds) {
  Input::Press(0, fromScreen);
  Frame();
  // Sixty moves for each second, and at least one: half a second gives 30 moves, with one more
  // frame each for the press and the release. The last move lands on the goal itself.
  int steps = std::max(1, static_cast<int>(std::lround(seconds * 60)));
  for (int i = 1; i <= steps; ++i) {
    Input::Move(0, Lerp(fromScreen, toScreen, static_cast<float>(i) / static_cast<float>(steps)));
    Frame();
  }
  Input::Release(0, toScreen);
  Frame();
}

void TestGame::Type(std::string_view text) {
  Input::Type(text);
  Frame();
}

std::string TestGame::Read(std::string_view name) {
  Object& object = Aim::Find(name);
  auto text = object.GetInChildren<Text>();
  if (!text) throw std::runtime_error(Aim::PathOf(object) + " shows no text");
  return text->Letters();
}

bool TestGame::Shows(std::string_view name) {
  try {
    const Object& object = Aim::Find(name);
    return object.IsActiveInScene() && AlphaOf(object) > 0.01f;
  } catch (const std::runtime_error&) {
    // An object that can't be found counts as not shown, so a test can also wait for things that
    // don't exist yet.
    return false;
  }
}

bool TestGame::SavePicture(const std::string& path) {
  return Renderer::SavePicture(path);
}

}  // namespace engine
