/*
 * Turns the triangles that graphics draw into corners and indices, grouped by texture page into
 * batches. Begin empties the lists, Next sets the stand for what follows, and Triangles or
 * AddFading append corners, indices and pieces from back to front. Finish finds the textures their
 * places, cuts away what is covered, joins pieces into batches and copies them to the picture.
 * Until then indices count from the start of the shared corner list, afterwards from the batch's
 * first corner. Finish empties the pieces, so AddFading must read another list before that one is
 * finished.
 */
#include "engine/drawing/Batches.h"

#include "engine/drawing/Graphic.h"
#include "engine/scene/Canvas.h"

namespace engine {
namespace {

// How large the whole texture would be on the screen, told by one triangle.
Vec2 SizeOnScreen(const Vertex& a, const Vertex& b, const Vertex& c, const Matrix& toPixels) {
  // Solves for the two screen vectors that span the whole texture. If half its width covers 100
  // pixels, u is (0.5, 0) and p is (100, 0); with v (0, 1) the area is 0.5 and the width comes out
  // as 100 * 1 / 0.5 = 200.
  Vec2 u = b.uv - a.uv, v = c.uv - a.uv;
  float area = u.x * v.y - u.y * v.x;
  // Without an area in the texture there is no answer, and the division below would blow up.
  if (std::abs(area) < 1e-9f) return {};
  Vec2 p = toPixels.Turn(b.position - a.position), q = toPixels.Turn(c.position - a.position);
  return {((p * v.y - q * u.y) / area).Length(), ((q * u.x - p * v.x) / area).Length()};
}

// The first triangle with an area in the texture speaks for the whole mesh; a mesh without one
// gets no size.
Vec2 SizeOnScreen(std::span<const Vertex> vertices, std::span<const int> indices, const Matrix& toPixels) {
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    Vec2 size = SizeOnScreen(vertices[static_cast<size_t>(indices[i])], vertices[static_cast<size_t>(indices[i + 1])],
                             vertices[static_cast<size_t>(indices[i + 2])], toPixels);
    if (size.x > 0 || size.y > 0) return size;
  }
  return {};
}

// On a screen of 1920 by 1080 this is 10368 pixels.
constexpr float LargeShare = 0.005f;  // of the screen

std::uint32_t ToByte(float share) {
  // NOLINTNEXTLINE(bugprone-incorrect-roundings): never negative, and lround would take longer than all the rest
  return static_cast<std::uint32_t>(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f);
}

// Mixes each of the four bytes by itself, so that none carries into its neighbour: from 200 to 100
// with a share of 0.25 gives 175. The share must lie between 0 and 1.
std::uint32_t MixBytes(std::uint32_t a, std::uint32_t b, float share) {
  std::uint32_t mixed = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    auto from = static_cast<float>(a >> shift & 255), to = static_cast<float>(b >> shift & 255);
    mixed |= static_cast<std::uint32_t>(std::lround(from + (to - from) * share)) << shift;
  }
  return mixed;
}

// With the alpha multiplied in.
bool IsPale(std::uint32_t color) {
  // The colour bytes already hold the alpha, so they are measured against half of it and not
  // against 127: with an alpha of 200 each must be above 100.
  std::uint32_t half = (color >> 24) / 2;
  return (color & 255) > half && (color >> 8 & 255) > half && (color >> 16 & 255) > half;
}

// Four corners as of Painter::Quad.
bool IsUpright(const Batches::Corner* corner) {
  // Compares exactly, and wants the first side level: a quad on its side fails and is cut as plain
  // triangles instead.
  return corner[0].pixel.y == corner[1].pixel.y && corner[1].pixel.x == corner[2].pixel.x &&
         corner[2].pixel.y == corner[3].pixel.y && corner[3].pixel.x == corner[0].pixel.x;
}

bool IsOfOneColor(const Batches::Corner* corner) {
  return std::all_of(corner + 1, corner + 4, [&](const auto& each) { return each.color == corner->color; });
}

// Whether the box lies within four corners, however they are turned.
bool IsAround(const Batches::Corner* corner, Box box) {
  // A point is inside when it lies on the same side of all four edges. That holds for one
  // direction of turning only: corners that run the other way round give false, and the quad is
  // then treated like any other.
  for (int side = 0; side < 4; ++side) {
    Vec2 from = corner[side].pixel, along = corner[(side + 1) % 4].pixel - from;
    for (Vec2 point : {box.min, box.max, Vec2{box.min.x, box.max.y}, Vec2{box.max.x, box.min.y}})
      if (along.x * (point.y - from.y) < along.y * (point.x - from.x)) return false;
  }
  return true;
}

