// Tells in which direction the player swiped, wherever on the screen.
#pragma once

#include "core/Names.h"
#include "engine/widgets/Input.h"

class SwipeDetector : public Component, public TouchTarget {
 public:
  enum SWIPE_TYPES { NONE = 0, LEFT, RIGHT, UP, DOWN };

  Event<SWIPE_TYPES> OnFinishedSwipe;

  bool WantsPresses() const override { return false; }
  bool WantsDrags() const override { return true; }  // so that a swipe from a button doesn't tap it

 protected:
  void OnFrame() override;

 private:
  static SWIPE_TYPES DirectionOf(Vec2 swipe);
  bool BelongsToAnotherPopup(const Touch& touch) const;  // which has come up over this one

  Vec2 firstPressPos, secondPressPos;  // pixels
  Vec2 currentSwipe;                   // of length 1, or 0 after a tap
  BOOST_DESCRIBE_CLASS(SwipeDetector, (Component), (), (), ())
};
