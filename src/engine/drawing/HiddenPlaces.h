// Which places of the screen are hidden by what lies above them, in a coarse grid: nothing needs painting there.
#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/basics/Geometry.h"
#include "engine/drawing/Opacity.h"

namespace engine {

class HiddenPlaces {
 public:
  explicit HiddenPlaces(Vec2 screen);
  void Hide(Box box);                                                           // pixels
  void Hide(const Opacity::Cells& cells, const Matrix& toShares, Box picture);  // by these cells of an upright picture
  void FindSeen(Box box, std::vector<Box>& parts) const;

 private:
  static constexpr int Columns = 64, Rows = 36;
  struct Area {
    int left, right, top, bottom;  // from the first cell to behind the last
  };
  Area Within(Box box) const;
  Area Around(Box box) const;

  Vec2 _screen, _cell;
  std::array<std::uint64_t, Rows> _hidden{};  // a bit for each column
};

}  // namespace engine