float AreaOf(Box box) {
  return box.Width() * box.Height();
}
float AreaOf(const Batches::Corner* corners, const int* triangle) {
  // Half the cross product of two sides; the sign, which tells the direction of turning, is
  // dropped.
  Vec2 a = corners[triangle[1]].pixel - corners[triangle[0]].pixel;
  Vec2 b = corners[triangle[2]].pixel - corners[triangle[0]].pixel;
  return std::abs(a.x * b.y - a.y * b.x) / 2;
}

Batches::Corner Mix(const Batches::Corner& a, const Batches::Corner& b, float share) {
  return {Lerp(a.pixel, b.pixel, share), a.color == b.color ? a.color : MixBytes(a.color, b.color, share),
          Lerp(a.uv, b.uv, share)};
}

}  // namespace

// Estimates the cost of painting. Shaded batches count a quarter, as half the detail in each
// direction leaves 0.5 * 0.5 of the pixels, but laying them on the screen costs one full screen
// more: four screens of them count as 1 + 1 = 2.
float Batches::Picture::CountPixels() const {
  auto countIn = [&](size_t firstBatch, size_t endBatch) {
    float pixels = 0;
    for (size_t n = firstBatch; n < endBatch; ++n) {
      const Batch& batch = batches[n];
      // Indices in the picture count from the batch's first corner, so the areas are taken from
      // there.
      const Corner* corner = &corners[static_cast<size_t>(batch.firstCorner)];
      for (int i = batch.firstIndex; i < batch.firstIndex + batch.indices; i += 3)
        pixels += AreaOf(corner, &indices[static_cast<size_t>(i)]);
    }
    return pixels;
  };
  float clear = countIn(shaded, batches.size());
  return shaded == 0 ? clear : clear + AreaOf({{}, Screen::Size()}) + countIn(0, shaded) * ShadedDetail * ShadedDetail;
}

// Bytes in the order red, green, blue, alpha.
std::uint32_t Batches::Pack(Color color, float light) const {
  color = color * _stand.tint;
  float alpha = std::clamp(color.a, 0.0f, 1.0f);
  // With the alpha multiplied in, light takes away cover but leaves the colour, so that it adds to
  // what lies below: white with an alpha of 0.5 and a light of 1 packs to 128, 128, 128, 0.
  // Without it, light has no effect here.
  float strength = _multipliesAlpha ? alpha : 1;
  float cover = _multipliesAlpha ? alpha * (1 - light) : alpha;
  return ToByte(color.r * strength) | ToByte(color.g * strength) << 8 | ToByte(color.b * strength) << 16 |
         ToByte(cover) << 24;
}

// Leaves the finished picture as it is; that one changes in Finish.
void Batches::Begin(bool onPicture) {
  _onPicture = onPicture;
  _corners.clear();
  _indices.clear();
  _pieces.clear();
}

