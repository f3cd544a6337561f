/*
 * Implements materials and the components that put pictures on the screen. Each Draw works out a
 * box in local units, fills a PictureShape with texture, colour and options, and lets that draw
 * itself with the material. Images and sprite renderers first ask Shown which sprite counts at the
 * moment, as a running clip may swap it. Sprite renderers also enter themselves in a shared set,
 * which is searched for listeners.
 */
#include "engine/drawing/Graphic.h"

#include "engine/content/Describe.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/PictureShape.h"
#include "engine/motion/Sway.h"

namespace engine {

REGISTER_COMPONENT(Graphic);
REGISTER_COMPONENT(Image);
REGISTER_COMPONENT(RawImage);
REGISTER_COMPONENT(SpriteRenderer);
REGISTER_COMPONENT(FadeGroup);
REGISTER_COMPONENT(Clip);
REGISTER_COMPONENT(SortingGroup);

// ---- Material

bool Material::Has(std::string_view property) const {
  return _properties.contains(property);
}

float Material::Number(std::string_view property, float otherwise) const {
  auto found = _properties.find(property);
  // A property that holds a colour counts as missing here, as get_if gives null for the other
  // type.
  const float* number = found == _properties.end() ? nullptr : std::get_if<float>(&found->second);
  return number ? *number : otherwise;
}

Color Material::Tint(std::string_view property, Color otherwise) const {
  auto found = _properties.find(property);
  const Color* tint = found == _properties.end() ? nullptr : std::get_if<Color>(&found->second);
  return tint ? *tint : otherwise;
}

void Material::Set(std::string_view property, float value) {
  // Replaces a colour of the same name, too. The version grows even if the value is the same.
  _properties.insert_or_assign(std::string(property), value);
  ++_version;
}

void Material::Set(std::string_view property, Color value) {
  _properties.insert_or_assign(std::string(property), value);
  ++_version;
}

// ---- Graphic

Box Graphic::DrawnBox() const {
  return GetPlace().LocalBox();
}
bool Graphic::IsHit(Vec2 localPoint) const {
  return DrawnBox().Contains(localPoint);
}

// A sprite without a texture counts as none, so callers need to test only for null.
const Sprite* Graphic::Shown(const SpritePtr& own) const {
  const Sway* sway = GetPlace().Swaying();
  const Sprite* swapped = sway ? sway->Sum().picture : nullptr;
  const Sprite* shown = swapped ? swapped : own.get();
  return shown && shown->texture ? shown : nullptr;
}

Box Clip::WindowBox() const {
  Box box = GetPlace().LocalBox();
  return {box.min + inset, box.max - inset};
}

// ---- Image

namespace {

Box FitInside(Box box, Vec2 picture) {
  // Avoids a division by zero. Otherwise the smaller scale wins: a picture of 50x50 in a box of
  // 200x100 is scaled by 2 and becomes 100x100 in its middle.
  if (picture.x <= 0 || picture.y <= 0) return box;
  float scale = std::min(box.Width() / picture.x, box.Height() / picture.y);
  Vec2 half = picture * scale / 2;
  return {box.Center() - half, box.Center() + half};
}

// A bar with borders keeps its round end: it is drawn shorter. Only what is left below the width of both borders is cut
// off, and returned as a share of the shorter box.
float ShortenToFill(Box& box, const Borders& borders, float fill) {
  float filled = box.Width() * fill, ends = borders.left + borders.right;
  if (borders.right <= 0 || box.Width() <= ends) return fill;
  // With a width of 100 and borders of 20 each, a fill of 0.7 gives a box of 70 and a share of 1.
  // A fill of 0.1 gives a box of 40, of which 10 / 40 = 0.25 is shown.
  float width = std::max(filled, ends);
  box.max.x = box.min.x + width;
  return filled / width;
}

}  // namespace

void Image::SetFill(float share) {
  _fill = std::clamp(share, 0.0f, 1.0f);
  if (fillKind == FillKind::None) fillKind = FillKind::Horizontal;
}

void Image::SetNativeSize() {
  if (sprite) GetPlace().SetSize(sprite->PixelSize());
}

void Image::Draw(Painter& painter) {
  const Sprite* shown = Shown(sprite);
  if (!shown && !plain) return;
  Box box = GetPlace().LocalBox();
  // Comes before the shortening, which changes the proportions of the box on purpose.
  if (shown && keepAspect) box = FitInside(box, shown->PixelSize());
  float fill = _fill;
  if (shown && fillKind == FillKind::Horizontal) fill = ShortenToFill(box, shown->borders, fill);
  PictureShape shape = shown ? PictureShape::Of(*shown, box, color) : PictureShape{.box = box, .color = color};
  shape.fillKind = fillKind;
  shape.fill = fill;
  shape.Draw(painter, material.get());
}

// ---- RawImage

void RawImage::Draw(Painter& painter) {
  if (!texture || part.IsEmpty()) return;
  // The texture is repeated tile by tile; far more tiles than one can see are no picture.
  constexpr float MostTiles = 64;
  Box box = GetPlace().LocalBox();
  // The part is counted in whole textures: a width of 2 shows it twice, each half as wide as the
  // box.
  Vec2 tile = box.Size() / std::min(part.Width(), MostTiles);
  tile.y = box.Height() / std::min(part.Height(), MostTiles);
  Vec2 first{std::floor(part.min.x), std::floor(part.min.y)};
  for (float y = first.y; y < part.max.y && y < first.y + MostTiles + 1; ++y)
    for (float x = first.x; x < part.max.x && x < first.x + MostTiles + 1; ++x) {
      // Tiles at the edges are cut. A part from 0.5 to 1.5 shows the right half of tile 0, then
      // the left half of tile 1.
      Box shown = Box{{x, y}, {x + 1, y + 1}}.Intersect(part);
      if (shown.IsEmpty()) continue;
      PictureShape shape{.texture = texture,
                         .part = {shown.min - Vec2{x, y}, shown.max - Vec2{x, y}},
                         .box = {box.min + (shown.min - part.min) * tile, box.min + (shown.max - part.min) * tile},
                         .color = color};
      shape.Draw(painter, material.get());
    }
}

// ---- SpriteRenderer

namespace {

std::set<const SpriteRenderer*>& AllSprites() {
  // Never freed, so that sprites destroyed while the program ends can still take themselves out.
  static auto* all = new std::set<const SpriteRenderer*>;
  return *all;
}

}  // namespace

SpriteRenderer::SpriteRenderer() {
  takesTouches = false;
  AllSprites().insert(this);
}
SpriteRenderer::~SpriteRenderer() {
  AllSprites().erase(this);
}

bool SpriteRenderer::DoesAnybodyWatch() {
  return std::any_of(AllSprites().begin(), AllSprites().end(),
                     [](auto* each) { return each->IsActiveAndEnabled() && each->OnBecameVisible.HasListeners(); });
}

Box SpriteRenderer::DrawnBox() const {
  const Sprite* shown = Shown(sprite);
  if (!shown) return {};
  // The pivot lies at the local origin: 200x100 pixels at 100 per unit with the pivot (0.5, 0)
  // give a box from (-1, 0) to (1, 1). The lower limit avoids a division by zero.
  Vec2 size = shown->PixelSize() / std::max(shown->pixelsPerUnit, 0.001f);
  return {-(size * shown->pivot), size * (Vec2{1, 1} - shown->pivot)};
}

Box SpriteRenderer::Bounds() const {
  return GetPlace().ToWorld().Around(DrawnBox());
}

void SpriteRenderer::Draw(Painter& painter) {
  const Sprite* shown = Shown(sprite);
  if (!shown) return;
  PictureShape shape = PictureShape::Of(*shown, DrawnBox(), color);
  // The box has the proportions of the sprite, so no border needs to keep its size.
  shape.borders = {};
  shape.flipX = flipX;
  shape.flipY = flipY;
  shape.Draw(painter, material.get());
}

// ---- FadeGroup

void FadeGroup::SetAlpha(float alpha) {
  _alpha = std::clamp(alpha, 0.0f, 1.0f);
}

}  // namespace engine
