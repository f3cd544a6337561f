#include "ui/widgets/effects/ObjectEffects.h"

#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(RotateSprite);
REGISTER_COMPONENT(FreezeTransformRotation);
REGISTER_COMPONENT(ParticleOnOff);
REGISTER_COMPONENT(ObjectDarkener);
REGISTER_COMPONENT(GroupMaskNonCanvas);

void RotateSprite::OnFrame() {
  GetPlace().SetLocalRotation(GetPlace().LocalRotation() + speed * static_cast<float>(Clock::Delta()));
}

void FreezeTransformRotation::OnStart() {
  iniRot = GetPlace().WorldRotation();
}
void FreezeTransformRotation::OnLateFrame() {
  GetPlace().SetWorldRotation(iniRot);
}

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
  float light = 1 - std::clamp(level, 0.f, 1.f);
  for (auto& image : items)
    if (image) image->color = {light, light, light, 1};
}

void ObjectDarkener::AddObjectsToDark(const std::vector<Ref<Image>>& images) {
  items.insert(items.end(), images.begin(), images.end());
  ChangeDarknessLevel(_darknessLevel);
}

// ---- GroupMaskNonCanvas

void GroupMaskNonCanvas::OnFrame() {
  if (alpha == currentAlpha) return;
  currentAlpha = alpha;
  setAlpha(alpha);
}

void GroupMaskNonCanvas::setAlpha(float value) {
  for (auto& sprite : GetObject().GetAllInChildren<SpriteRenderer>()) sprite->SetAlpha(value);
  for (auto& text : GetObject().GetAllInChildren<Text>()) text->SetAlpha(value);
}
