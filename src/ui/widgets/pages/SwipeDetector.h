// Tells in which direction the player swiped, wherever on the screen.
#pragma once

#include "core/Names.h"

class SwipeDetector : public Component {
 public:
  enum SWIPE_TYPES { NONE = 0, LEFT, RIGHT, UP, DOWN };

  Event<SWIPE_TYPES> OnFinishedSwipe;

 protected:
  void OnFrame() override;

 private:
  static SWIPE_TYPES DirectionOf(Vec2 swipe);

  Vec2 firstPressPos, secondPressPos;  // pixels
  Vec2 currentSwipe;                   // of length 1, or 0 after a tap
  BOOST_DESCRIBE_CLASS(SwipeDetector, (Component), (), (), ())
};
