/*
 * Breaks simple shapes into indexed triangles and cuts polygons along a line. Quads pass through
 * Polygon, which ends in the virtual Triangles of the painter at hand. CutOff needs no painter:
 * its result can go to Polygon as it is, even when nothing is left.
 */
#include "engine/drawing/Painter.h"

namespace engine {

void Painter::Quad(const std::shared_ptr<Texture>& texture, Box box, Box uv, Color color) {
  // Clockwise from the top left. Positions have y up and uv has y down, so the box's upper edge
  // takes uv.min.y.
  const Vertex corners[] = {{{box.min.x, box.max.y}, uv.min, color},
                            {box.max, {uv.max.x, uv.min.y}, color},
                            {{box.max.x, box.min.y}, uv.max, color},
                            {box.min, {uv.min.x, uv.max.y}, color}};
  Polygon(texture, corners);
}

void Painter::Polygon(const std::shared_ptr<Texture>& texture, std::span<const Vertex> corners) {
  if (corners.size() < 3) return;
  static std::vector<int> fan;  // grows once and serves all
  int triangles = static_cast<int>(corners.size()) - 2;
  // Adds just the triangles still lacking. Five corners need 0 1 2, 0 2 3, 0 3 4, and a smaller
  // polygon uses the beginning of the same list.
  for (int i = static_cast<int>(fan.size()) / 3; i < triangles; ++i) fan.insert(fan.end(), {0, i + 1, i + 2});
  Triangles(texture, corners, std::span(fan).first(static_cast<size_t>(triangles) * 3));
}

std::vector<Vertex> CutOff(std::span<const Vertex> corners, Vec2 pointOnLine, Vec2 towardsKept) {
  std::vector<Vertex> kept;
  // One cut gives an outline without dents at most one more corner.
  kept.reserve(corners.size() + 1);
  auto side = [&](const Vertex& vertex) {
    Vec2 way = vertex.position - pointOnLine;
    // Only the sign and the ratio of these numbers count, so towardsKept may have any length but
    // zero. A corner on the line is kept.
    return way.x * towardsKept.x + way.y * towardsKept.y;
  };
  for (size_t i = 0; i < corners.size(); ++i) {
    const Vertex &here = corners[i], &next = corners[(i + 1) % corners.size()];
    float a = side(here), b = side(next);
    if (a >= 0) kept.push_back(here);
    if ((a >= 0) == (b >= 0)) continue;
    // The signs differ here, so the divisor isn't zero: 3 and -1 give 0.75 of the way.
    float share = a / (a - b);
    kept.push_back({Lerp(here.position, next.position, share), Lerp(here.uv, next.uv, share),
                    Lerp(here.color, next.color, share), here.light + (next.light - here.light) * share});
  }
  return kept;
}

}  // namespace engine
