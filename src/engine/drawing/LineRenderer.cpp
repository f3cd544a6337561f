/*
 * Draws a path as a strip of triangles. LocalPoints brings the points into local units and drops
 * repeated ones, on which the divisions further down rely. Draw then lays a row of vertices across
 * the line at each point, one for each band, and joins neighbouring rows. The colour changes along
 * the line by the distance travelled, the gloss across it by the band.
 */
#include "engine/drawing/LineRenderer.h"

#include "engine/content/Describe.h"
#include "engine/drawing/Painter.h"

namespace engine {

REGISTER_COMPONENT(LineRenderer);

namespace {

constexpr float LongestCorner = 2.5f;  // in half thicknesses: a sharper bend makes the line thinner there

// A cut through the line, from one rim to the other. The outermost pixel fades, so that a slant shows no steps.
struct Band {
  // The side counts in half thicknesses, the rest in pixels of the screen.
  float side, pixelsBeyond;
  float shine;  // below 0: darker
};
// Ordered from rim to rim, as the triangles join neighbours in this list.
constexpr Band Bands[] = {{-1, -1, -0.7f}, {-1, 0, -0.7f}, {-0.55f, 0, 0}, {0, 0, 0.7f},
                          {0.55f, 0, 0},   {1, 0, -0.7f},  {1, 1, -0.7f}};
constexpr int BandCount = std::size(Bands);

Vec2 LeftOf(Vec2 from, Vec2 to) {
  Vec2 way = to - from;
  // The points must differ, or this divides by zero.
  return Vec2{-way.y, way.x} / way.Length();
}

// From a point to the left rim of a line whose half thickness is 1.
Vec2 RimAt(const std::vector<Vec2>& path, size_t i) {
  Vec2 before = i > 0 ? LeftOf(path[i - 1], path[i]) : LeftOf(path[0], path[1]);
  Vec2 after = i + 1 < path.size() ? LeftOf(path[i], path[i + 1]) : before;
  Vec2 between = (before + after) / 2;
  float length = between.Length();
  // Dividing by the length twice keeps the thickness in a bend: at a right angle the mean is 0.71
  // long and the rim 1.41 away. Where the line turns straight back, both sides cancel out and the
  // one before is used.
  return length < 0.01f ? before : between / length * std::min(1 / length, LongestCorner);
}

}  // namespace

std::vector<Vec2> LineRenderer::LocalPoints() const {
  Matrix toLocal = inWorld ? GetPlace().ToWorld().Inverse() : Matrix{};
  std::vector<Vec2> path;
  for (Vec2 point : points)
    if (path.empty() || (toLocal * point - path.back()).Length() > 1e-4f) path.push_back(toLocal * point);
  return path;
}

void LineRenderer::Draw(Painter& painter) {
  auto path = LocalPoints();
  if (path.size() < 2) return;
  std::vector<float> travelled{0};
  for (size_t i = 1; i < path.size(); ++i) travelled.push_back(travelled.back() + (path[i] - path[i - 1]).Length());

  // One pixel in local units, so the soft rim is equally wide at any scale.
  float pixel = 1 / painter.PixelsPerUnit();
  std::vector<Vertex> vertices;
  for (size_t i = 0; i < path.size(); ++i) {
    // The total is above 0, since there are at least two points and neighbours lie apart.
    float share = travelled[i] / travelled.back(), half = thickness / 2;
    Color own = color * Lerp(startColor, endColor, share);
    Vec2 rim = RimAt(path, i);
    for (const Band& band : Bands) {
      Color shade = Lerp(own, band.shine > 0 ? Color::White() : Color::Black(), std::abs(band.shine) * gloss);
      vertices.push_back({path[i] + rim * (band.side * half + band.pixelsBeyond * pixel),
                          {},
                          shade.WithAlpha(band.pixelsBeyond == 0 ? own.a : 0)});
    }
  }
  std::vector<int> indices;
  // The last vertex of a row has no neighbour to its side and is skipped. Two points have 14
  // vertices and get 6 quads, or 12 triangles.
  for (int at = 0; at + BandCount < static_cast<int>(vertices.size()); ++at)
    if ((at + 1) % BandCount != 0)
      indices.insert(indices.end(), {at, at + 1, at + BandCount, at + 1, at + BandCount + 1, at + BandCount});
  painter.Triangles(nullptr, vertices, indices);
}

Box LineRenderer::DrawnBox() const {
  auto path = LocalPoints();
  if (path.empty()) return {};
  Box box{path.front(), path.front()};
  for (Vec2 point : path) box = box.Around(point);
  // Corners may reach this far: a thickness of 12 adds 15 on each side.
  return box.Grow(thickness / 2 * LongestCorner);
}

}  // namespace engine
