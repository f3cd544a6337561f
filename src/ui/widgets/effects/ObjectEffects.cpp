/*
 * Stops a group of particles together, and paints a group of images in one grey that images added
 * later get, too.
 */
#include "ui/widgets/effects/ObjectEffects.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(ParticleOnOff);
REGISTER_COMPONENT(ObjectDarkener);

void ParticleOnOff::TurnOff() {
  for (auto& each : particles)
    if (each) each->Stop();
}

// ---- ObjectDarkener

void ObjectDarkener::OnStart() {
  ChangeDarknessLevel(_darknessLevel);
}

void ObjectDarkener::ChangeDarknessLevel(float level) {
  _darknessLevel = level;
  // A level of 0.25 leaves 0.75 of red, green and blue.
  float light = 1 - std::clamp(level, 0.f, 1.f);
  for (auto& image : items)
    if (image) image->color = {light, light, light, 1};
}

void ObjectDarkener::AddObjectsToDark(const std::vector<Ref<Image>>& images) {
  items.insert(items.end(), images.begin(), images.end());
  ChangeDarknessLevel(_darknessLevel);
}
