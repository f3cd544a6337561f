// What stands in a machine makes room for what opens over it: the jackpots for the pet's card, for the widgets of side
// buttons, and for the banner of a new level; its small title for the hints of the top bar.
#include "core/Names.h"
#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "engine/scene/Canvas.h"
#include "ui/widgets/fitting/FitsScreen.h"
#include "ui/widgets/fitting/TakesRoom.h"

namespace {

constexpr float PerSecond = 12;  // of the way that is left

constexpr float FadesPerSecond = 5;

float Faded(float seen, bool isCovered) {
  float step = static_cast<float>(Clock::Delta()) * FadesPerSecond;
  return std::clamp(seen + (isCovered ? -step : step), 0.f, 1.f);
}

// Becomes smaller, and stands between what takes room on its left and on its right. It fades under what lies over its
// middle.
class StepsAside : public FitsScreen {
  void ComeHome() override {
    if (_plates.empty()) return;
    GetPlace().SetLocalScale(_scale);
    GetPlace().SetLocalPosition(_position);
    _left = _right = 0;
    _plates.clear();
  }

  void OnLateFrame() override {
    auto taken = TakesRoom::AllOnScreen(false);
    if (taken.empty() && _left == 0 && _right == 0 && _seen == 1) return _plates.clear();
    auto camera = Camera::Of(GetObject());
    if (!camera) return;
    auto& place = GetPlace();
    if (_plates.empty()) {
      _scale = place.LocalScale();
      _position = place.LocalPosition();
      FindPlates();
    }
    auto& parent = GetObject().Parent()->place;
    float left = 0, right = 0;
    bool isCovered = false;
    for (auto& box : taken) {
      Box room{parent.WorldToLocal(camera->ScreenToWorld(box.min)),
               parent.WorldToLocal(camera->ScreenToWorld(box.max))};
      const float middle = _all.Center().x;
      bool isOnTheLeft = room.Center().x < middle, isInTheMiddle = room.min.x < middle && room.max.x > middle;
      for (auto& plate : _plates) {
        if (room.Intersect(plate).IsEmpty()) continue;
        if (isInTheMiddle) {
          isCovered = true;
          break;
        }
        // What stands further in moves less than the end of the row.
        if (isOnTheLeft)
          left = std::max(left, (room.max.x - plate.min.x) * _all.Width() / (_all.max.x - plate.min.x));
        else
          right = std::max(right, (plate.max.x - room.min.x) * _all.Width() / (plate.max.x - _all.min.x));
      }
    }
    _seen = Faded(_seen, isCovered);
    if (auto group = Get<FadeGroup>()) group->SetAlpha(_seen);
    Approach(_left, left);
    Approach(_right, right);
    float share = 1 - (_left + _right) / _all.Width();
    place.SetLocalScale(_scale * share);
    place.SetLocalPosition({_all.min.x + _left - (_all.min.x - _position.x) * share, _position.y});
  }

  static void Approach(float& now, float wanted) {
    now += (wanted - now) * std::min(1.f, static_cast<float>(Clock::Delta()) * PerSecond);
    if (std::abs(now - wanted) < 1) now = wanted;
  }

  // Of the rows that it shows, from its own place; notices hang below them, and light takes no room.
  void FindPlates() {
    auto& parent = GetObject().Parent()->place;
    for (auto& image : GetObject().GetAllInChildren<Image>()) {
      if (image->additive) continue;
      Box box = image->GetPlace().WorldBox();
      Box plate{parent.WorldToLocal(box.min), parent.WorldToLocal(box.max)};
      if (plate.max.y < _position.y) continue;
      _all = _plates.empty() ? plate : _all.Around(plate.min).Around(plate.max);
      _plates.push_back(plate);
    }
  }

  float _left = 0, _right = 0;  // what is taken of its width
  float _seen = 1;
  Vec2 _scale, _position;
  std::vector<Box> _plates;  // where they stand by themselves, in the parent; known while something takes room
  Box _all;
  BOOST_DESCRIBE_CLASS(StepsAside, (FitsScreen), (), (), ())
};
REGISTER_COMPONENT(StepsAside);

// Fades while something takes its room. A widget, which is a hint itself, does so for no other hint. A title moves a
// little to the left first, if that is enough; on its right there may be reels.
class GivesWay : public FitsScreen {
  void ComeHome() override {
    GetPlace().SetWorldPosition(GetPlace().WorldPosition() - Vec2{std::exchange(_aside, 0.f), 0});
  }

  void OnLateFrame() override {
    auto sprite = Get<SpriteRenderer>();
    auto taken = TakesRoom::AllOnScreen(sprite != nullptr);
    if (taken.empty() && _seen == 1 && _aside == 0) return;
    auto camera = Camera::Of(GetObject());
    if (sprite && !camera) return;
    Box own = sprite ? sprite->Bounds() : GetPlace().WorldBox();
    if (own.IsEmpty()) return;  // a clip has made it small for a time
    Vec2 middle = own.Center() - Vec2{_aside, 0}, half = own.Size() * (drawn / 2);
    auto toScreen = [&](Vec2 point) { return camera ? camera->WorldToScreen(point) : WorldToScreen(point); };
    Box seen{toScreen(middle - half), toScreen(middle + half)};
    float step = 0;
    for (auto& box : taken)
      if (float way = WayOut(seen, box); std::abs(way) > std::abs(step)) step = way;
    Box moved{seen.min + Vec2{step, 0}, seen.max + Vec2{step, 0}};
    bool isCovered = step != 0 && (!sprite || step > 0 || -step > seen.Width() * MovesBy ||
                                   std::ranges::any_of(taken, [&](const Box& box) { return WayOut(moved, box) != 0; }));
    if (sprite) MoveTo(isCovered ? 0 : step * own.Width() * drawn / seen.Width());
    _seen = Faded(_seen, isCovered);
    Get<FadeGroup>()->SetAlpha(_seen);
  }

  // To the side, off what lies over it.
  static float WayOut(const Box& seen, const Box& box) {
    constexpr float Touch = 0.01f;
    if (box.min.x > seen.max.x - Touch || box.max.x < seen.min.x + Touch || box.min.y >= seen.max.y ||
        box.max.y <= seen.min.y)
      return 0;
    return box.Center().x > seen.Center().x ? box.min.x - seen.max.x : box.max.x - seen.min.x;
  }

  void MoveTo(float aside) {
    float before = std::exchange(
        _aside, _aside + (aside - _aside) * std::min(1.f, static_cast<float>(Clock::Delta()) * PerSecond));
    if (std::abs(_aside - aside) < 0.005f) _aside = aside;
    if (_aside != before) GetPlace().SetWorldPosition(GetPlace().WorldPosition() + Vec2{_aside - before, 0});
  }

  static constexpr float MovesBy = 0.1f;  // of its width
  float drawn = 0.88f;                    // of its picture; the rest is a glow or empty
  float _seen = 1, _aside = 0;
  BOOST_DESCRIBE_CLASS(GivesWay, (FitsScreen), (), (), (drawn))
};
REGISTER_COMPONENT(GivesWay);

}  // namespace
