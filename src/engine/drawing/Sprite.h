// A sprite is a part of a texture with a pivot, a size in the world, and borders that keep their size.
#pragma once

#include <memory>
#include <string>

#include "engine/basics/Geometry.h"
#include "engine/drawing/Texture.h"

namespace engine {

class Sprite {
 public:
  std::string name;  // its file's name without folder and ending
  TexturePtr texture;
  Box part{{0, 0}, {1, 1}};  // shares of the texture, y up
  Vec2 pivot{0.5f, 0.5f};
  float pixelsPerUnit = 100;  // in the world; on canvases a pixel is a unit
  Borders borders;            // nine-slice: corners that keep their size, in pixels

  Vec2 PixelSize() const;
  static std::shared_ptr<Sprite> Make(TexturePtr texture, std::string name = {});
  std::shared_ptr<Sprite> Part(Box share) const;
};

using SpritePtr = std::shared_ptr<Sprite>;

}  // namespace engine
