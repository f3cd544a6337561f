/*
 * Gives an image its own copy of a loaded material and keeps that copy in step with the
 * component's settings. OnStart makes the copy and notes its values; OnFrame then calls
 * ApplyEffects only when the settings differ from what was last noted.
 */
#include "ui/widgets/effects/MaterialEffects.h"

#include "engine/content/Describe.h"
#include "engine/content/Resources.h"

REGISTER_COMPONENT(UI_HueSaturation_Effects);

namespace {

constexpr const char *ContrastLow = "_Contrast_Low", *ContrastHigh = "_Contrast_High",
                     *TransperacyFromBlack = "_TransperacyFromBlack", *BlendMode_VividMulti = "_BlendMode_VividMulti",
                     *UseSpriteOriginalColor = "_UseSpriteOriginalColor";

}  // namespace

void UI_HueSaturation_Effects::OnStart() {
  _image = Get<Image>();
  auto original = Resources::Load<Material>(UI_HUE_SATURATION_MATERIAL_PATH);
  if (!_image || !original) return;
  // Writing to the loaded material itself would change every picture that shares it.
  const Material& own = *(_image->material = std::make_shared<Material>(*original));
  // Taken from the copy, not from the settings, so that a template's differing values count as a
  // change and get written.
  _previous = {own.Number(ContrastLow), own.Number(ContrastHigh), own.Number(TransperacyFromBlack) > 0,
               own.Number(BlendMode_VividMulti) > 0, own.Number(UseSpriteOriginalColor) > 0};
}

void UI_HueSaturation_Effects::OnFrame() {
  if (Settings() != _previous) ApplyEffects();
}

void UI_HueSaturation_Effects::ApplyEffects() {
  if (!_image || !_image->material) return;
  Material& own = *_image->material;
  own.Set(ContrastLow, _low);
  own.Set(ContrastHigh, _high);
  own.Set(TransperacyFromBlack, _TransperacyFromBlack ? 1.f : 0.f);
  own.Set(BlendMode_VividMulti, _BlendMode_VividMulti ? 1.f : 0.f);
  own.Set(UseSpriteOriginalColor, _UseSpriteOriginalColor ? 1.f : 0.f);
  _previous = Settings();
}
