// Fits what was laid out for an ordinary phone to tablets.
#pragma once

#include "ui/widgets/fitting/FitsScreen.h"

// Scales and moves its object on tablets. Nothing without a machine's camera.
class TabletScaler : public FitsScreen {
 public:
  float xScaleFacor = 1, yScaleFacor = 1;
  Vec2 shift;
  void UpdateScale();  // on top of the present scale and place

 private:
  void Fit() override {
    Change();
    UpdateScale();
  }
  BOOST_DESCRIBE_CLASS(TabletScaler, (FitsScreen), (xScaleFacor, yScaleFacor, shift, UpdateScale), (), ())
};
