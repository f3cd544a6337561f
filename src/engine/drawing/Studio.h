// Draws pictures beside the game: an SVG can take milliseconds, and a new screen has many.
#pragma once

#include "engine/basics/Workers.h"
#include "engine/drawing/Opacity.h"
#include "engine/drawing/Texture.h"

namespace engine {

class Studio {
 public:
  Studio();
  struct Drawing {
    CardPixels pixels;
    Opacity opacity;
  };
  static Drawing Draw(const Texture& texture, int width, int height);
  // The texture has to live until the drawing is there, or the studio is gone.
  std::future<Drawing> Order(const Texture& texture, int width, int height);
  void Discard(CardPixels pixels);  // giving a large block back to the system takes time, too

 private:
  Workers _workers;
};

}  // namespace engine
