// Pictures. A sprite is a part of a texture; both are shared and go when nobody shows them any more.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"

namespace engine {

// Red, green, blue, alpha bytes from the top left, alpha not multiplied in.
struct Pixels {
  int width = 0, height = 0;
  std::vector<std::uint8_t> rgba;
};

// What the screen draws from. Its pixels reach the graphics card when it is first drawn, an SVG's at the size needed.
class Texture {
 public:
  static std::shared_ptr<Texture> FromPixels(Pixels pixels);
  // PNG, JPEG or SVG bytes; none when they can't be read.
  static std::shared_ptr<Texture> FromBytes(std::string_view bytes, std::string name = "DownloadedTexture");
  virtual ~Texture() = default;

  virtual int Width() const = 0;  // natural size in pixels
  virtual int Height() const = 0;
  virtual Pixels Read() const = 0;
  virtual void Write(Pixels pixels) = 0;  // for textures made from pixels
  std::string name;
};

struct Borders {
  float left = 0, top = 0, right = 0, bottom = 0;
  bool Any() const { return left != 0 || top != 0 || right != 0 || bottom != 0; }
};

class Sprite {
 public:
  std::string name;  // its file's name without folder and ending
  std::shared_ptr<Texture> texture;
  Box part{{0, 0}, {1, 1}};  // shares of the texture, y up
  Vec2 pivot{0.5f, 0.5f};
  float pixelsPerUnit = 100;  // in the world; on canvases a pixel is a unit
  Borders borders;            // nine-slice: corners that keep their size, in pixels

  Vec2 PixelSize() const;
  static std::shared_ptr<Sprite> Make(std::shared_ptr<Texture> texture, std::string name = {});
  std::shared_ptr<Sprite> Part(Box share) const;
};

using SpritePtr = std::shared_ptr<Sprite>;
using TexturePtr = std::shared_ptr<Texture>;

}  // namespace engine
