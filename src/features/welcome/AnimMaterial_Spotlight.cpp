/*
 * Copies the spotlight's values into the image's material each frame, so changes made by an
 * animation show at once.
 */
#include "features/welcome/AnimMaterial_Spotlight.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(AnimMaterial_Spotlight);

void AnimMaterial_Spotlight::OnFrame() {
  if (!image || !image->material) return;
  // Properties that the material lacks are skipped, so one with fewer of them works too.
  auto pass = [&material = *image->material](const char* property, auto value) {
    if (material.Has(property)) material.Set(property, value);
  };
  pass("_Xpos", Xpos);
  pass("_Ypos", Ypos);
  pass("_Spotlight_Focus", Focus);
  pass("_Spotlight_Radius", Radius);
  pass("_Spotlight_Scale", Scale);
  pass("_ColorIntensity", ColorIntensity);
}
