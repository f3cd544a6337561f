// Machines are seen through a camera of their own, and canvases are not. Things that fly between them go by the screen.
#pragma once

#include "core/Names.h"
#include "engine/scene/Canvas.h"

// The place in the world at which `mover` has to be to cover `object` on the screen.
inline Vec2 SeenPlace(const Object& object, const Object& mover) {
  auto from = Camera::Of(object), to = Camera::Of(mover);
  Vec2 place = object.place.WorldPosition();
  if (from == to) return place;
  Vec2 pixels = from ? from->WorldToScreen(place) : WorldToScreen(place);
  return to ? to->ScreenToWorld(pixels) : ScreenToWorld(pixels);
}
