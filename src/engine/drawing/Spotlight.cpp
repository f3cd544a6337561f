/*
 * Darkens a rectangle except for a soft-edged hole, which is a circle or a rounded box around a
 * followed object. CurrentHole works the hole out anew for each drawing and each touch, so both go
 * by where the target is at that moment. A hole is a core box, a clear radius around it and a soft
 * rim beyond that.
 */
#include "engine/drawing/Spotlight.h"

#include "engine/content/Describe.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Canvas.h"

namespace engine {

REGISTER_COMPONENT(Spotlight);

Hole Hole::Of(const Material& material, Box box) {
  Vec2 center = box.min + box.Size() * Vec2{material.Number("_Xpos", 0.5f), material.Number("_Ypos", 0.5f)};
  float outer =
      std::max(0.0f, material.Number("_Spotlight_Radius") * material.Number("_Spotlight_Scale", 1)) * box.Height();
  float focus = std::clamp(material.Number("_Spotlight_Focus", 0.8f), 0.0f, 1.0f);
  // In a box 1000 high, a radius of 0.2 at scale 1 gives 200; a focus of 0.8 splits that into 160
  // clear and 40 soft.
  return {{center, center}, outer * focus, outer * (1 - focus)};
}

bool Hole::Contains(Vec2 point) const {
  Vec2 nearest{std::clamp(point.x, core.min.x, core.max.x), std::clamp(point.y, core.min.y, core.max.y)};
  // The soft rim isn't part of the hole, so touches there still meet the shade.
  return (point - nearest).Length() < radius;
}

// Spokes from the corners of the core: between two of them lie a piece of the soft rim and a piece of the shade.
void Hole::DrawShade(Painter& painter, Box box, Color color) const {
  if (radius + softness <= 0) return painter.Quad(nullptr, box, {}, color);
  // 13 spokes make 12 steps of 7.5 degrees per corner. The last spoke of a corner and the first of
  // the next have the same angle but start at different corners, which gives the straight side
  // between them.
  constexpr int SpokesPerCorner = 13;
  const Vec2 corners[] = {core.max, {core.min.x, core.max.y}, core.min, {core.max.x, core.min.y}};
  auto at = [&](int spoke, float distance, Color shade) {
    // The remainder brings spoke 52 back to the first, which closes the ring.
    int corner = spoke / SpokesPerCorner % 4;
    float angle = (corner + spoke % SpokesPerCorner / (SpokesPerCorner - 1.0f)) * Pi / 2;
    return Vertex{corners[corner] + Vec2{std::cos(angle), std::sin(angle)} * distance, {}, shade};
  };
  auto draw = [&](std::vector<Vertex> piece) {
    piece = CutOff(CutOff(piece, box.min, {1, 0}), box.min, {0, 1});
    painter.Polygon(nullptr, CutOff(CutOff(piece, box.max, {-1, 0}), box.max, {0, -1}));
  };
  // The box's diagonal and the distance of the centres take the spokes past the box even if the
  // hole lies to one side; draw then cuts the pieces at its four sides.
  float rim = radius + softness, beyond = rim + box.Size().Length() + (box.Center() - core.Center()).Length();
  // The same colour at alpha 0, so that only the opacity changes across the rim.
  Color clear = color.WithAlpha(0);
  for (int i = 0; i < 4 * SpokesPerCorner; ++i) {
    draw({at(i, radius, clear), at(i, rim, color), at(i + 1, rim, color), at(i + 1, radius, clear)});
    draw({at(i, rim, color), at(i, beyond, color), at(i + 1, beyond, color), at(i + 1, rim, color)});
  }
}

Hole Spotlight::CurrentHole() const {
  // Without a radius the softness is dropped too, and DrawShade fills the whole box.
  if (!_target) return {{center, center}, radius, radius > 0 ? softness : 0};
  auto viewOf = [](const Object& object) {
    auto camera = Camera::Of(object);
    return camera ? camera->View() : ScreenView();
  };
  auto sprite = _target->Get<SpriteRenderer>();
  // The target may be seen by another camera, so its box goes through that camera's view and back
  // through the view of this object.
  Matrix toLocal = (viewOf(GetObject()) * GetPlace().ToWorld()).Inverse() * viewOf(*_target);
  Box around = toLocal.Around(sprite ? sprite->Bounds() : _target->place.WorldBox()).Grow(margin);
  // A target of 200 by 60 with margin 20 becomes 240 by 100. The rounding is the least of 120, 50
  // and 60, so the core is 140 by 0 and the radius 50 brings the hole back to 240 by 100.
  float rounding = std::max(0.0f, std::min({around.Width() / 2, around.Height() / 2, 3 * margin}));
  Box core = around.Grow(-rounding);
  return {Box{core.min, core.min}.Around(core.max), rounding, softness};
}

void Spotlight::Draw(Painter& painter) {
  CurrentHole().DrawShade(painter, DrawnBox(), color);
}

bool Spotlight::IsHit(Vec2 localPoint) const {
  return Graphic::IsHit(localPoint) && !CurrentHole().Contains(localPoint);
}

}  // namespace engine
