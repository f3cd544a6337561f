// Cells of a machine's window, and the lines and amounts that the server puts on them.
#pragma once

#include "core/Names.h"
#include "engine/records/Record.h"

namespace objectLogic {

// A visible cell: rows from the top, reels from the left, both from 0. The server's records disagree on what their
// `row` and `col` mean, so code asks them for their `At()`.
struct Cell {
  int row = 0, reel = 0;
  auto operator<=>(const Cell&) const = default;
};

// Reels are keyed from 0, but numbered from 1 wherever one lands.
constexpr int ReelKeyOf(int reelNumber) {
  return reelNumber - 1;
}

// The symbol on a cell; 0 outside the grid.
int SymbolAt(const Grid<int>& grid, Cell cell);
// Some grids travel as lists of rows. Rows that are shorter than the longest are filled up with 0.
Grid<int> GridOf(const std::vector<std::vector<int>>& rows);

struct Position {
  int col = 0, row = 0;
  int PositionID = 0;
  static Position Of(Cell cell) { return {cell.reel, cell.row}; }
  Cell At() const { return {row, col}; }  // not for the position of a WinTable, which has an At() of its own
  bool Equals(const Position& other) const { return At() == other.At(); }
  int GetHashCode() const { return static_cast<int>(static_cast<unsigned>(row) * 397u ^ static_cast<unsigned>(col)); }
  bool operator==(const Position& other) const { return Equals(other); }
  auto operator<=>(const Position& other) const { return At() <=> other.At(); }
  BOOST_DESCRIBE_CLASS(Position, (), (col, row, PositionID), (), ())
};

struct PositionData {
  int row = 0, col = 0;
  Cell At() const { return {row, col}; }
  BOOST_DESCRIBE_CLASS(PositionData, (), (row, col), (), ())
};

struct WinPosition {
  int row = 0, col = 0;
  std::int64_t value = 0;  // the symbol there
  int multiplier = 0;      // 0: none
  Cell At() const { return {row, col}; }
  BOOST_DESCRIBE_CLASS(WinPosition, (), (row, col, value, multiplier), (), ())
};

// A symbol that has won free spins or a bonus game.
struct SpecialSymbol {
  int row = 0, col = 0;
  std::int64_t value = 0;
  Cell At() const { return {row, col}; }
  BOOST_DESCRIBE_CLASS(SpecialSymbol, (), (row, col, value), (), ())
};

struct WinningLine {
  int line = 0;  // from 701 on: no payline
  std::int64_t amount = 0;
  int num_win = 0;  // matching symbols
  int value = 0;    // the paying symbol set
  std::string winLineType;
  std::vector<WinPosition> list;
  bool isJackpotWin = false;
  std::string amountStr;
  BOOST_DESCRIBE_CLASS(WinningLine, (), (line, amount, num_win, value, winLineType, list, isJackpotWin, amountStr), (),
                       ())
};

// What a coin, jackpot or collect symbol is worth.
struct SymbolWorth {
  int symbolNumber = 0, index = 0;
  std::int64_t totalWin = 0;
  std::string totalWinStr;
  std::string totalSumStr;  // of the bonus so far
  bool isJackpotWin = false, isNew = false;
  BOOST_DESCRIBE_CLASS(SymbolWorth, (), (symbolNumber, index, totalWin, totalWinStr, totalSumStr, isJackpotWin, isNew),
                       (), ())
};

// A cell of a link, collect or re-spin bonus.
struct WinTable : SymbolWorth {
  Position position;  // crosswise: the reel in `row`, the row in `col`
  Cell At() const { return {position.col, position.row}; }
  void PutAt(Cell cell) { position = {cell.row, cell.reel}; }
  BOOST_DESCRIBE_CLASS(WinTable, (SymbolWorth), (position), (), ())
};

// A coin that pays in the spin itself.
struct ExtendedWinTable : SymbolWorth {
  WinPosition position;
  std::int64_t totalWinBefore = 0;  // the hot zone's multiplier
  int multiplier = 0;
  bool isFreeSpinWin = false;
  std::int64_t freeSpinsWinAmount = 0, freeSpinsWinAmountBefore = 0;
  Cell At() const { return position.At(); }
  BOOST_DESCRIBE_CLASS(ExtendedWinTable, (SymbolWorth),
                       (position, totalWinBefore, multiplier, isFreeSpinWin, freeSpinsWinAmount,
                        freeSpinsWinAmountBefore),
                       (), ())
};

}  // namespace objectLogic
