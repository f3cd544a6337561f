// Lines through points: pay lines.
#pragma once

#include <vector>

#include "engine/drawing/Graphic.h"

namespace engine {

class LineRenderer : public Graphic {
 public:
  LineRenderer() { takesTouches = false; }
  std::vector<Vec2> points;
  bool inWorld = false;  // the points are places of the world, not of its object
  float thickness = 12;  // in the units of its object
  float gloss = 0;       // 1: a white core and dark rims, like a tube
  Color startColor, endColor;
  Layer layer;

  void Draw(Painter& painter) override;
  Box DrawnBox() const override;
  const Layer* OwnLayer() const override { return &layer; }

 private:
  std::vector<Vec2> LocalPoints() const;
  BOOST_DESCRIBE_CLASS(LineRenderer, (Graphic), (points, inWorld, thickness, gloss, startColor, endColor, layer), (),
                       ())
};

}  // namespace engine
