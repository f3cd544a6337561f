// Spare parts that fit what was laid out for an ordinary phone to other screens. Each acts once, when it is made.
#pragma once

#include "core/Names.h"
#include "engine/scene/Canvas.h"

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

// Stretches a sprite over the machine camera's view; with its aspect kept, it covers the view.
class AutoStretchSprite : public Component {
 public:
  bool KeepAspectRatio = false;
  bool IgnoreHeight = false;  // the height keeps its scale
  void Resize(bool keepAspect);
  void ResizeEditor() { Resize(KeepAspectRatio); }

 protected:
  void OnCreated() override { Resize(KeepAspectRatio); }

 private:
  BOOST_DESCRIBE_CLASS(AutoStretchSprite, (Component), (KeepAspectRatio, IgnoreHeight, ResizeEditor), (), ())
};
