// Fits what was laid out for an ordinary phone to tablets.
#pragma once

#include "core/Names.h"

// Scales and moves its object on tablets. Nothing without a machine's camera.
class TabletScaler : public Component {
 public:
  float xScaleFacor = 1, yScaleFacor = 1;
  Vec2 shift;
  void UpdateScale();  // on top of the present scale and place

 protected:
  void OnCreated() override { UpdateScale(); }

 private:
  BOOST_DESCRIBE_CLASS(TabletScaler, (Component), (xScaleFacor, yScaleFacor, shift, UpdateScale), (), ())
};
