// On a tablet the reels stand in the middle, as large as side buttons, jackpots and the bar below let them.
#include "core/Names.h"
#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "engine/scene/Canvas.h"
#include "ui/widgets/fitting/FitsScreen.h"
#include "ui/widgets/fitting/TakesRoom.h"

namespace {

// A machine's gauge or list beside its reels, which has to be seen.
class BesideReels : public Component {
  BOOST_DESCRIBE_CLASS(BesideReels, (Component), (), (), ())
};
REGISTER_COMPONENT(BesideReels);

// On the root of a machine's scene. For a panel that opens at the left, the machine steps aside.
class TabletStage : public FitsScreen {
  void FitToView() override {
    _camera = Camera::Of(GetObject());
    _isInTheMiddle = _camera && window && IsTablet();
    if (!_isInTheMiddle) return;
    StandInTheMiddle();
    _home = GetPlace().WorldPosition();
  }

  void ComeHome() override {
    if (std::exchange(_aside, 0.f) != 0) GetPlace().SetWorldPosition(_home);
  }

  void OnLateFrame() override {
    if (!_isInTheMiddle) return;
    float wanted = 0;
    const Box reels = Frame();
    for (auto& each : TakesRoom::AllOnScreen(false)) {
      Box box{ToWorld(each.min), ToWorld(each.max)};
      bool isAtTheLeft = each.Center().x < Screen::Size().x / 4;
      if (isAtTheLeft && box.min.y < reels.max.y && box.max.y > reels.min.y)
        wanted = std::max(wanted, box.max.x - (reels.min.x - _aside));
    }
    if (wanted == 0 && _aside == 0) return;
    _aside += (wanted - _aside) * std::min(1.f, static_cast<float>(Clock::Delta()) * PerSecond);
    if (std::abs(wanted - _aside) < 0.5f) _aside = wanted;
    GetPlace().SetWorldPosition(_home + Vec2{_aside, 0});
  }

  // Above the bar, which is drawn smaller where it has no room for its width.
  static float Bottom() {
    constexpr float BarWidth = 1800, BarHeight = 140, Gap = 7;
    const Vec2 seen = Screen::Size() / ScreenView().xAxis.x;
    return BarHeight * std::min(1.f, seen.x / BarWidth) + Gap - seen.y / 2;
  }

  void StandInTheMiddle() {
    const Box room{ToWorld(WorldToScreen({-HalfWidth, Bottom()})), ToWorld(WorldToScreen({HalfWidth, Top}))};
    const float unit = room.Width() / 2 / HalfWidth, half = room.Width() / 2;
    const float edge = _camera->ViewportToWorld({1, 0}).x - room.Center().x;
    Box reels = Frame(), parts = reels;
    for (auto& part : GetObject().GetAllInChildren<BesideReels>()) {
      auto sprite = part->Get<SpriteRenderer>();
      Box box = sprite ? sprite->Bounds() : part->GetPlace().WorldBox();
      parts = parts.Around(box.min).Around(box.max);
    }
    const float left = reels.Center().x - parts.min.x, right = parts.max.x - reels.Center().x;
    const float share = std::min({room.Width() / reels.Width(), room.Height() / (parts.max.y - reels.min.y),
                                  (half + Lean * unit) / left, (edge + Lean * unit) / right});
    auto& place = Change();
    place.SetLocalScale(place.LocalScale() * share);
    reels = Frame();
    float lean = std::max(0.f, left * share - half) - std::max(0.f, right * share - edge);
    place.SetWorldPosition(place.WorldPosition() +
                           Vec2{room.Center().x + lean - reels.Center().x, room.min.y - reels.min.y});
  }

  Box Frame() const { return window->place.WorldBox().Grow(Rim * GetPlace().WorldScale().y); }
  Vec2 ToWorld(Vec2 pixels) const { return _camera->ScreenToWorld(pixels); }

  static constexpr float HalfWidth = 532, Top = 152;  // of the room, in units of the screen
  static constexpr float Lean = 70;                   // at most, from the middle, for what stands beside
  static constexpr float Rim = 0.61f;                 // of a frame, in units of a machine
  static constexpr float PerSecond = 12;              // of the way that is left

  Ref<Object> window;
  Ref<Camera> _camera;
  Vec2 _home;
  float _aside = 0;
  bool _isInTheMiddle = false;
  BOOST_DESCRIBE_CLASS(TabletStage, (FitsScreen), (), (), (window))
};
REGISTER_COMPONENT(TabletStage);

}  // namespace