void Batches::Triangles(const std::shared_ptr<Texture>& texture, std::span<const Vertex> vertices,
                        std::span<const int> indices) {
  if (vertices.empty() || indices.size() < 3) return;
  int firstCorner = static_cast<int>(_corners.size());
  int firstIndex = static_cast<int>(_indices.size());
  // The box starts at a real corner: an empty one at the origin would stretch it to the top left
  // of the screen.
  Vec2 start = _stand.toPixels * vertices.front().position;
  Box around{start, start};
  std::uint32_t color = 0, seenColors = 0;
  const Vertex* packed = nullptr;
  for (const Vertex& vertex : vertices) {
    // Neighbouring corners mostly share a colour, so it is packed again just where colour or light
    // changes.
    if (!packed || vertex.color != packed->color || vertex.light != packed->light) {
      packed = &vertex;
      color = Pack(vertex.color, _stand.isLight ? 1 : vertex.light);
      seenColors |= color;
    }
    Corner& corner = _corners.emplace_back();
    corner.pixel = _stand.toPixels * vertex.position;
    corner.color = color;
    corner.uv = vertex.uv;
    around = around.Around(corner.pixel);
  }
  // Four corners of one colour can be cut as a rectangle; the mixing of different colours needs
  // real triangles.
  bool isEven =
      vertices.size() == 4 && indices.size() == 6 && IsOfOneColor(&_corners[static_cast<size_t>(firstCorner)]);
  const Box& window = _stand.window;
  // A plain quad that covers the window even though it leans gets the window's own corners. It
  // then counts as upright, needs no cutting, and can be found as a shade or hide what lies below.
  if (isEven && !texture && around.Intersect(window) == window &&
      IsAround(&_corners[static_cast<size_t>(firstCorner)], window)) {
    around = window;  // the shade of a pop-up that leans is a shade like any other
    const Vec2 corners[] = {around.min, {around.max.x, around.min.y}, around.max, {around.min.x, around.max.y}};
    for (size_t i = 0; i < 4; ++i) _corners[static_cast<size_t>(firstCorner) + i].pixel = corners[i];
  }
  const Box seen = around.Intersect(window);
  // Nothing of it can be seen: its corners are taken back, and no piece asks for its texture.
  if (seen.IsEmpty()) {
    _corners.resize(static_cast<size_t>(firstCorner));
    return;
  }
  bool isUpright = isEven && IsUpright(&_corners[static_cast<size_t>(firstCorner)]);
  // A large piece stands alone with one quad, since LeaveOutHidden reads its first index as the
  // first of four corners in a row. One under a mask does not count, nor does one of which little
  // is left in the window.
  bool isLarge = isUpright && !_stand.mask && AreaOf(seen) > LargeShare * AreaOf({{}, Screen::Size()});
  if (seenColors == 0) {
    // Its texture is made ready, that is all.
  } else if (seen == around) {
    for (int index : indices) _indices.push_back(firstCorner + index);
  } else if (isUpright) {
    // Appends new corners; the uncut ones stay in the piece, but no index points to them.
    AddPart(firstCorner, seen);
  } else {
    AddCut(indices, firstCorner, window);
  }
  std::uint32_t groupAlpha = ToByte(_stand.groupAlpha);
  // The masked cover is drawn under its own texture, and the plain one is kept to show until the
  // cover has its place.
  if (_stand.mask && texture) {
    _pieces.push_back({_stand.mask->Cover(texture), {}, firstCorner, firstIndex, false, groupAlpha, 0, 0, texture});
  } else if (isLarge || _pieces.empty() || _pieces.back().isLarge || _pieces.back().texture != texture ||
             _pieces.back().groupAlpha != groupAlpha) {
    _pieces.push_back({texture, {}, firstCorner, firstIndex, isLarge, groupAlpha});
  }
  // Either the new piece or the last one, which grows: counting from its first corner to the end
  // of the list fits both.
  Piece& piece = _pieces.back();
  piece.corners = static_cast<int>(_corners.size()) - piece.firstCorner;
  piece.indices = static_cast<int>(_indices.size()) - piece.firstIndex;
  piece.box = piece.box.IsEmpty() ? seen : piece.box.Around(seen.min).Around(seen.max);
  if (!texture) return;
  // The texture must be sharp enough for the largest use in the piece. A graphic that now takes
  // 100 pixels and will come to rest at twice that asks for 200.
  Vec2 size = SizeOnScreen(vertices, indices, _stand.toPixels);
  Vec2 limit = _stand.largestTexture * Vec2{_stand.toPixels.xAxis.Length(), _stand.toPixels.yAxis.Length()};
  size = Vec2{std::min(size.x, limit.x), std::min(size.y, limit.y)} * _stand.toRest;
  Vec2& most = piece.size;
  most = {std::max(most.x, size.x), std::max(most.y, size.y)};
}

// Copies the lists of the other behind its own, moving indices and pieces by what is already here.
// Corner alpha and group alpha fade by the same rounding, 255 at 0.5 to 128 in both, so an opaque
// picture still matches its group in LeaveOutHidden.
void Batches::AddFading(const Batches& others, float alpha) {
  const int firstCorner = static_cast<int>(_corners.size()), firstIndex = static_cast<int>(_indices.size());
  // What a corner fades from: nothing at all where the alpha is multiplied in, else its own colour
  // with an alpha of 0, or it would darken on the way.
  const std::uint32_t clear = _multipliesAlpha ? 0 : 0xFFFFFF;
  for (Corner corner : others._corners) {
    corner.color = MixBytes(corner.color & clear, corner.color, alpha);
    _corners.push_back(corner);
  }
  for (int index : others._indices) _indices.push_back(firstCorner + index);
  for (Piece piece : others._pieces) {
    piece.firstCorner += firstCorner;
    piece.firstIndex += firstIndex;
    piece.groupAlpha = MixBytes(0, piece.groupAlpha, alpha);
    _pieces.push_back(std::move(piece));
  }
}

