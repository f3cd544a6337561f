// A rectangle of values, row by row.
#pragma once

#include <cstddef>
#include <stdexcept>
#include <vector>

namespace engine {

// Cells lie in one vector, and both forms of operator() reach them through Place, so reads and
// writes are checked alike.
template <class T>
class Grid {
 public:
  Grid() = default;
  Grid(std::size_t rows, std::size_t columns, T value = T())
      : _rows(rows), _columns(columns), _cells(rows * columns, value) {}

  std::size_t Rows() const { return _rows; }
  std::size_t Columns() const { return _columns; }
  bool IsEmpty() const { return _cells.empty(); }
  bool Has(std::size_t row, std::size_t column) const { return row < _rows && column < _columns; }

  // A cell outside the grid throws.
  T& operator()(std::size_t row, std::size_t column) { return _cells[Place(row, column)]; }
  const T& operator()(std::size_t row, std::size_t column) const { return _cells[Place(row, column)]; }

  // The sizes are compared too: 2 by 3 and 3 by 2 differ even with equal cells.
  bool operator==(const Grid&) const = default;

 private:
  std::size_t Place(std::size_t row, std::size_t column) const {
    // Column 3 of row 0 in a 2 by 3 grid would otherwise land on the first cell of row 1.
    if (!Has(row, column)) throw std::out_of_range("A grid has no such cell");
    // With three columns, row 1 and column 2 give 1 * 3 + 2 = 5.
    return row * _columns + column;
  }

  std::size_t _rows = 0;
  std::size_t _columns = 0;
  std::vector<T> _cells;
};

}  // namespace engine
