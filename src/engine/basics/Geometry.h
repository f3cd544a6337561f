// Points, colours, boxes and placements. y is up.
#pragma once

#include <algorithm>
#include <cmath>

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

namespace engine {

struct Vec2 {
  float x = 0, y = 0;

  constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  constexpr Vec2 operator-() const { return {-x, -y}; }
  constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
  constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
  constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
  constexpr bool operator==(const Vec2&) const = default;
  float Length() const { return std::hypot(x, y); }
  // Lists the fields for Boost.Describe, so a new one must be added here to be found by code that
  // walks them.
  BOOST_DESCRIBE_CLASS(Vec2, (), (x, y), (), ())
};

// 0 gives a and 1 gives b; a share outside that range isn't held back and goes beyond them.
constexpr Vec2 Lerp(Vec2 a, Vec2 b, float share) {
  return a + (b - a) * share;
}

struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  constexpr bool operator==(const Color&) const = default;
  static constexpr Color White() { return {}; }
  static constexpr Color Black() { return {0, 0, 0, 1}; }
  static constexpr Color Clear() { return {0, 0, 0, 0}; }
};

constexpr Color Lerp(Color a, Color b, float s) {
  return {a.r + (b.r - a.r) * s, a.g + (b.g - a.g) * s, a.b + (b.b - a.b) * s, a.a + (b.a - a.a) * s};
}

// An upright rectangle between two corners.
struct Box {
  Vec2 min, max;

  constexpr Vec2 Size() const { return max - min; }
  constexpr float Width() const { return max.x - min.x; }
  constexpr float Height() const { return max.y - min.y; }
  constexpr Vec2 Center() const { return (min + max) / 2; }
  // Also true of a box whose corners have crossed. A box without width is empty, though Contains
  // still accepts points on its edge.
  constexpr bool IsEmpty() const { return max.x <= min.x || max.y <= min.y; }
  constexpr bool Contains(Vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
  constexpr Box Grow(float by) const { return {min - Vec2{by, by}, max + Vec2{by, by}}; }
  // Counts the corners there are, even those of an empty box: Box{} would draw in the origin, so
  // start from a box at the first point.
  constexpr Box Around(Vec2 p) const {
    return {{std::min(min.x, p.x), std::min(min.y, p.y)}, {std::max(max.x, p.x), std::max(max.y, p.y)}};
  }
  // Boxes that lie apart give a min above the max: 0 to 1 and 2 to 3 give min 2 and max 1, which
  // IsEmpty reports.
  constexpr Box Intersect(Box o) const {
    return {{std::max(min.x, o.min.x), std::max(min.y, o.min.y)}, {std::min(max.x, o.max.x), std::min(max.y, o.max.y)}};
  }
  constexpr bool operator==(const Box&) const = default;
};

// Moves, turns and scales: the columns are where the x axis, the y axis and the origin go.
struct Matrix {
  Vec2 xAxis{1, 0}, yAxis{0, 1}, origin;

  constexpr Vec2 operator*(Vec2 p) const { return xAxis * p.x + yAxis * p.y + origin; }
  // Leaves out the origin: a direction has no place to be moved from.
  constexpr Vec2 Turn(Vec2 direction) const { return xAxis * direction.x + yAxis * direction.y; }
  // Applies inner first: (a * b) * p is a * (b * p). Inner's axes are directions and only turn,
  // while its origin is a point and moves too.
  constexpr Matrix operator*(const Matrix& inner) const {
    return {Turn(inner.xAxis), Turn(inner.yAxis), *this * inner.origin};
  }
  // The factor by which areas grow: negative when mirrored, zero when flat.
  constexpr float Determinant() const { return xAxis.x * yAxis.y - xAxis.y * yAxis.x; }
  constexpr bool operator==(const Matrix&) const = default;
  Matrix Inverse() const;  // of a flat one: everything goes to the origin
  static Matrix Of(Vec2 position, float degrees, Vec2 scale);
  constexpr Box Around(Box box) const {  // the upright box around a turned one
    // Needs all four corners, since after a turn any of them can be the outermost.
    Vec2 first = *this * box.min;
    return Box{first, first}
        .Around(*this * box.max)
        .Around(*this * Vec2{box.min.x, box.max.y})
        .Around(*this * Vec2{box.max.x, box.min.y});
  }
};

// Where something lies in a rectangle: a text in its own, children in their parent's.
BOOST_DEFINE_ENUM_CLASS(Align, TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight, BottomLeft,
                        BottomCenter, BottomRight)

constexpr float Pi = 3.14159265358979323846f;

}  // namespace engine
