// Scales a rectangle down where its parent is too narrow for it.
#pragma once

#include "core/Names.h"

class ShrinkToFit : public Component {
  void OnLateFrame() override;
  BOOST_DESCRIBE_CLASS(ShrinkToFit, (Component), (), (), ())
};
