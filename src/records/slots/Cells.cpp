/*
 * Reads symbols from grids without leaving their bounds, and builds grids from lists of rows.
 */
#include "records/slots/Cells.h"

namespace objectLogic {

REGISTER_RECORD(Position);
REGISTER_RECORD(PositionData);
REGISTER_RECORD(WinPosition);
REGISTER_RECORD(SpecialSymbol);
REGISTER_RECORD(WinningLine);
REGISTER_RECORD(SymbolWorth);
REGISTER_RECORD(WinTable);
REGISTER_RECORD(ExtendedWinTable);

int SymbolAt(const Grid<int>& grid, Cell cell) {
  // Negative indexes are turned down before the grid is asked.
  return cell.row >= 0 && cell.reel >= 0 && grid.Has(cell.row, cell.reel) ? grid(cell.row, cell.reel) : 0;
}

Grid<int> GridOf(const std::vector<std::vector<int>>& rows) {
  std::size_t reels = 0;
  for (const auto& row : rows) reels = std::max(reels, row.size());
  // Sized by the longest row: {{1, 2, 3}, {4}} gives two rows of three, the second being 4, 0, 0.
  Grid<int> grid(rows.size(), reels);
  for (std::size_t row = 0; row < rows.size(); ++row) {
    for (std::size_t reel = 0; reel < rows[row].size(); ++reel) grid(row, reel) = rows[row][reel];
  }
  return grid;
}

}  // namespace objectLogic
