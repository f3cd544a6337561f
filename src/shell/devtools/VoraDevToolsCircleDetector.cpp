/*
 * Collects the points of a single moving finger and checks after each new one whether they form a
 * closed loop. Enough loops in a row raise the event.
 */
#include "shell/devtools/VoraDevToolsCircleDetector.h"

#include "engine/content/Describe.h"
#include "engine/scene/Canvas.h"
#include "engine/widgets/Input.h"

REGISTER_COMPONENT(VoraDevToolsCircleDetector);

namespace {

constexpr float ShortestStep = 10;  // pixels
constexpr size_t FewestPoints = 10;

float Dot(Vec2 a, Vec2 b) {
  return a.x * b.x + a.y * b.y;
}

}  // namespace

void VoraDevToolsCircleDetector::OnFrame() {
  if (IsGestureDone()) OnCompletedCirclesToOpen();
}

void VoraDevToolsCircleDetector::Forget() {
  gestureDetector.clear();
  gestureCount = 0;
}

bool VoraDevToolsCircleDetector::CollectPoint() {
  const auto& fingers = Input::Fingers();
  // No finger, or a second one, also resets the count, so several circles must be drawn without
  // lifting the finger.
  if (fingers.size() != 1) {
    Forget();
    return false;
  }
  auto& [touch, phase] = fingers[0];
  if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled) gestureDetector.clear();
  if (phase != TouchPhase::Moved) return false;
  if (!gestureDetector.empty() && (touch.screen - gestureDetector.back()).Length() <= ShortestStep) return false;
  gestureDetector.push_back(touch.screen);
  return true;
}

bool VoraDevToolsCircleDetector::IsGestureDone() {
  if (!CollectPoint() || gestureDetector.size() < FewestPoints) return false;
  gestureSum = {};
  gestureLength = 0;
  Vec2 before;
  for (size_t i = 0; i + 2 < gestureDetector.size(); ++i) {
    Vec2 step = gestureDetector[i + 1] - gestureDetector[i];
    // A negative product means a turn of more than 90 degrees between two steps, as in scribbling.
    if (Dot(step, before) < 0) {  // it turned back
      Forget();
      return false;
    }
    gestureSum += step;
    gestureLength += step.Length();
    before = step;
  }
  float around = Screen::Size().x + Screen::Size().y;
  // A circle is a long way that ends near its start. On 1080x1920 the sum is 3000, so the way must
  // exceed 750 pixels and the straight line stay below 375.
  if (gestureLength <= around / 4 || gestureSum.Length() >= around / 8) return false;
  gestureDetector.clear();
  return ++gestureCount >= numOfCircleToShow;
}
