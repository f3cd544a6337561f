// Draws pictures beside the game: an SVG can take milliseconds, and a new screen has many.
#pragma once

#include "engine/basics/Workers.h"
#include "engine/drawing/Texture.h"

namespace engine {

class Studio {
 public:
  Studio();
  // The texture has to live until the drawing is there, or the studio is gone.
  std::future<CardPixels> Order(const Texture& texture, int width, int height);
  void Discard(CardPixels pixels);  // giving a large block back to the system takes time, too

 private:
  Workers _workers;
};

}  // namespace engine