// Where the pixels of an upright picture lie in its texture.
Matrix Batches::ToShares(int firstCorner) const {
  // Corners 0 and 2 lie across from each other, which is enough for an upright quad. From pixel
  // 100 to 300 with shares 0 to 1, pixel 150 gives 150 / 200 - 0.5 = 0.25. A mirrored one just
  // gets a negative scale. The quad must have width and height.
  const Corner *first = &_corners[static_cast<size_t>(firstCorner)], *last = first + 2;
  Vec2 pixels = last->pixel - first->pixel, shares = last->uv - first->uv;
  Matrix toShares{{shares.x / pixels.x, 0}, {0, shares.y / pixels.y}};
  toShares.origin = first->uv - toShares * first->pixel;
  return toShares;
}

// Pushes the four corners into the part and reads their places in the texture anew, so the picture
// is cropped and not squeezed. The order of the corners stays, and with it the direction of
// turning.
void Batches::AddPart(int firstCorner, Box part) {
  Matrix toShares = ToShares(firstCorner);
  int base = static_cast<int>(_corners.size());
  for (int i = firstCorner; i < firstCorner + 4; ++i) {
    // A copy, since adding a corner below may move the whole list.
    auto [pixel, color, uv] = _corners[static_cast<size_t>(i)];
    pixel = {std::clamp(pixel.x, part.min.x, part.max.x), std::clamp(pixel.y, part.min.y, part.max.y)};
    Corner& corner = _corners.emplace_back();
    corner.pixel = pixel;
    corner.color = color;
    corner.uv = toShares * pixel;
  }
  _indices.insert(_indices.end(), {base, base + 1, base + 2, base, base + 2, base + 3});
}

// Cuts each triangle along the sides of the window that it crosses, one after the other, and fans
// out what is left. The indices must not lie in the list that grows here.
void Batches::AddCut(std::span<const int> indices, int firstCorner, Box window) {
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    // Corners are added while these are read: take copies.
    std::array<Corner, 3> triangle;
    for (size_t k = 0; k < 3; ++k) triangle[k] = _corners[firstCorner + indices[i + k]];
    Box around = Box{triangle[0].pixel, triangle[0].pixel}.Around(triangle[1].pixel).Around(triangle[2].pixel);
    Box within = around.Intersect(window);
    if (within.IsEmpty()) continue;
    // Each cut of a convex shape adds at most one corner: 3 + 4 sides make 7, so 8 are enough.
    std::array<Corner, 8> shape, next;
    size_t count = 3;
    std::copy(triangle.begin(), triangle.end(), shape.begin());
    // The function tells how far inside a point lies, negative when outside. Corners inside are
    // kept, and a new one is set where an edge crosses: with 30 at one end and -10 at the other
    // its share is 30 / 40 = 0.75.
    auto cut = [&](auto&& inside) {
      size_t kept = 0;
      for (size_t k = 0; k < count; ++k) {
        const Corner &here = shape[k], &after = shape[(k + 1) % count];
        float a = inside(here.pixel), b = inside(after.pixel);
        if (a >= 0) next[kept++] = here;
        if ((a >= 0) == (b >= 0)) continue;
        // The same for both triangles at this edge, else a gap could show between them.
        bool isForth = std::pair(here.pixel.x, here.pixel.y) < std::pair(after.pixel.x, after.pixel.y);
        next[kept++] = isForth ? Mix(here, after, a / (a - b)) : Mix(after, here, b / (b - a));
      }
      std::swap(shape, next);
      count = kept;
    };
    if (within.min.x > around.min.x) cut([&](Vec2 p) { return p.x - window.min.x; });
    if (within.max.x < around.max.x) cut([&](Vec2 p) { return window.max.x - p.x; });
    if (within.min.y > around.min.y) cut([&](Vec2 p) { return p.y - window.min.y; });
    if (within.max.y < around.max.y) cut([&](Vec2 p) { return window.max.y - p.y; });
    if (count < 3) continue;
    int base = static_cast<int>(_corners.size());
    _corners.insert(_corners.end(), shape.begin(), shape.begin() + static_cast<std::ptrdiff_t>(count));
    // A fan around the first corner: five corners make three triangles.
    for (int k = 2; k < static_cast<int>(count); ++k) _indices.insert(_indices.end(), {base, base + k - 1, base + k});
  }
}

