// Motions that content describes: how a thing comes, goes or shakes.
#pragma once

#include <string>
#include <vector>

#include "engine/drawing/Sprite.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Sway.h"

namespace engine {

BOOST_DEFINE_ENUM_CLASS(MotionKind, Slide, Scale, Fade, Spin, Pulse, Shake, Field, Tint, Picture)

// One change during a clip. It lies over the place where the object rests; what ends at an offset of 0 and a factor of
// 1 leaves nothing behind. Of several changes of one kind, the one that began last counts.
struct Motion {
  MotionKind kind = MotionKind::Scale;
  std::string path;          // the child that moves; none: the animator's own object
  Vec2 from, to{1, 1};       // an offset, a factor, an alpha (x), degrees (x); of a pulse or shake: `to`, its strength
  float begin = 0, end = 1;  // shares of the clip
  Ease ease = Ease::OutQuad;
  std::string field;         // Field: "Component.member" of a number
  Color fromColor, toColor;  // Tint: <tint from="#fff" to="#f80"/>, of the object and all below it
  std::vector<SpritePtr>
      sprites;  // Picture: <picture sprites="Slots/a, Slots/b"/>, one after the other; the last one stays
  BOOST_DESCRIBE_CLASS(Motion, (), (kind, path, from, to, begin, end, ease, field, fromColor, toColor, sprites), (), ())
};

// What the motions make of the object at this share of their time. Those of a field write it.
Lean PoseAt(const std::vector<Motion>& motions, double share, const Object& object);

}  // namespace engine
