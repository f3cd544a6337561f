// Pictures that took long to draw, kept on the device: the next time they are only read.
#pragma once

#include <string>

#include "engine/drawing/Texture.h"

namespace engine {

class DrawnPictures {
 public:
  static void SetFolder(std::string folder);  // none: nothing is kept. In a full one the unused make room

  // The drawing of this number at this size: out of the folder, else from the function. Runs on several threads.
  template <class Draw>
  static CardPixels Get(std::uint64_t drawing, int width, int height, const Draw& draw) {
    std::string file = FileFor(drawing, width, height);
    CardPixels pixels = Read(file, width, height);
    if (!pixels.argb.empty()) return pixels;
    double start = Now();
    pixels = draw();
    if (Now() - start > WorthKeeping) Write(file, pixels);
    return pixels;
  }

 private:
  static constexpr double WorthKeeping = 0.004;  // seconds
  static double Now();
  static std::string FileFor(std::uint64_t drawing, int width, int height);
  static CardPixels Read(const std::string& file, int width, int height);
  static void Write(const std::string& file, const CardPixels& pixels);
};

}  // namespace engine
