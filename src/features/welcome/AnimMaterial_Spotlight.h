// Hands the values of a spotlight, which an animation may drive, on to its picture's material.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"

class AnimMaterial_Spotlight : public Designed {
 public:
  float Xpos = 0, Ypos = 0, Focus = 0, Radius = 0, Scale = 0;
  Color ColorIntensity;

 protected:
  void OnStart() override { image = Get<Image>(); }
  void OnFrame() override;

 private:
  Ref<Image> image;
  BOOST_DESCRIBE_CLASS(AnimMaterial_Spotlight, (Designed), (Xpos, Ypos, Focus, Radius, Scale, ColorIntensity), (), ())
};
