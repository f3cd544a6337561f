/*
 * Draws the shadow, then the outline, then the picture itself, so that each covers the one before.
 */
#include "selling/sales/generator/EdgedImage.h"

#include "engine/drawing/PictureShape.h"

REGISTER_COMPONENT(EdgedImage);

void EdgedImage::Draw(Painter& painter) {
  DrawCopy(painter, shadow.distance, shadow.color);
  for (float x : {-outline.distance.x, outline.distance.x})
    for (float y : {-outline.distance.y, outline.distance.y}) DrawCopy(painter, {x, y}, outline.color);
  Image::Draw(painter);
}

Box EdgedImage::DrawnBox() const {
  Box box = Image::DrawnBox();
  // The farthest copy decides, on both sides: outline 2 and shadow 5 widen the box by 5 left and
  // right.
  Vec2 reach{std::max(std::abs(outline.distance.x), std::abs(shadow.distance.x)),
             std::max(std::abs(outline.distance.y), std::abs(shadow.distance.y))};
  return {box.min - reach, box.max + reach};
}

void EdgedImage::DrawCopy(Painter& painter, Vec2 offset, Color shade) const {
  const Sprite* shown = Shown(sprite);
  // A copy without an offset would lie hidden exactly under the picture.
  if (!shown || offset == Vec2{}) return;
  Box box = GetPlace().LocalBox();
  // The alphas multiply, so the edges fade with the picture: 0.5 and 0.5 give 0.25.
  PictureShape::Of(*shown, {box.min + offset, box.max + offset}, shade.WithAlpha(shade.a * color.a))
      .Draw(painter, nullptr);
}
