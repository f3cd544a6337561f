#include "engine/drawing/Batches.h"

#include "engine/drawing/Graphic.h"

namespace engine {
namespace {

// How large the whole texture would be on the screen, told by one triangle.
Vec2 SizeOnScreen(const Vertex& a, const Vertex& b, const Vertex& c, const Matrix& toPixels) {
  Vec2 u = b.uv - a.uv, v = c.uv - a.uv;
  float area = u.x * v.y - u.y * v.x;
  if (std::abs(area) < 1e-9f) return {};
  Vec2 p = toPixels.Turn(b.position - a.position), q = toPixels.Turn(c.position - a.position);
  return {((p * v.y - q * u.y) / area).Length(), ((q * u.x - p * v.x) / area).Length()};
}

Vec2 SizeOnScreen(std::span<const Vertex> vertices, std::span<const int> indices, const Matrix& toPixels) {
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    Vec2 size = SizeOnScreen(vertices[static_cast<size_t>(indices[i])], vertices[static_cast<size_t>(indices[i + 1])],
                             vertices[static_cast<size_t>(indices[i + 2])], toPixels);
    if (size.x > 0 || size.y > 0) return size;
  }
  return {};
}

std::uint32_t MixBytes(std::uint32_t a, std::uint32_t b, float share) {
  std::uint32_t mixed = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    auto from = static_cast<float>(a >> shift & 255), to = static_cast<float>(b >> shift & 255);
    mixed |= static_cast<std::uint32_t>(std::lround(from + (to - from) * share)) << shift;
  }
  return mixed;
}

Batches::Corner Mix(const Batches::Corner& a, const Batches::Corner& b, float share) {
  return {Lerp(a.pixel, b.pixel, share), a.color == b.color ? a.color : MixBytes(a.color, b.color, share),
          Lerp(a.uv, b.uv, share)};
}

}  // namespace

// Bytes in the order red, green, blue, alpha.
std::uint32_t Batches::Pack(Color color, float light) const {
  color = color * _stand.tint;
  float alpha = std::clamp(color.a, 0.0f, 1.0f);
  float strength = _multipliesAlpha ? alpha : 1;
  auto byte = [](float share) { return static_cast<std::uint32_t>(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f); };
  float cover = _multipliesAlpha ? alpha * (1 - light) : alpha;
  return byte(color.r * strength) | byte(color.g * strength) << 8 | byte(color.b * strength) << 16 | byte(cover) << 24;
}

void Batches::Begin() {
  _corners.clear();
  _indices.clear();
  _pieces.clear();
}

void Batches::Triangles(const std::shared_ptr<Texture>& texture, std::span<const Vertex> vertices,
                        std::span<const int> indices) {
  if (vertices.empty() || indices.size() < 3) return;
  int firstCorner = static_cast<int>(_corners.size());
  int firstIndex = static_cast<int>(_indices.size());
  Vec2 start = _stand.toPixels * vertices.front().position;
  Box around{start, start};
  for (const Vertex& vertex : vertices) {
    Vec2 pixel = _stand.toPixels * vertex.position;
    around = around.Around(pixel);
    _corners.push_back({pixel, Pack(vertex.color, _stand.isLight ? 1 : vertex.light), vertex.uv});
  }
  const Box seen = around.Intersect(_stand.window);
  if (seen.IsEmpty()) {
    _corners.resize(static_cast<size_t>(firstCorner));
    return;
  }
  if (seen == around) {
    for (int index : indices) _indices.push_back(firstCorner + index);
  } else {
    AddCut(indices, firstCorner);
  }
  if (_stand.mask && texture) {
    _pieces.push_back({_stand.mask->Cover(texture), {}, firstCorner, firstIndex, texture});
  } else if (_pieces.empty() || _pieces.back().texture != texture) {
    _pieces.push_back({texture, {}, firstCorner, firstIndex});
  }
  Piece& piece = _pieces.back();
  piece.box = piece.box.IsEmpty() ? seen : piece.box.Around(seen.min).Around(seen.max);
  if (!texture) return;
  Vec2 size = SizeOnScreen(vertices, indices, _stand.toPixels);
  Vec2 limit = _stand.largestTexture * Vec2{_stand.toPixels.xAxis.Length(), _stand.toPixels.yAxis.Length()};
  size = Vec2{std::min(size.x, limit.x), std::min(size.y, limit.y)} * _stand.toRest;
  Vec2& most = piece.size;
  most = {std::max(most.x, size.x), std::max(most.y, size.y)};
}

