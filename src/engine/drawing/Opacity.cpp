/*
 * Boils a picture down to two bit grids of 32 by 32 cells: those with full alpha throughout and
 * those whose pixels are all zero.
 */
#include "engine/drawing/Opacity.h"

namespace engine {

Opacity Opacity::Of(const CardPixels& pixels) {
  Opacity opacity;
  // Both grids stay empty: so small a picture claims nothing.
  if (pixels.width < Side || pixels.height < Side) return opacity;
  // A cell counts with the pixels around it: a smooth enlargement mixes them in.
  auto start = [](int cell, int length) { return std::max(0, cell * length / Side - 1); };
  // In a picture 64 wide, cell 1 looks at pixels 1 to 4, one more on either side.
  auto end = [](int cell, int length) { return std::min(length, (cell + 1) * length / Side + 1); };
  for (int row = 0; row < Side; ++row)
    for (int column = 0; column < Side; ++column) {
      std::uint32_t all = 0xff000000, any = 0;
      // Once a lower alpha and a non-zero pixel have been seen, neither bit can be set and the
      // other rows are left out.
      for (int y = start(row, pixels.height); y < end(row, pixels.height) && (all >> 24 == 255 || !any); ++y) {
        const auto* line = pixels.argb.data() + static_cast<size_t>(y) * pixels.width;
        for (int x = start(column, pixels.width); x < end(column, pixels.width); ++x) {
          all &= line[x];
          any |= line[x];
        }
      }
      std::uint32_t cell = 1u << column;
      if (all >> 24 == 255) opacity.solid[static_cast<size_t>(row)] |= cell;
      if (!any) opacity.clear[static_cast<size_t>(row)] |= cell;
    }
  return opacity;
}

}  // namespace engine
