// Small parts that fit what was laid out for an ordinary phone to other screens. Each acts once, when it is made, and
// has a test of its own for the screen's shape.
#pragma once

#include "core/Names.h"
#include "engine/scene/Canvas.h"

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

// Scales its object on very wide phones.
class WideDeviceScaler : public Component {
 public:
  float xScaleFacor = 1, yScaleFacor = 1;
  void UpdateScale();  // on top of the present scale
  void CallSize() { UpdateScale(); }

 protected:
  void OnCreated() override { UpdateScale(); }

 private:
  BOOST_DESCRIBE_CLASS(WideDeviceScaler, (Component), (xScaleFacor, yScaleFacor, UpdateScale), (), ())
};

// Fits the canvas to the screen's height on all but narrow screens. Nothing without the lobby's camera.
class MatchWidthOrHeight : public Component {
 public:
  Ref<Canvas> cnv;  // none: the one on its object
  void getComp();

 protected:
  void OnCreated() override;

 private:
  BOOST_DESCRIBE_CLASS(MatchWidthOrHeight, (Component), (cnv), (), ())
};

// Fits the canvas to the screen's height on tablets.
class TabletCanvasMatch : public Component {
 public:
  Ref<Canvas> cnvs;  // none: the one on its object
  void getComp();

 protected:
  void OnCreated() override;

 private:
  BOOST_DESCRIBE_CLASS(TabletCanvasMatch, (Component), (cnvs), (), ())
};

// Tells the material of its picture how wide the mask is.
class ShaderMask : public Component {
 protected:
  void OnCreated() override;

 private:
  BOOST_DESCRIBE_CLASS(ShaderMask, (Component), (), (), ())
};
