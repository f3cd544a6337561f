// Where a picture covers all that lies below it, and where it shows nothing: in cells of a coarse grid.
#pragma once

#include <array>
#include <cstdint>

#include "engine/drawing/Texture.h"

namespace engine {

struct Opacity {
  static constexpr int Side = 32;
  using Cells = std::array<std::uint32_t, Side>;  // rows from the top, a bit for each cell
  Cells solid{}, clear{};

  bool IsSolid() const {
    return std::all_of(solid.begin(), solid.end(), [](auto row) { return row == ~std::uint32_t{0}; });
  }
  static Opacity Of(const CardPixels& pixels);
};

}  // namespace engine
