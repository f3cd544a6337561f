// What graphics draw with. It gathers triangles and hands them to the screen in as few batches as it can.
#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/basics/Geometry.h"

namespace engine {

class Texture;

struct Vertex {
  Vec2 position;  // local to the object that is drawn
  Vec2 uv;        // shares of the texture, y down from its top
  Color color;
  float light = 0;  // 1: brightens what lies below instead of covering it
};

class Painter {
 public:
  virtual ~Painter() = default;

  // No texture: plain colour.
  virtual void Triangles(const std::shared_ptr<Texture>& texture, std::span<const Vertex> vertices,
                         std::span<const int> indices) = 0;
  void Quad(const std::shared_ptr<Texture>& texture, Box box, Box uv, Color color);
  void Polygon(const std::shared_ptr<Texture>& texture, std::span<const Vertex> corners);  // without dents

  // However far parts of the next textures are stretched, each is made no finer than a whole one of so many units.
  virtual void LimitTextures(Vec2 units) = 0;

  // How many pixels of the screen a unit of the object that is drawn takes: texts are made as sharp as that. It stays
  // the same while the object grows or shrinks a little, and follows when it has come to rest.
  virtual float PixelsPerUnit() const = 0;
};

// Cuts off what lies on the other side of a line; what is left may be nothing. Colours and texture shares follow.
std::vector<Vertex> CutOff(std::span<const Vertex> corners, Vec2 pointOnLine, Vec2 towardsKept);

}  // namespace engine
