// Scales a rectangle down where its parent is too narrow for it. With a margin, it also takes the room of a wider one.
#pragma once

#include "core/Names.h"

class ShrinkToFit : public Component {
  void OnCreated() override;
  void OnLateFrame() override;

  float margin = -1;  // on either side
  float _leastWidth = 0;
  BOOST_DESCRIBE_CLASS(ShrinkToFit, (Component), (margin), (), ())
};
