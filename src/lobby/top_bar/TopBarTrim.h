// Two small things that only make the top bar look right.
#pragma once

#include "core/Names.h"

// Lets its star come out after 0, 1 or 2 seconds, so that a field of them does not twinkle in step.
class StarParent : public Component {
  void OnStart() override;
  BOOST_DESCRIBE_CLASS(StarParent, (Component), (), (), ())
};

// As wide as its parent, but for the round corners of a long phone.
class BetweenCorners : public Component {
  void OnFrame() override;
  BOOST_DESCRIBE_CLASS(BetweenCorners, (Component), (), (), ())
};
