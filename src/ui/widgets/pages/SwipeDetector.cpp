/*
 * Reads the first finger each frame and, once it lifts, turns the path from press to release into
 * a unit vector and then into one of four directions. Trembles, diagonals and presses that began
 * in another popup raise no event.
 */
#include "ui/widgets/pages/SwipeDetector.h"

#include "engine/content/Describe.h"
#include "engine/scene/Canvas.h"
#include "engine/widgets/Input.h"
#include "ui/PopupBase.h"

REGISTER_COMPONENT(SwipeDetector);

namespace {
constexpr float TapInches = 0.06f;  // a finger that moves less has only trembled
}

void SwipeDetector::OnFrame() {
  if (Input::Fingers().empty()) return;
  const auto& [touch, phase] = Input::Fingers().front();
  if (phase != TouchPhase::Ended || BelongsToAnotherPopup(touch)) return;
  firstPressPos = touch.pressedAt;
  secondPressPos = touch.screen;
  currentSwipe = secondPressPos - firstPressPos;
  float length = currentSwipe.Length();
  // At 72 dots per inch or fewer the limit is 4.32 pixels, so the division never meets a zero
  // length.
  currentSwipe = length > TapInches * std::max(Screen::DotsPerInch(), 72.f) ? currentSwipe / length : Vec2{};
  if (auto direction = DirectionOf(currentSwipe); direction != NONE) OnFinishedSwipe(direction);
}

bool SwipeDetector::BelongsToAnotherPopup(const Touch& touch) const {
  auto touched = Input::ObjectAt(touch.pressedAt);
  auto popup = touched ? touched->GetInParents<PopupBase>() : Ref<PopupBase>();
  return popup && popup != GetInParents<PopupBase>();
}

// A diagonal is none.
SwipeDetector::SWIPE_TYPES SwipeDetector::DirectionOf(Vec2 swipe) {
  // On a unit vector, below 0.5 means within 30 degrees of the axis: (0.6, 0.8) gives NONE.
  bool isUpright = std::abs(swipe.x) < 0.5f, isLevel = std::abs(swipe.y) < 0.5f;
  if (isUpright && swipe.y != 0) return swipe.y > 0 ? UP : DOWN;
  if (isLevel && swipe.x != 0) return swipe.x > 0 ? RIGHT : LEFT;
  return NONE;
}
