/*
 * Counts, finds and overwrites symbols in a window and turns it into JSON and back, going by the
 * rows and reels in use and not by the size of the arrays.
 */
#include "desk/game/slots/Window.h"

#include "desk/game/Documents.h"

namespace desk::slots {

Json Position(Cell cell) {
  return Json::Object{{"row", cell.row}, {"col", cell.reel}};
}

int Window::Count(int symbol) const {
  int count = 0;
  for (int row = 0; row < rows; ++row)
    for (int reel = 0; reel < reels; ++reel) count += at[row][reel] == symbol;
  return count;
}

std::vector<Cell> Window::CellsOf(int symbol) const {
  std::vector<Cell> cells;
  for (int reel = 0; reel < reels; ++reel)
    for (int row = 0; row < rows; ++row)
      if (at[row][reel] == symbol) cells.push_back({row, reel});
  return cells;
}

void Window::FillReel(int reel, int symbol) {
  for (int row = 0; row < rows; ++row) at[row][reel] = symbol;
}

// Factors aren't written, so a window that comes back through FromJson has them at 0.
Json Window::ToJson() const {
  return ListOf(0, rows, [&](int row) { return Json::List(at[row], at[row] + reels); });
}

Window Window::FromJson(const Json& rows) {
  // Larger input is cut to fit the arrays: 9 rows are read as 8. The first row sets the width for
  // the others.
  Window window{std::min<int>(rows.Size(), MostRows), std::min<int>(rows[std::size_t{0}].Size(), MostReels)};
  for (std::size_t row = 0; std::cmp_less(row, window.rows); ++row)
    for (std::size_t reel = 0; std::cmp_less(reel, window.reels); ++reel)
      window.at[row][reel] = static_cast<int>(rows[row][reel].Int());
  return window;
}

Json Window::Positions(const std::vector<Cell>& cells) const {
  Json::List positions;
  for (auto [row, reel] : cells) {
    Json::Object position{{"row", row}, {"col", reel}, {"value", at[row][reel]}};
    // A factor of 0 leaves the key out.
    if (factor[row][reel] > 0) position["multiplier"] = factor[row][reel];
    positions.push_back(std::move(position));
  }
  return positions;
}

}  // namespace desk::slots
