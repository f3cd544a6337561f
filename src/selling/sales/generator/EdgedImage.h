#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"

// A picture over tinted copies of itself: one as its shadow, four as its outline.
class EdgedImage : public Image {
 public:
  struct Edge {
    Vec2 distance;  // none: it is not drawn
    Color color;
  };
  Edge outline, shadow;

  void Draw(Painter& painter) override;
  Box DrawnBox() const override;

 private:
  void DrawCopy(Painter& painter, Vec2 offset, Color shade) const;
  BOOST_DESCRIBE_CLASS(EdgedImage, (Image), (), (), ())
};
