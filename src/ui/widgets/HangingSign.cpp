/*
 * Shows the children of its object one at a time and in their order, each for 4 seconds. With each
 * frame OnFrame asks IsTurnOver, and if so Next picks a banner and TurnTo folds the old one and
 * unfolds the new. StayAt holds a banner until GoOn, or until it has nothing to show.
 */
#include "ui/widgets/HangingSign.h"

#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "engine/widgets/Widgets.h"

REGISTER_COMPONENT(HangingSign);

namespace {

constexpr double SecondsOfTurn = 4, SecondsToFold = 0.12, SecondsToUnfold = 0.2;
constexpr Vec2 Folded{1, 0};  // neither seen nor touched

}  // namespace

void HangingSign::OnCreated() {
  GetObject().ForEachChild([](Object& banner) { banner.place.SetLocalScale(Folded); });
}

void HangingSign::OnFrame() {
  if (IsTurnOver()) TurnTo(Next());
}

void HangingSign::StayAt(const Ref<Object>& part) {
  // Climbs until the parent carries a sign, since only a direct child of the sign is a banner.
  for (auto banner = part; banner && banner->Parent(); banner = banner->Parent()) {
    auto sign = banner->Parent()->Get<HangingSign>();
    if (!sign) continue;
    sign->_stayingAt = banner;
    return sign->TurnTo(banner);
  }
}

void HangingSign::GoOn(const Ref<Object>& part) {
  auto sign = part->GetInParents<HangingSign>();
  if (sign) sign->_stayingAt = nullptr;
}

bool HangingSign::ShowsAnything(const Ref<Object>& banner) {
  return banner && banner->IsActiveInScene() && banner->GetInChildren<Graphic>();
}

// Under a finger, and while it waits for the answer to a press, a banner stays: a tap means what it was aimed at.
bool HangingSign::IsTurnOver() const {
  if (!ShowsAnything(_banner)) return true;
  if (_stayingAt || Clock::Time() < _turnEnds) return false;
  auto isPressed = [](auto& button) { return button->State() == ButtonState::Pressed; };
  return std::ranges::none_of(_banner->GetAllInChildren<Widget>(), isPressed);
}

Ref<Object> HangingSign::Next() const {
  int count = GetObject().ChildCount(), last = _banner ? _banner->Index() : -1;
  // Begins after the last banner and tries that one at the end: of three, after 1 come 2, 0 and 1.
  // With none so far, -1 makes it begin at 0.
  for (int step = 1; step <= count; ++step)
    if (auto banner = GetObject().Child((last + step) % count); ShowsAnything(banner)) return banner;
  return {};
}

void HangingSign::TurnTo(const Ref<Object>& banner) {
  _turnEnds = Clock::Time() + SecondsOfTurn;
  if (banner != _stayingAt) _stayingAt = nullptr;
  if (banner == _banner) return;
  // Finishes an earlier fold at once, so that its banner isn't left half open when the tween is
  // replaced.
  _folding.Complete();
  _unfolding.Kill();
  if (_banner) _folding = Tween::Scale(_banner, Folded, SecondsToFold);
  if (banner) _unfolding = Tween::Scale(banner, Vec2{1, 1}, SecondsToUnfold).Delay(SecondsToFold).Ease(Ease::OutBack);
  _banner = banner;
}
