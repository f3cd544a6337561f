// What graphics draw with. It gathers triangles and hands them to the screen in as few batches as it can.
#pragma once

#include <memory>
#include <span>

#include "engine/Geometry.h"

namespace engine {

class Texture;

struct Vertex {
  Vec2 position;  // local to the object that is drawn
  Vec2 uv;        // shares of the texture, y down from its top
  Color color;
};

class Painter {
 public:
  virtual ~Painter() = default;

  // No texture: plain colour.
  virtual void Triangles(const std::shared_ptr<Texture>& texture, std::span<const Vertex> vertices,
                         std::span<const int> indices) = 0;
  void Quad(const std::shared_ptr<Texture>& texture, Box box, Box uv, Color color);

  // How many pixels of the screen a unit of the object that is drawn takes: texts and SVGs are made as sharp as that.
  virtual float PixelsPerUnit() const = 0;
};

}  // namespace engine
