/*
 * Copies a spin's symbols cell by cell between lists and grid, with rows and reels in the same
 * order.
 */
#include "services/SlotUtils.h"

#include "core/log.h"

Grid<int> SlotUtils::ConvertFinalSymbolsListToArray(const std::vector<std::vector<int>>& finalSymbols) {
  // Always 5 columns: the row {1, 2, 3} becomes 1, 2, 3, 0, 0.
  Grid<int> grid(finalSymbols.size(), Reels);
  for (size_t row = 0; row < finalSymbols.size(); ++row)
    for (size_t reel = 0; reel < finalSymbols[row].size(); ++reel) grid(row, reel) = finalSymbols[row][reel];
  return grid;
}

std::vector<std::vector<int>> SlotUtils::ConvertFinalSymbolsArrayToList(const Grid<int>& finalSymbols) {
  // Logged as an error, but the caller simply gets an empty list.
  if (finalSymbols.IsEmpty()) {
    log::Error("SlotUtils Error: Trying to convert an EMPTY 2D array!");
    return {};
  }
  std::vector<std::vector<int>> rows(finalSymbols.Rows());
  for (size_t row = 0; row < rows.size(); ++row)
    for (size_t reel = 0; reel < finalSymbols.Columns(); ++reel) rows[row].push_back(finalSymbols(row, reel));
  return rows;
}
