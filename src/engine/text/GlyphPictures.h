// Pictures of letters, made once for each size and kept together on a few large textures.
#pragma once

#include <memory>

#include "engine/basics/Geometry.h"

typedef struct _PangoFont PangoFont;

namespace engine {

class Texture;

struct GlyphPicture {
  std::shared_ptr<Texture> sheet;  // none: there is nothing to see, as of a space
  Box uv;                          // shares of the sheet, y down from its top
  Box box;                         // around the glyph's origin, y up, in shares of the letter's size
  bool isColored = false;          // emoji; all others are white and take the colour they are drawn with
};

class GlyphPictures {
 public:
  static void BeginFrame(double milliseconds);  // that it may spend on new pictures
  static bool AreAnyLate();                     // it had no time left for them
  // The heights that pictures are made in: the next one that is sharp enough for so many pixels of the screen.
  static int HeightFor(float pixels);
  // With an outline it is only that: a ring around the glyph, as wide as that share of its size.
  // None when it has yet to be made, and this frame has no time left for that.
  static const GlyphPicture* Get(PangoFont* font, unsigned glyph, int height, float outline = 0);
  static const GlyphPicture& Solid();  // a plain white spot, for lines

  // Now and then all pictures are dropped to make room. Who keeps some asks for them again once this changes.
  static unsigned Generation();
  static void TidyUp();  // before a text asks for its pictures
};

}  // namespace engine
