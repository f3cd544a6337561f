// A shade with a soft hole, through which a tutorial shows the one thing to look at.
#pragma once

#include "engine/drawing/Graphic.h"

namespace engine {

// Clear up to the radius around its core, then fading into the shade. A core without size makes it a circle.
struct Hole {
  Box core;
  float radius = 0, softness = 0;

  // _Xpos and _Ypos are shares of the box; _Spotlight_Radius, times _Spotlight_Scale, is a share of its height;
  // _Spotlight_Focus is the share of the radius that is quite clear.
  static Hole Of(const Material& material, Box box);
  bool Contains(Vec2 point) const;
  void DrawShade(Painter& painter, Box box, Color color) const;
};

// Shades its rectangle and takes the touches there, but for those in the hole.
class Spotlight : public Graphic {
 public:
  Spotlight() { color = {0, 0, 0, 0.75f}; }
  Vec2 center;  // of the hole, from the object's pivot
  float radius = 0;
  float softness = 40;
  float margin = 20;  // around what it follows

  void Follow(Ref<Object> target) { _target = std::move(target); }  // the hole lies around it, in place of the circle
  void Draw(Painter& painter) override;
  bool IsHit(Vec2 localPoint) const override;

 private:
  Hole CurrentHole() const;
  Ref<Object> _target;
  BOOST_DESCRIBE_CLASS(Spotlight, (Graphic), (center, radius, softness, margin), (), ())
};

}  // namespace engine
