/*
 * Keeps one 64-bit word for each row of a screen grid, with a bit for each column that is covered.
 * Hide sets bits and nothing clears them, so an object serves one pass over the pictures from the
 * top down; FindSeen must be asked about a picture before that picture is hidden itself. Rounding
 * goes to the careful side: Within takes only cells that are covered whole, Around takes those
 * that are merely touched.
 */
#include "engine/drawing/HiddenPlaces.h"

#include <bit>

namespace engine {
namespace {

// Keeps rounding errors from costing a cell: in Within it is a part of a pixel, in Span a part of
// a picture's cell.
constexpr float Slack = 0.01f;

template <class Bits>
Bits BitsBetween(int first, int end) {
  constexpr int Count = sizeof(Bits) * 8;
  // From 2 to 5 in 32 bits: all ones shifted right by 29 leave 7, shifted left by 2 they are bits
  // 2 to 4. The empty case is apart because a shift by the full width is undefined.
  return first >= end ? 0 : static_cast<Bits>(~Bits{0} >> (Count - (end - first)) << first);
}

// The cells of a picture that lie between two of its shares.
struct Span {
  int first, end;
  Span(float from, float to) {
    // Mirrored pictures give their shares in reverse. The span is rounded outwards and holds at
    // least one cell: 2.5 to 3.2 cells become cells 2 and 3.
    if (from > to) std::swap(from, to);
    first = std::clamp(static_cast<int>(from * Opacity::Side + Slack), 0, Opacity::Side - 1);
    end = std::clamp(static_cast<int>(std::ceil(to * Opacity::Side - Slack)), first + 1, Opacity::Side);
  }
};

}  // namespace

// The grid's lines lie between pixels, also where only half of them are painted.
HiddenPlaces::HiddenPlaces(Vec2 screen)
    : _screen(screen), _cell{2 * std::ceil(screen.x / Columns / 2), 2 * std::ceil(screen.y / Rows / 2)} {}

HiddenPlaces::Area HiddenPlaces::Within(Box box) const {
  auto first = [](float pixel, float cell) { return std::max(0, static_cast<int>(std::ceil((pixel - Slack) / cell))); };
  auto end = [](float pixel, float cell, float screen) {
    // A box that reaches the screen's edge also covers the last cell, which may stick out.
    // Elsewhere a cell must fit: with cells of 30, a box from 10 to 100 covers cells 1 and 2.
    return static_cast<int>(pixel + Slack < screen ? (pixel + Slack) / cell : std::ceil(screen / cell));
  };
  return {first(box.min.x, _cell.x), end(box.max.x, _cell.x, _screen.x), first(box.min.y, _cell.y),
          end(box.max.y, _cell.y, _screen.y)};
}

HiddenPlaces::Area HiddenPlaces::Around(Box box) const {
  auto cell = [](float place, int count) { return std::clamp(static_cast<int>(place), 0, count); };
  return {cell(box.min.x / _cell.x, Columns), cell(std::ceil(box.max.x / _cell.x), Columns),
          cell(box.min.y / _cell.y, Rows), cell(std::ceil(box.max.y / _cell.y), Rows)};
}

void HiddenPlaces::Hide(Box box) {
  Area area = Within(box);
  for (int row = area.top; row < area.bottom; ++row)
    _hidden[static_cast<size_t>(row)] |= BitsBetween<std::uint64_t>(area.left, area.right);
}

void HiddenPlaces::Hide(const Opacity::Cells& cells, const Matrix& toShares, Box picture) {
  if (cells == Opacity::Cells{}) return;
  Area area = Within(picture);
  // The picture must be upright: x is then the same in all rows and y in all columns, so each is
  // asked for along one line only.
  auto shareAt = [&](int column, int row) { return toShares * (_cell * Vec2(column, row)); };
  std::array<std::uint32_t, Columns> below{};
  for (int column = area.left; column < area.right; ++column) {
    Span span(shareAt(column, 0).x, shareAt(column + 1, 0).x);
    below[static_cast<size_t>(column)] = BitsBetween<std::uint32_t>(span.first, span.end);
  }
  // Starts in agreement with no places: each column needs at least one opaque bit, so a row
  // without any hides nothing.
  std::uint32_t before = 0;  // rows are often alike
  std::uint64_t places = 0;
  for (int row = area.top; row < area.bottom; ++row) {
    Span span(shareAt(0, row).y, shareAt(0, row + 1).y);
    std::uint32_t common = cells[static_cast<size_t>(span.first)];
    // A picture's column counts only if it is opaque in all of its rows that this screen row
    // touches.
    for (int i = span.first + 1; i < span.end; ++i) common &= cells[static_cast<size_t>(i)];
    if (common != before) {
      before = common;
      places = 0;
      for (int column = area.left; column < area.right; ++column)
        if ((below[static_cast<size_t>(column)] & ~common) == 0) places |= std::uint64_t{1} << column;
    }
    _hidden[static_cast<size_t>(row)] |= places;
  }
}

void HiddenPlaces::FindSeen(Box box, std::vector<Box>& parts) const {
  Area area = Around(box);
  std::uint64_t whole = BitsBetween<std::uint64_t>(area.left, area.right);
  auto seenIn = [&](int row) { return whole & ~_hidden[static_cast<size_t>(row)]; };
  parts.clear();
  for (int top = area.top, bottom; top < area.bottom; top = bottom) {
    std::uint64_t seen = seenIn(top);
    // Rows with the same gaps are joined into higher boxes, so fewer parts come out.
    for (bottom = top + 1; bottom < area.bottom && seenIn(bottom) == seen;) ++bottom;
    while (seen) {
      // Takes the lowest run of ones: for 110110 that is columns 1 and 2, and the next round finds
      // 4 and 5.
      int left = std::countr_zero(seen), right = left + std::countr_one(seen >> left);
      seen &= ~BitsBetween<std::uint64_t>(left, right);
      parts.push_back(Box{_cell * Vec2(left, top), _cell * Vec2(right, bottom)}.Intersect(box));
    }
  }
}

}  // namespace engine
