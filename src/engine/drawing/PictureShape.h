// The shape of a picture: sliced by its borders, cut off by its fill, changed by its material.
#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/drawing/Painter.h"

namespace engine {

struct PictureShape {
  TexturePtr texture;        // none: plain colour
  Box part{{0, 0}, {1, 1}};  // of the texture, y up
  Box box;
  Color color;
  bool flipX = false, flipY = false;
  Borders borders;       // in units of the box
  Vec2 borderShares[2];  // the same as shares of the part: from the left bottom and from the right top
  FillKind fillKind = FillKind::None;
  float fill = 1;

  static PictureShape Of(const Sprite& sprite, Box box, Color color);
  void Draw(Painter& painter, const Material* material) const;

 private:
  Vec2 LargestTexture() const;
  void DrawAs(Painter& painter, const TexturePtr& shown, Color tint) const;
  void DrawShine(Painter& painter, const Material& material, Color tint) const;
  void DrawFilled(Painter& painter, const TexturePtr& shown, std::span<const Vertex> corners) const;
  template <class Each>
  void ForEachSlice(Color tint, const Each& each) const;
};

}  // namespace engine
