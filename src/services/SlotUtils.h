// A spin's symbols in their two shapes: the server's lists, one for each row, and the machine's grid.
#pragma once

#include <vector>

#include "engine/basics/Grid.h"

class SlotUtils {
 public:
  static constexpr int Reels = 5;

  // Rows that are too short are filled up with 0; one that is too long throws std::out_of_range.
  static engine::Grid<int> ConvertFinalSymbolsListToArray(const std::vector<std::vector<int>>& finalSymbols);
  static std::vector<std::vector<int>> ConvertFinalSymbolsArrayToList(const engine::Grid<int>& finalSymbols);
};