// Measures what is left to paint after the cutting; here the indices count from the start of the
// whole list.
float Batches::CountPixels(const Piece& piece) const {
  float pixels = 0;
  for (int i = piece.firstIndex; i < piece.firstIndex + piece.indices; i += 3)
    pixels += AreaOf(&_corners[0], &_indices[static_cast<size_t>(i)]);
  return pixels;
}

// Others are sharper where they are larger.
bool Batches::Piece::IsSoft() const {
  return texture && !unscratched && texture->SharpSizes() == Texture::Sizes::UpToNatural;
}

// A piece joins the last batch of its page, unless it touches something that is drawn after that one.
size_t Batches::FindBatch(Box box, SDL_Texture* page) {
  auto& batches = _picture.batches;
  auto touches = [box](const auto& other) { return !other.box.Intersect(box).IsEmpty(); };
  // First the box around the run, then its pieces one by one, as that box may span wide gaps. The
  // end is told by the last piece, since a next of 0 is also a valid place in the list.
  auto touchesRun = [&](const Run& run) {
    if (!touches(run)) return false;
    for (size_t i = run.first; !touches(_pieces[i]); i = _pieces[i].next)
      if (i == run.last) return false;
    return true;
  };
  // Goes back from the newest batch, but not into the shaded ones, which have less detail. With
  // batches of pages A and B, another piece of A joins the first unless it touches a piece of B:
  // it would slip below that one.
  for (size_t i = batches.size(); i-- > _picture.shaded;) {
    if (batches[i].page == page) return i;
    if (touchesRun(_runs[i])) break;
  }
  batches.push_back({page, 0, 0, 0, 0});
  return batches.size() - 1;
}

// From the front to the back: what lies under opaque pictures is not painted, nor is where a picture is clear. In a
// group that fades, a picture that fills the screen hides the rest of the group below it, and a smaller one what lies
// wholly behind it: of a part one would see the grid.
void Batches::LeaveOutHidden() {
  const Box screen{{}, Screen::Size()};
  // The first set holds what pieces outside fading groups cover. The second also holds what covers
  // others of the same group, and the third what may only leave out pieces that lie wholly behind
  // it.
  HiddenPlaces hidden(screen.max), inGroup = hidden, ofWhole = hidden;
  std::uint32_t groupAlpha = 255;
  for (size_t i = _pieces.size(); i-- > 0;) {
    Piece& piece = _pieces[i];
    if (!piece.part.page) piece.indices = 0;  // it is still being drawn
    if (piece.indices == 0) continue;
    if (std::exchange(groupAlpha, piece.groupAlpha) != groupAlpha) inGroup = ofWhole = hidden;
    if (groupAlpha < 255) {
      ofWhole.FindSeen(piece.box, _seenParts);
      if (_seenParts.empty()) {
        piece.indices = 0;
        continue;
      }
    }
    // Small pieces are cut but never hide others.
    if (!piece.isLarge) {
      CutToSeen(piece, inGroup);
      continue;
    }
    // Taken from the index and not from the piece: a quad cut by its window starts with its uncut
    // corners, which are not drawn.
    int firstCorner = _indices[static_cast<size_t>(piece.firstIndex)];
    std::uint32_t color = _corners[static_cast<size_t>(firstCorner)].color;
    Matrix toShares = piece.texture ? ToShares(firstCorner) : Matrix{};
    // A copy, because the clear places of a picture cut only the picture itself: what lies below
    // shows through them.
    HiddenPlaces withClear = inGroup;
    if (piece.texture) withClear.Hide(piece.part.opacity->clear, toShares, piece.box);
    CutToSeen(piece, withClear);
    // Only a picture as opaque as its group lets it be can hide others: an alpha of 128 will do in
    // a group of 128, but not in one of 255. Hiding comes after its own cut, or it would hide
    // itself.
    if (color >> 24 != groupAlpha) continue;
    auto hideIn = [&](HiddenPlaces& places) {
      piece.texture ? places.Hide(piece.part.opacity->solid, toShares, piece.box) : places.Hide(piece.box);
    };
    if (groupAlpha < 255) hideIn(ofWhole);
    if (groupAlpha == 255 || piece.box == screen) hideIn(inGroup);
    if (groupAlpha == 255) hidden = inGroup;
  }
}

