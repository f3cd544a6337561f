// The symbols that the reels have stopped on. Plain arrays: the test of the odds fills millions of them.
#pragma once

#include "engine/records/Json.h"

namespace desk::slots {

using engine::Json;

struct Cell {
  int row = 0, reel = 0;  // from the top left, from 0
};

Json Position(Cell cell);

struct Window {
  static constexpr int MostRows = 8, MostReels = 7;
  int rows = 0, reels = 0;
  int at[MostRows][MostReels] = {};
  int factor[MostRows][MostReels] = {};  // by so much a symbol multiplies its lines; 0: it doesn't

  int Count(int symbol) const;
  std::vector<Cell> CellsOf(int symbol) const;  // reel by reel
  void FillReel(int reel, int symbol);

  Json ToJson() const;  // a list of rows
  static Window FromJson(const Json& rows);
  Json Positions(const std::vector<Cell>& cells) const;  // each with its "row", "col" and "value"
};

}  // namespace desk::slots
