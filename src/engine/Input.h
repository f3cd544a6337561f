// Touches, and keys that stand in for them.
#pragma once

#include <string_view>
#include <vector>

#include "engine/Action.h"
#include "engine/Object.h"

namespace engine {

struct Touch {
  int finger = 0;  // the mouse is finger 0
  Vec2 screen;     // pixels from the bottom left
  Vec2 pressedAt;  // where it went down
  Vec2 world;      // on the plane of the canvases
  Vec2 moved;      // since the last frame, in pixels
};

enum class TouchPhase { Began, Moved, Still, Ended, Cancelled };

// A component that wants touches. They go to the topmost graphic under the finger that takes touches, and from there to
// the nearest component above it that wants this kind.
class TouchTarget {
 public:
  virtual ~TouchTarget() = default;
  virtual bool WantsPresses() const { return true; }
  virtual bool WantsDrags() const { return false; }
  virtual void OnTouchDown(const Touch& touch) {}
  virtual void OnTouchUp(const Touch& touch) {}     // wherever the finger is by then
  virtual void OnTouchEnter(const Touch& touch) {}  // back on it while pressed
  virtual void OnTouchLeave(const Touch& touch) {}
  virtual void OnTap(const Touch& touch) {}  // released on it, and no drag began
  virtual void OnDragBegin(const Touch& touch) {}
  virtual void OnDrag(const Touch& touch) {}
  virtual void OnDragEnd(const Touch& touch) {}
};

// A box in the world that takes touches where there is no canvas. Switch the component off to let them pass.
class TouchBox : public Component {
 public:
  Vec2 center, size{1, 1};
  Box WorldBox() const;
  BOOST_DESCRIBE_CLASS(TouchBox, (Component), (center, size), (), ())
};

enum class Key { Left, Right, Up, Down, Enter, Escape, Space, Digit0, R };

class Input {
 public:
  struct Finger {
    Touch touch;
    TouchPhase phase;
  };
  static const std::vector<Finger>& Fingers();  // of this frame, those that just ended included
  static bool HasTouchScreen();
  static bool WasKeyPressed(Key key);        // in this frame
  static Ref<Object> ObjectAt(Vec2 screen);  // that would take a touch there

  static Event<const Touch&> OnAnyTouchDown;  // before anybody else hears of it

  // What the window reports, and what tests say happened. It takes effect in the next Step().
  static void Press(int finger, Vec2 screen);
  static void Move(int finger, Vec2 screen);
  static void Release(int finger, Vec2 screen);
  static void Scroll(Vec2 screen, Vec2 by);
  static void PressKey(Key key);
  static void Type(std::string_view text);  // into the focused text field
  static void EraseLetter();

  static void Step();  // the engine's touch round
};

}  // namespace engine
