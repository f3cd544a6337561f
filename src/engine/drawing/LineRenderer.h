// Lines through points: pay lines, and the trails of what flies.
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
  float taper = 0;       // 1: it begins as a point
  float gloss = 0;       // 1: a white core and dark rims, like a tube
  Color startColor, endColor;
  Layer layer;

  void Draw(Painter& painter) override;
  Box DrawnBox() const override;
  const Layer* OwnLayer() const override { return &layer; }

 private:
  std::vector<Vec2> LocalPoints() const;
  BOOST_DESCRIBE_CLASS(LineRenderer, (Graphic), (points, inWorld, thickness, taper, gloss, startColor, endColor, layer),
                       (), ())
};

// The way that its object has just come, from its start (the oldest point) to its end (the object).
class TrailRenderer : public LineRenderer {
 public:
  TrailRenderer();
  float seconds = 0.3f;  // so long a point stays
  void Clear();

 protected:
  void OnLateFrame() override;
  void OnDisabled() override { Clear(); }

 private:
  std::vector<double> _passedAt;
  BOOST_DESCRIBE_CLASS(TrailRenderer, (LineRenderer), (seconds, Clear), (), ())
};

}  // namespace engine
