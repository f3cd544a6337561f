// The base of pop-ups that leave over the top edge of the screen. They bring a dark background of their own, which goes
// first.
#pragma once

#include "engine/drawing/Graphic.h"
#include "ui/PopupBase.h"

class SlideAwayPopup : public PopupBase {
 protected:
  void SlideAway();
  Ref<Image> blackBg;

 private:
  BOOST_DESCRIBE_CLASS(SlideAwayPopup, (PopupBase), (), (blackBg), ())
};
