// Touches, and keys that stand in for them.
#pragma once

#include <string_view>
#include <vector>

#include "engine/basics/Action.h"
#include "engine/scene/Object.h"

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
// the nearest object above it with a component that wants this kind. All such components of that object hear of it, in
// their order, while they are enabled.
class TouchTarget {
 public:
  virtual ~TouchTarget() = default;
  virtual bool WantsPresses() const { return true; }
  virtual bool WantsDrags() const { return false; }
  virtual bool WantsWheel() const { return false; }
  virtual void OnTouchDown(const Touch& touch) {}
  virtual void OnTouchUp(const Touch& touch) {}     // wherever the finger is by then, or as a drag takes it away
  virtual void OnTouchEnter(const Touch& touch) {}  // back on it while pressed
  virtual void OnTouchLeave(const Touch& touch) {}
  virtual void OnTap(const Touch& touch) {}           // released on it, and no drag began
  virtual void OnDragPossible(const Touch& touch) {}  // a finger came down that may drag it
  virtual void OnDragBegin(const Touch& touch) {}
  virtual void OnDrag(const Touch& touch) {}
  virtual void OnDragEnd(const Touch& touch) {}
  virtual void OnWheel(Vec2 by) {}
};

// A box in the world that takes touches where no canvas does. Where boxes overlap, the layers of the sprites on their
// objects (or of the sorting group above) decide. Switch the component off to let touches pass.
class TouchBox : public Component {
 public:
  Vec2 center, size{1, 1};
  Box WorldBox() const;
  bool IsHit(Vec2 world) const;
  static Ref<Object> At(Vec2 screen);  // the object of the topmost one

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  BOOST_DESCRIBE_CLASS(TouchBox, (Component), (center, size), (), ())
};

enum class Key { Left, Right, Up, Down, Home, End, Delete, All, Enter, Escape, Space, Digit0, R };

class Input {
 public:
  struct Finger {
    Touch touch;
    TouchPhase phase;
  };
  static const std::vector<Finger>& Fingers();  // of this frame, those that just ended included
  static bool WasKeyPressed(Key key);           // in this frame
  static Ref<Object> ObjectAt(Vec2 screen);     // that would take a touch there

  static Event<const Touch&> OnAnyTouchDown;  // before anybody else hears of it

  // What the window reports, and what tests say happened. It takes effect in the next Step(), in this order. Each step
  // shows one change of a finger: a release right after its press waits for the step that follows, with all after it.
  static void Press(int finger, Vec2 screen);
  static void Move(int finger, Vec2 screen);
  static void Release(int finger, Vec2 screen);
  static void CancelAll();  // the window lost the fingers: they count as lifted, without a tap
  static void Scroll(Vec2 screen, Vec2 by);
  static void PressKey(Key key);
  static void Type(std::string_view text);  // into the focused text field
  static void EraseLetter();

  static void Step();  // the engine's touch round
};

}  // namespace engine
