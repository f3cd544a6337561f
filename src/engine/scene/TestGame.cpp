#include <unistd.h>

#include <filesystem>

#include "engine/drawing/Renderer.h"
#include "engine/platform/Device.h"
#include "engine/scene/Canvas.h"
#include "engine/scene/Game.h"
#include "engine/text/Text.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"

namespace engine {
namespace {

template <class... Args>
[[noreturn]] void Fail(fmt::format_string<Args...> text, Args&&... args) {
  throw std::runtime_error(fmt::format(text, std::forward<Args>(args)...));
}

// A path may leave out steps. Then what shows goes first.
Ref<Object> FindBelow(Ref<Object> object, std::string_view path) {
  if (auto exact = object->Find(path)) return exact;
  auto slash = path.find('/');
  auto name = path.substr(0, slash);
  auto found = object->FindDeep(name);
  object->Walk(
      [&](Object& each) {
        if (each.name == name && found && !found->IsActiveInScene()) found = each;
        return true;
      },
      false);
  return found && slash != std::string_view::npos ? FindBelow(found, path.substr(slash + 1)) : found;
}

Object& Find(std::string_view path) {
  auto slash = path.find('/');
  auto found = World::Find(path.substr(0, slash));
  if (found && slash != std::string_view::npos) found = FindBelow(found, path.substr(slash + 1));
  if (!found) Fail("there is nothing named {}", path);
  return *found;
}

std::string PathOf(const Object& object) {
  auto parent = object.Parent();
  return parent && parent->Parent() ? PathOf(*parent) + "/" + object.name : object.name;
}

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

Vec2 MiddleOf(const Object& object) {
  if (auto sprite = object.Get<SpriteRenderer>()) return sprite->Bounds().Center();
  if (auto box = object.Get<TouchBox>()) return box->WorldBox().Center();
  return object.place.WorldBox().Center();
}

}  // namespace

TestGame::TestGame(GameOptions options) : _time(std::make_shared<TestTime>()) {
  options.hasWindow = false;
  if (options.dataFolder.empty()) {
    static int count = 0;
    _ownFolder = (std::filesystem::temp_directory_path() / fmt::format("game_test_{}_{}/", getpid(), ++count)).string();
    options.dataFolder = _ownFolder;
  }
  Clock::Replace(_time);
  if (!Game::Start(options)) Fail("the game can't be drawn here");
}

TestGame::~TestGame() {
  Game::Stop();
  Clock::Replace(nullptr);
  Device::platform = Platform::Android;
  std::error_code ignored;
  if (!_ownFolder.empty()) std::filesystem::remove_all(_ownFolder, ignored);
}

void TestGame::Frame(double seconds) {
  _time->Pass(seconds);
  Game::RunFrame();
}

void TestGame::Run(double seconds, double frame) {
  for (double left = seconds; left > 1e-9; left -= frame) Frame(std::min(left, frame));
}

bool TestGame::RunUntil(const std::function<bool()>& condition, double atMost) {
  for (double end = Clock::Steady() + atMost; Clock::Steady() < end && !condition();) Frame();
  return condition();
}

Vec2 TestGame::ScreenPlaceOf(const Object& object) const {
  auto camera = Camera::Of(object);
  Vec2 middle = MiddleOf(object);
  return camera ? camera->WorldToScreen(middle) : WorldToScreen(middle);
}

void TestGame::Tap(std::string_view name) {
  Object& object = Find(name);
  if (!object.IsActiveInScene()) Fail("{} is hidden", PathOf(object));
  Vec2 place = ScreenPlaceOf(object);
  if (!Box{{0, 0}, Screen::Size()}.Contains(place))
    Fail("{} lies outside the screen, at {:.0f}, {:.0f}", PathOf(object), place.x, place.y);
  auto hit = Input::ObjectAt(place);
  if (!hit) Fail("{} takes no touches", PathOf(object));
  if (hit != Ref<Object>(object) && !hit->IsBelow(object) && !object.IsBelow(*hit))
    Fail("{} is covered by {}", PathOf(object), PathOf(*hit));
  if (auto widget = hit->GetInParents<Widget>(); widget && !widget->IsInteractable())
    Fail("{} is switched off", PathOf(widget->GetObject()));
  TapAt(place);
}

void TestGame::TapAt(Vec2 screen) {
  Input::Press(0, screen);
  Frame();
  Input::Release(0, screen);
  Frame();
}

void TestGame::Drag(Vec2 fromScreen, Vec2 toScreen, double seconds) {
  Input::Press(0, fromScreen);
  Frame();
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
  Object& object = Find(name);
  auto text = object.GetInChildren<Text>();
  if (!text) Fail("{} shows no text", PathOf(object));
  return text->Letters();
}

bool TestGame::Shows(std::string_view name) {
  try {
    const Object& object = Find(name);
    return object.IsActiveInScene() && AlphaOf(object) > 0.01f;
  } catch (const std::runtime_error&) {
    return false;
  }
}

bool TestGame::SavePicture(const std::string& path) {
  return Renderer::SavePicture(path);
}

}  // namespace engine
