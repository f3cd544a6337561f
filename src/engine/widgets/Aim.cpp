/*
 * Turns a path of names into an object, and the object into the point on the screen where a touch
 * reaches it. Finding goes step by step from the world downwards and may skip levels. The point is
 * then tested in a fixed order, from hidden to switched off, so the exception names the first
 * obstacle met.
 */
#include "engine/widgets/Aim.h"

#include <fmt/format.h>

#include "engine/scene/Canvas.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"

namespace engine {
namespace {

// Never returns, so callers may use what they checked without an else.
template <class... Args>
[[noreturn]] void Fail(fmt::format_string<Args...> text, Args&&... args) {
  throw std::runtime_error(fmt::format(text, std::forward<Args>(args)...));
}

// A path may leave out steps. Then what shows goes first.
Ref<Object> FindBelow(Ref<Object> object, std::string_view path) {
  // The exact path wins. Otherwise the first step is searched at any depth and the rest below it,
  // so "a/b" also finds a/x/b.
  if (auto exact = object->Find(path)) return exact;
  auto slash = path.find('/');
  auto name = path.substr(0, slash);
  auto found = object->FindDeep(name);
  object->Walk(
      [&](Object& each) {
        // Replaces the find only while that is inactive: the first active namesake stays, and if
        // none is active, the last one walked.
        if (each.name == name && found && !found->IsActiveInScene()) found = each;
        return true;
      },
      false);
  return found && slash != std::string_view::npos ? FindBelow(found, path.substr(slash + 1)) : found;
}

Vec2 MiddleOf(const Object& object) {
  if (auto sprite = object.Get<SpriteRenderer>()) return sprite->Bounds().Center();
  if (auto box = object.Get<TouchBox>()) return box->WorldBox().Center();
  return object.place.WorldBox().Center();
}

}  // namespace

Object& Aim::Find(std::string_view path) {
  auto slash = path.find('/');
  auto found = World::Find(path.substr(0, slash));
  if (found && slash != std::string_view::npos) found = FindBelow(found, path.substr(slash + 1));
  if (!found) Fail("there is nothing named {}", path);
  return *found;
}

// Leaves out the topmost parent: for root, RateUs and _laterButton it gives "RateUs/_laterButton".
std::string Aim::PathOf(const Object& object) {
  auto parent = object.Parent();
  return parent && parent->Parent() ? PathOf(*parent) + "/" + object.name : object.name;
}

Vec2 Aim::PlaceOf(const Object& object) {
  auto camera = Camera::Of(object);
  Vec2 middle = MiddleOf(object);
  return camera ? camera->WorldToScreen(middle) : WorldToScreen(middle);
}

Vec2 Aim::At(std::string_view path) {
  Object& object = Find(path);
  if (!object.IsActiveInScene()) Fail("{} is hidden", PathOf(object));
  Vec2 place = PlaceOf(object);
  if (!Box{{0, 0}, Screen::Size()}.Contains(place))
    Fail("{} lies outside the screen, at {:.0f}, {:.0f}", PathOf(object), place.x, place.y);
  auto hit = Input::ObjectAt(place);
  if (!hit) Fail("{} takes no touches", PathOf(object));
  // A label within a button counts as hit when the button takes the touch.
  bool isPart = object.IsBelow(*hit);
  if (isPart && object.Get<Button>()) Fail("{} takes no touches", PathOf(object));  // the list around it does
  // The hit may be the object itself, something inside it or something around it; anything else
  // covers it.
  if (hit != Ref<Object>(object) && !hit->IsBelow(object) && !isPart)
    Fail("{} is covered by {}", PathOf(object), PathOf(*hit));
  if (auto widget = hit->GetInParents<Widget>(); widget && !widget->IsInteractable())
    Fail("{} is switched off", PathOf(widget->GetObject()));
  return place;
}

}  // namespace engine
