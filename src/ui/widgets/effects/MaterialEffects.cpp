#include "ui/widgets/effects/MaterialEffects.h"

#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Canvas.h"

REGISTER_COMPONENT(OutlineGlowEffect);
REGISTER_COMPONENT(AnimMaterial);
REGISTER_COMPONENT(SpriteUvEffect);
REGISTER_COMPONENT(UI_HueSaturation_Effects);

// ---- OutlineGlowEffect

void OutlineGlowEffect::OnStart() {
  _outline = Get<Text>();
  if (_outline) DoEffect();
}

void OutlineGlowEffect::DoEffect() {
  auto show = [this](double alpha) { _outline->outline.color.a = static_cast<float>(alpha); };
  auto turnRound = [this] {
    fadeIn = !fadeIn;
    DoEffect();
  };
  Tween::Value(this, _outline->outline.color.a, fadeIn ? endPoint : 0, duration, show).OnDone({this, turnRound});
}

// ---- AnimMaterial

void AnimMaterial::OnStart() {
  image = Get<Image>();
  if (image) mat = image->material;
}

void AnimMaterial::OnFrame() {
  if (!mat) return;
  if (mat->Has(OPACITY)) mat->Set(OPACITY, Opacity);
  if (mat->Has(COLOR_INTENSITY)) mat->Set(COLOR_INTENSITY, ColorIntensity);
}

// ---- SpriteUvEffect

void SpriteUvEffect::OnStart() {
  img = Get<RawImage>();
  if (!img || !sprite || !sprite->texture) return;
  Vec2 tile{static_cast<float>(sprite->texture->Width()), static_cast<float>(sprite->texture->Height())};
  horizontalTiles = Screen::Size().x / tile.x * repeat;
  verticalTiles = Screen::Size().y / tile.y * repeat;
  img->texture = sprite->texture;
  img->part = {{0, 0}, {horizontalTiles, verticalTiles}};
  if (setNaitveSize) GetPlace().SetSize(tile);
}

void SpriteUvEffect::OnFrame() {
  if (!img) return;
  auto seconds = static_cast<float>(Clock::UnscaledDelta());
  moveByX += slidingSpeedX * seconds;
  moveByY += slidingSpeedY * seconds;
  img->part = {{moveByX, moveByY}, {moveByX + horizontalTiles, moveByY + verticalTiles}};
}

// ---- UI_HueSaturation_Effects

namespace {

constexpr const char *ContrastLow = "_Contrast_Low", *ContrastHigh = "_Contrast_High",
                     *TransperacyFromBlack = "_TransperacyFromBlack", *BlendMode_VividMulti = "_BlendMode_VividMulti",
                     *UseSpriteOriginalColor = "_UseSpriteOriginalColor";

}  // namespace

void UI_HueSaturation_Effects::OnStart() {
  _image = Get<Image>();
  auto original = Resources::Load<Material>(UI_HUE_SATURATION_MATERIAL_PATH);
  if (!_image || !original) return;
  const Material& own = *(_image->material = std::make_shared<Material>(*original));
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