// Replaces the piece by its visible parts, if that saves at least a hundredth of the screen. The
// new corners and indices go to the end of the lists; Sort copies by the piece's run and so drops
// the old ones.
void Batches::CutToSeen(Piece& piece, const HiddenPlaces& hidden) {
  constexpr int MostIndices = 150;  // cutting many small shapes costs more than it saves
  constexpr float LeastSaving = 0.01f;
  hidden.FindSeen(piece.box, _seenParts);
  float saving = AreaOf(piece.box);
  for (Box part : _seenParts) saving -= AreaOf(part);
  if (_seenParts.empty()) piece.indices = 0;
  if (piece.indices == 0 || piece.indices > MostIndices || saving < LeastSaving * AreaOf({{}, Screen::Size()})) return;
  auto first = _indices.begin() + piece.firstIndex;
  // A copy, as the index list grows while the parts are added.
  _whole.assign(first, first + piece.indices);
  piece.firstCorner = static_cast<int>(_corners.size());
  piece.firstIndex = static_cast<int>(_indices.size());
  for (Box part : _seenParts) piece.isLarge ? AddPart(_whole[0], part) : AddCut(_whole, 0, part);
  piece.corners = static_cast<int>(_corners.size()) - piece.firstCorner;
  piece.indices = static_cast<int>(_indices.size()) - piece.firstIndex;
}

// Behind the topmost piece that covers the whole screen and most of what lies there: the shade of a pop-up, or a hall
// that fades. A pale one is a flash: what it lies on is looked at.
size_t Batches::FindShadeEnd() const {
  constexpr float LeastCover = 0.55f;
  for (size_t i = _pieces.size(); i-- > 0;) {
    const Piece& piece = _pieces[i];
    // Pieces already left out cannot be the shade, and one that spares a part of the screen is
    // none either.
    if (!piece.isLarge || piece.indices == 0 || piece.box != Box{{}, Screen::Size()}) continue;
    std::uint32_t color = _corners[static_cast<size_t>(piece.firstCorner)].color, alpha = color >> 24;
    // An opaque piece leaves nothing below to be seen. The cover is measured against the fading of
    // its group: at 255 it takes an alpha of 141, at 100 one of 55.
    if (alpha == 255 || static_cast<float>(alpha) < LeastCover * static_cast<float>(piece.groupAlpha)) continue;
    // The shade itself belongs to the shaded part, so the end lies behind it.
    if (piece.texture ? piece.part.opacity->IsSolid() : !IsPale(color)) return i + 1;
  }
  return 0;
}

// Up to where less detail will do: below a shade, and for soft pictures right above it, such as rays of light. Where
// one screen gives way to another, more may lie above each other than a weak card can paint in a frame: then the lowest
// of it has less detail, too.
size_t Batches::FindShadedEnd() {
  constexpr float Share = ShadedDetail * ShadedDetail, MostScreens = 4.25f;
  if (!_multipliesAlpha || _onPicture) return 0;
  const float screen = AreaOf({{}, Screen::Size()});
  const size_t shadeEnd = FindShadeEnd();
  Piece* shade = shadeEnd > 0 && !_pieces[shadeEnd - 1].texture ? &_pieces[shadeEnd - 1] : nullptr;
  // Starts with the one screen that it costs to lay the part with less detail on the screen.
  // Without a shade there is no such part yet, so the test for too much takes it off again.
  float painted = screen;
  for (size_t i = 0; i < _pieces.size(); ++i) painted += CountPixels(_pieces[i]) * (i < shadeEnd ? Share : 1);
  bool isTooFull = painted - (shadeEnd > 0 ? 0 : screen) > MostScreens * screen;

  size_t end = shadeEnd;
  float saved = 0;
  // Goes up from the shade and stops at the first piece that needs its full detail, since only an
  // unbroken run from the bottom can be painted apart.
  for (size_t i = shadeEnd; i < _pieces.size(); ++i) {
    const Piece& piece = _pieces[i];
    if (piece.indices == 0) continue;
    if (!(shadeEnd > 0 && piece.IsSoft()) && !(isTooFull && painted - saved > MostScreens * screen)) break;
    saved += CountPixels(piece) * (1 - Share);
    end = i + 1;
  }
  // A plain shade can be the colour on the shaded part, which saves painting a quarter of a
  // screen, but then nothing above it may join that part. If the pieces above save more, say 0.3
  // of a screen, the shade is painted as usual.
  if (!shade || saved > Share * screen) return end;
  _picture.shade = _corners[static_cast<size_t>(shade->firstCorner)].color;  // as the ground it needs no painting
  shade->indices = 0;
  return shadeEnd;
}

