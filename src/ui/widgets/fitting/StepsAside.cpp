// What stands in a machine makes room for what opens over it: the jackpots for the pet's card.
#include "core/Names.h"
#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "engine/scene/Canvas.h"

namespace {

constexpr float Gap = 10, Shadow = 24;  // in the units of a canvas
constexpr float PerSecond = 12;         // of the way that is left

// By the right edge of the screen.
class TakesRoom : public Component {
 public:
  static std::optional<Box> OnScreen() {
    for (auto& one : _all)
      if (one && one->IsActiveAndEnabled()) {
        Box box = one->GetPlace().WorldBox();
        return Box{WorldToScreen(box.min + Vec2{-Gap, Shadow}), WorldToScreen(box.max)};
      }
    return {};
  }

 private:
  void OnCreated() override { _all.emplace_back(*this); }
  void OnDestroyed() override { std::erase(_all, Ref<TakesRoom>(*this)); }

  static inline std::vector<Ref<TakesRoom>> _all;
  BOOST_DESCRIBE_CLASS(TakesRoom, (Component), (), (), ())
};
REGISTER_COMPONENT(TakesRoom);

// Becomes smaller, while its left edge stays where it is.
class StepsAside : public Component {
  void OnLateFrame() override {
    auto taken = TakesRoom::OnScreen();
    if (!taken && _share == 1) return _extent.reset();
    auto camera = Camera::Of(GetObject());
    if (!camera) return;
    auto& place = GetPlace();
    if (!_extent) {
      _scale = place.LocalScale();
      _position = place.LocalPosition();
      _extent = Extent();
    }
    float wanted = taken ? ShareBeside({camera->ScreenToWorld(taken->min), camera->ScreenToWorld(taken->max)}) : 1;
    _share += (wanted - _share) * std::min(1.f, static_cast<float>(Clock::Delta()) * PerSecond);
    if (std::abs(_share - wanted) < 0.002f) _share = wanted;
    place.SetLocalScale(_scale * _share);
    place.SetLocalPosition({_position.x + _extent->min.x * _scale.x * (1 - _share), _position.y});
  }

  // Of the row that it shows, from its own place; notices hang below it, and light takes no room.
  Box Extent() const {
    std::optional<Box> all;
    for (auto& image : GetObject().GetAllInChildren<Image>()) {
      if (image->additive) continue;
      Box box = image->GetPlace().WorldBox();
      Vec2 min = GetPlace().WorldToLocal(box.min), max = GetPlace().WorldToLocal(box.max);
      if (max.y < 0) continue;
      all = all ? all->Around(min).Around(max) : Box{min, max};
    }
    return all.value_or(Box{});
  }

  float ShareBeside(const Box& taken) const {
    auto& parent = GetObject().Parent()->place;
    Vec2 min = _position + _extent->min * _scale, max = _position + _extent->max * _scale;
    Vec2 edge = parent.WorldToLocal(taken.min), top = parent.WorldToLocal(taken.max);
    if (max.x <= edge.x || edge.x <= min.x || max.y <= edge.y || min.y >= top.y) return 1;
    return (edge.x - min.x) / (max.x - min.x);
  }

  float _share = 1;
  Vec2 _scale, _position;
  std::optional<Box> _extent;  // while something takes room
  BOOST_DESCRIBE_CLASS(StepsAside, (Component), (), (), ())
};
REGISTER_COMPONENT(StepsAside);

}  // namespace