void Batches::AddCut(std::span<const int> indices, int firstCorner) {
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    // Corners are added while these are read: take copies.
    std::array<Corner, 3> triangle;
    for (size_t k = 0; k < 3; ++k) triangle[k] = _corners[static_cast<size_t>(firstCorner + indices[i + k])];
    std::array<Corner, 8> shape, next;
    size_t count = 3;
    std::copy(triangle.begin(), triangle.end(), shape.begin());
    auto cut = [&](auto&& inside) {
      size_t kept = 0;
      for (size_t k = 0; k < count; ++k) {
        const Corner &here = shape[k], &after = shape[(k + 1) % count];
        float a = inside(here.pixel), b = inside(after.pixel);
        if (a >= 0) next[kept++] = here;
        if ((a >= 0) != (b >= 0)) next[kept++] = Mix(here, after, a / (a - b));
      }
      std::swap(shape, next);
      count = kept;
    };
    const Box& window = _stand.window;
    cut([&](Vec2 p) { return p.x - window.min.x; });
    cut([&](Vec2 p) { return window.max.x - p.x; });
    cut([&](Vec2 p) { return p.y - window.min.y; });
    cut([&](Vec2 p) { return window.max.y - p.y; });
    if (count < 3) continue;
    int base = static_cast<int>(_corners.size());
    _corners.insert(_corners.end(), shape.begin(), shape.begin() + static_cast<std::ptrdiff_t>(count));
    for (int k = 2; k < static_cast<int>(count); ++k) _indices.insert(_indices.end(), {base, base + k - 1, base + k});
  }
}

// A piece joins the last batch of its page, unless it touches something that is drawn after that one.
size_t Batches::FindBatch(Box box, SDL_Texture* page) {
  auto& batches = _picture.batches;
  auto touches = [box](const auto& other) { return !other.box.Intersect(box).IsEmpty(); };
  auto touchesRun = [&](const Run& run) {
    if (!touches(run)) return false;
    for (size_t i = run.first; !touches(_pieces[i]); i = _pieces[i].next)
      if (i == run.last) return false;
    return true;
  };
  for (size_t i = batches.size(); i-- > 0;) {
    if (batches[i].page == page) return i;
    if (touchesRun(_runs[i])) break;
  }
  batches.push_back({page, 0, 0, 0, 0});
  return batches.size() - 1;
}

bool Batches::Finish(TexturePages& pages, bool waitsForPictures) {
  for (const Piece& piece : _pieces)
    if (piece.texture) pages.Want(*piece.texture, piece.size);
  bool changed = pages.Update(waitsForPictures);

  _picture.batches.clear();
  _runs.clear();
  _pieces.push_back({nullptr, {}, static_cast<int>(_corners.size()), static_cast<int>(_indices.size())});  // the end
  TexturePages::Part plain = pages.Plain();
  for (size_t i = 0; i + 1 < _pieces.size(); ++i) {
    Piece& piece = _pieces[i];
    auto part = piece.texture ? pages.Find(*piece.texture) : plain;
    if (!part.page && piece.unscratched) part = pages.Find(*piece.unscratched);
    bool isAwaited = !part.page;  // it is still being drawn: nothing shows in its place
    if (isAwaited) part = plain;
    if (part.hasPlain) plain = part;  // plain shapes join the batch before them
    for (int k = piece.firstCorner; k < _pieces[i + 1].firstCorner; ++k) {
      Corner& corner = _corners[static_cast<size_t>(k)];
      if (isAwaited) corner.color = 0;
      if (!piece.texture)
        corner.uv = part.plain;
      else
        corner.uv =
            part.origin + part.size * Vec2{std::clamp(corner.uv.x, 0.0f, 1.0f), std::clamp(corner.uv.y, 0.0f, 1.0f)};
    }
    size_t batch = FindBatch(piece.box, part.page);
    if (batch == _runs.size()) {
      _runs.push_back({piece.box, i, i});
      continue;
    }
    Run& run = _runs[batch];
    run.box = run.box.Around(piece.box.min).Around(piece.box.max);
    _pieces[run.last].next = i;
    run.last = i;
  }
  Sort();
  _pieces.clear();
  return changed;
}

void Batches::Sort() {
  auto& [corners, indices, batches] = _picture;
  corners.clear();
  indices.clear();
  for (size_t i = 0; i < batches.size(); ++i) {
    Batch& batch = batches[i];
    batch.firstCorner = static_cast<int>(corners.size());
    batch.firstIndex = static_cast<int>(indices.size());
    for (size_t k = _runs[i].first;; k = _pieces[k].next) {
      const Piece &piece = _pieces[k], &after = _pieces[k + 1];
      int moved = static_cast<int>(corners.size()) - batch.firstCorner - piece.firstCorner;
      corners.insert(corners.end(), _corners.begin() + piece.firstCorner, _corners.begin() + after.firstCorner);
      for (int index = piece.firstIndex; index < after.firstIndex; ++index)
        indices.push_back(_indices[static_cast<size_t>(index)] + moved);
      if (k == _runs[i].last) break;
    }
    batch.corners = static_cast<int>(corners.size()) - batch.firstCorner;
    batch.indices = static_cast<int>(indices.size()) - batch.firstIndex;
  }
}

}  // namespace engine