bool Batches::Finish(TexturePages& pages, bool waitsForPictures) {
  // All wishes come before the update, and places are looked up after it, as they may change
  // there.
  for (const Piece& piece : _pieces)
    if (piece.texture) pages.Want(*piece.texture, piece.size);
  bool changed = pages.Update(waitsForPictures);

  TexturePages::Part plain = pages.Plain();
  for (Piece& piece : _pieces) {
    piece.part = piece.texture ? pages.Find(*piece.texture) : plain;
    if (!piece.part.page && piece.unscratched) piece.part = pages.Find(*piece.unscratched);
  }
  // Needs the parts found above: their pages and where their pictures are solid or clear.
  LeaveOutHidden();

  _picture.batches.clear();
  // Both are reset before the search: FindBatch reads the first as its lower limit, and
  // FindShadedEnd may set the second.
  _picture.shaded = _picture.shade = 0;
  _runs.clear();
  size_t shadedEnd = FindShadedEnd();
  AddToBatches(0, shadedEnd, plain);
  // Set between the two calls, so that no piece above joins a batch with less detail.
  _picture.shaded = _picture.batches.size();
  AddToBatches(shadedEnd, _pieces.size(), plain);
  Sort();
  _pieces.clear();
  return changed;
}

void Batches::AddToBatches(size_t firstPiece, size_t endPiece, TexturePages::Part plain) {
  for (size_t i = firstPiece; i < endPiece; ++i) {
    Piece& piece = _pieces[i];
    if (piece.indices == 0) continue;
    const TexturePages::Part& part = piece.texture ? piece.part : plain;
    // Remembers the last page that has a plain spot, so that plain shapes need no change of page.
    if (part.hasPlain) plain = part;  // plain shapes join the batch before them
    // Turns places in the texture into places on its page: a share of 0.4 in a part from 0.5 with
    // a size of 0.25 lands at 0.6. Clamping keeps neighbours on the page out of the picture. This
    // must happen once for each corner.
    for (int k = piece.firstCorner; k < piece.firstCorner + piece.corners; ++k) {
      Corner& corner = _corners[static_cast<size_t>(k)];
      if (!piece.texture)
        corner.uv = part.plain;
      else
        corner.uv =
            part.origin + part.size * Vec2{std::clamp(corner.uv.x, 0.0f, 1.0f), std::clamp(corner.uv.y, 0.0f, 1.0f)};
    }
    size_t batch = FindBatch(piece.box, part.page);
    // Runs and batches go in step: a number without a run means that FindBatch has just opened the
    // batch.
    if (batch == _runs.size()) {
      _runs.push_back({piece.box, i, i});
      continue;
    }
    Run& run = _runs[batch];
    run.box = run.box.Around(piece.box.min).Around(piece.box.max);
    _pieces[run.last].next = i;
    run.last = i;
  }
}

// Follows the links of each run and lays its pieces side by side, so that one batch is one stretch
// of both lists.
void Batches::Sort() {
  auto& [corners, indices, batches, shaded, shade] = _picture;
  corners.clear();
  indices.clear();
  for (size_t i = 0; i < batches.size(); ++i) {
    Batch& batch = batches[i];
    batch.firstCorner = static_cast<int>(corners.size());
    batch.firstIndex = static_cast<int>(indices.size());
    for (size_t k = _runs[i].first;; k = _pieces[k].next) {
      const Piece& piece = _pieces[k];
      // Takes an index from the shared list to the batch: if 40 corners are in the batch and the
      // piece began at 300, it is moved by -260, and 302 becomes 42.
      int moved = static_cast<int>(corners.size()) - batch.firstCorner - piece.firstCorner;
      corners.insert(corners.end(), _corners.begin() + piece.firstCorner,
                     _corners.begin() + piece.firstCorner + piece.corners);
      for (int index = piece.firstIndex; index < piece.firstIndex + piece.indices; ++index)
        indices.push_back(_indices[static_cast<size_t>(index)] + moved);
      if (k == _runs[i].last) break;
    }
    batch.corners = static_cast<int>(corners.size()) - batch.firstCorner;
    batch.indices = static_cast<int>(indices.size()) - batch.firstIndex;
  }
}

}  // namespace engine
