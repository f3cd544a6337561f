// Fit the backgrounds and reels of machine scenes to what their camera sees.
#pragma once

#include "core/VoraMonoton.h"

// Makes a sprite as wide as the machine camera's view and puts it in the middle.
class AdjustObjTabletIpad : public Component {
 public:
  void Set();
  void Setnow() { Set(); }

 protected:
  void OnCreated() override { Set(); }

 private:
  BOOST_DESCRIBE_CLASS(AdjustObjTabletIpad, (Component), (Set), (), ())
};

// The inner area of the screen that machines may use, between two markers.
class InternalSizeRect : public VoraMonoton<InternalSizeRect> {
 public:
  Ref<Object> RectTransform() const;  // its own object, when that is a rectangle
  Ref<Object> BottomLeftTransform() const { return _bottomLeftCorner; }
  Ref<Object> TopRightTransform() const { return _topRightCorner; }
  Box WorldSpaceCorners() const;  // as the UI camera sees them

 private:
  Ref<Object> _bottomLeftCorner, _topRightCorner;
  BOOST_DESCRIBE_CLASS(InternalSizeRect, (Component), (), (), (_bottomLeftCorner, _topRightCorner))
};
