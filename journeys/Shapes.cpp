/*
 * Records what the screen shows as data, so that two states of the game can be compared without
 * comparing pixels. Each visible graphic is kept under its path with its box and whether it moves,
 * rolls or is cut off; buttons that a finger would reach are kept apart. The constructor looks
 * twice to find what moves, and the comparisons then leave such things out.
 */
#include "journeys/Shapes.h"

#include "engine/drawing/DrawList.h"
#include "engine/text/Text.h"
#include "engine/widgets/Aim.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"

using namespace engine;

namespace {

constexpr float LeastSeen = 0.05f;  // of its colour
constexpr float Tolerance = 5;      // pixels
// A looping clip of just this length would stand in the same pose at both looks and pass for
// still.
constexpr double Moment = 0.37;     // no clip has this length

// The largest shift of any edge, so it notices a change of size as well as of place: (0 0 10 10)
// and (2 0 10 13) are 3 apart.
float Distance(const Box& one, const Box& other) {
  Vec2 low = one.min - other.min, high = one.max - other.max;
  return std::max({std::abs(low.x), std::abs(low.y), std::abs(high.x), std::abs(high.y)});
}

// It may have been drawn to any place.
bool IsDragged(const Object& object) {
  auto wantsDrags = [](const Ref<Component>& component) {
    auto* target = dynamic_cast<TouchTarget*>(component.Get());
    return target && target->WantsDrags();
  };
  auto parent = object.Parent();
  return parent && (std::ranges::any_of(parent->Components(), wantsDrags) || IsDragged(*parent));
}

std::string ToText(const Box& box) {
  return fmt::format("({:.0f} {:.0f} {:.0f} {:.0f})", box.min.x, box.min.y, box.max.x, box.max.y);
}

}  // namespace

// Lets the game run on for a moment, so the game is a little further afterwards than the boxes
// kept here.
Sight::Sight(TestGame& game) : _things(Look()) {
  game.Run(Moment);
  const Things later = Look();
  for (auto& [path, thing] : _things) {
    auto found = later.find(path);
    thing.moves = found == later.end() || Distance(found->second.box, thing.box) > 0.5f;
  }
  for (auto& button : World::FindAll<Button>()) {
    Vec2 place = Aim::PlaceOf(button->GetObject());
    if (!Box{{0, 0}, Screen::Size()}.Contains(place) || !button->IsInteractable()) continue;
    // Whatever lies on top takes the touch. A label within the button still counts, as the search
    // goes up through the parents.
    auto hit = Input::ObjectAt(place);
    if (hit && hit->GetInParents<Button>() == button && !IsDragged(button->GetObject()))
      _tappable.insert(Aim::PathOf(button->GetObject()));
  }
}

Sight::Things Sight::Look() {
  static DrawList list;
  list.Gather();
  Things things;
  std::map<std::string, int> namesakes;
  const Box screen{{0, 0}, Screen::Size()};
  for (auto& item : list.Items()) {
    const Graphic& graphic = *item.graphic;
    if (item.isHidden || item.alpha * graphic.Alpha() < LeastSeen) continue;
    Box box = (list.View(item.view) * graphic.GetPlace().ToWorld()).Around(graphic.DrawnBox());
    if (box.Intersect(item.window).IsEmpty()) continue;
    std::string path = Aim::PathOf(graphic.GetObject());
    if (path.starts_with("MainCanvas/")) continue;  // the hall behind it has a life of its own
    // The first of a name keeps its plain path, the next become "path 2" and "path 3", in drawing
    // order.
    if (int namesake = namesakes[path]++) path += fmt::format(" {}", namesake + 1);
    const bool rolls = IsDragged(graphic.GetObject());
    // Text in a smaller window is clipped by that window, as in a list, and so is not judged.
    const bool isText = dynamic_cast<const Text*>(&graphic) && item.window == screen;
    const bool isCut = isText && !rolls && Distance(box.Intersect(screen), box) > Tolerance;
    things[path] = {box, rolls, isCut};
  }
  return things;
}

std::vector<std::string> Sight::DifferencesTo(const Sight& wanted) const {
  std::vector<std::string> differences;
  for (auto& [path, thing] : wanted._things) {
    auto found = _things.find(path);
    if (found == _things.end()) {
      if (!thing.rolls && !thing.moves) differences.push_back(path + " is gone");
      continue;
    }
    if (thing.moves || found->second.moves) continue;
    Box box = found->second.box;
    // What rolls is judged by size alone: its box is shifted to the wanted corner first.
    if (thing.rolls) box = {thing.box.min, thing.box.min + box.Size()};
    if (Distance(box, thing.box) > Tolerance)
      differences.push_back(fmt::format("{} lies at {}, not {}", path, ToText(box), ToText(thing.box)));
  }
  for (auto& [path, thing] : _things)
    if (!thing.rolls && !thing.moves && !wanted._things.contains(path)) differences.push_back(path + " is new");
  // Only lost buttons are reported, not additional ones.
  for (auto& path : wanted._tappable)
    if (!_tappable.contains(path)) differences.push_back(path + " can't be tapped");
  return differences;
}

std::vector<std::string> Sight::Faults() const {
  std::vector<std::string> faults;
  for (auto& [path, thing] : _things)
    if (thing.isCut && !thing.moves) faults.push_back(fmt::format("{} leaves the screen: {}", path, ToText(thing.box)));
  return faults;
}
