/*
 * Small components that each change one visible thing, such as an outline, a material, a rotation
 * or a layer. Typically the start looks up a neighbouring component and each frame writes the
 * present values to it; where the neighbour is missing, nothing is written. They do not call each
 * other.
 */
#include "spares/Effects.h"

#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Canvas.h"

REGISTER_COMPONENT(OutlineGlowEffect);
REGISTER_COMPONENT(AnimMaterial);
REGISTER_COMPONENT(SpriteUvEffect);
REGISTER_COMPONENT(AnimMaterial_Spotlight);
REGISTER_COMPONENT(RotateSprite);
REGISTER_COMPONENT(FreezeTransformRotation);
REGISTER_COMPONENT(GroupMaskNonCanvas);
REGISTER_COMPONENT(ParticleShare);
REGISTER_COMPONENT(ResetAnimationSprite);
REGISTER_COMPONENT(ExposeSortingLayer);

namespace {

// Skips a property that the material lacks, so one component serves materials that know only some
// of its values.
template <class Value>
void Pass(Material& material, const char* property, const Value& value) {
  if (material.Has(property)) material.Set(property, value);
}

}  // namespace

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
  // Each way starts from the present opacity and, once done, turns round and starts the next. From
  // 1 with the default values: 2 seconds down to 0, as fadeIn begins false, then 2 seconds up to
  // 1.
  Tween::Value(this, _outline->outline.color.a, fadeIn ? endPoint : 0, duration, show).OnDone({this, turnRound});
}

void AnimMaterial::OnStart() {
  image = Get<Image>();
  if (image) mat = image->material;
}

void AnimMaterial::OnFrame() {
  if (!mat) return;
  Pass(*mat, OPACITY, Opacity);
  Pass(*mat, COLOR_INTENSITY, ColorIntensity);
}

void SpriteUvEffect::OnStart() {
  img = Get<RawImage>();
  if (!img || !sprite || !sprite->texture) return;
  Vec2 tile{static_cast<float>(sprite->texture->Width()), static_cast<float>(sprite->texture->Height())};
  // The count goes by the screen, not by the picture: 1920 across with a tile of 256 and a repeat
  // of 3 gives 22.5 tiles.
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
  // Both corners move by the same amount, so the pattern slides without changing its size.
  img->part = {{moveByX, moveByY}, {moveByX + horizontalTiles, moveByY + verticalTiles}};
}

void AnimMaterial_Spotlight::OnFrame() {
  if (!image || !image->material) return;
  auto& material = *image->material;
  Pass(material, "_Xpos", Xpos);
  Pass(material, "_Ypos", Ypos);
  Pass(material, "_Spotlight_Focus", Focus);
  Pass(material, "_Spotlight_Radius", Radius);
  Pass(material, "_Spotlight_Scale", Scale);
  Pass(material, "_ColorIntensity", ColorIntensity);
}

void RotateSprite::OnFrame() {
  GetPlace().SetLocalRotation(GetPlace().LocalRotation() + speed * static_cast<float>(Clock::Delta()));
}

void FreezeTransformRotation::OnStart() {
  iniRot = GetPlace().WorldRotation();
}

void FreezeTransformRotation::OnLateFrame() {
  GetPlace().SetWorldRotation(iniRot);
}

void GroupMaskNonCanvas::OnFrame() {
  // currentAlpha begins at -1, so the first frame applies an alpha of 0 or more. Later the
  // children are written only when alpha changes; one that joins in between keeps its own opacity
  // until then.
  if (alpha == currentAlpha) return;
  currentAlpha = alpha;
  setAlpha(alpha);
}

void GroupMaskNonCanvas::setAlpha(float value) {
  for (auto& sprite : GetObject().GetAllInChildren<SpriteRenderer>()) sprite->SetAlpha(value);
  for (auto& text : GetObject().GetAllInChildren<Text>()) text->SetAlpha(value);
}

void ParticleShare::OnFrame() {
  // What exceeds the shorter list is left out: 3 places and 2 emitters use the pairs 0, 1, 0, 1.
  size_t count = std::min(emitTransforms.size(), emitters.size());
  if (count == 0) return;
  auto& from = emitTransforms[emitIndex % count];
  // The index moves on before the check below, so a missing pair costs its turn but does not block
  // the others.
  auto& emitter = emitters[emitIndex++ % count];
  if (!from || !emitter) return;
  emitter->GetPlace().SetWorldPosition(from->place.WorldPosition());
  emitter->GetPlace().SetWorldRotation(from->place.WorldRotation());
  emitter->GetPlace().SetLocalScale(from->place.LocalScale());
  emitter->Emit(emitAmount);
}

void ParticleShare::OnDisabled() {
  for (auto& emitter : emitters)
    if (emitter) emitter->Clear();
}

void ResetAnimationSprite::OnStart() {
  _renderer = Get<SpriteRenderer>();
  if (_renderer) _first = _renderer->sprite;
}

void ResetAnimationSprite::OnDisabled() {
  if (_renderer) _renderer->sprite = _first;
}

// Without realTime, a later change of the name or order shows only after another call of this.
void ExposeSortingLayer::setSorting() {
  Layer layer{sortingLayerName, sortingLayerOrder};
  if (auto particles = Get<Particles>()) particles->layer = layer;
  if (auto text = Get<Text>()) text->layer = layer;
}

void ExposeSortingLayer::OnFrame() {
  if (realTime) setSorting();
}
