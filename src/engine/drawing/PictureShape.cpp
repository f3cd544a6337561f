/*
 * Turns a sprite in a box into polygons for the painter. Of works out how the borders divide box
 * and texture; Draw then lets a material change fill, tint and greyness before anything is
 * painted. Each painting walks the slices of the grid and cuts each by the fill, so sliced
 * pictures fill as one. The shine goes the same way with a slanted band cut out of each slice, and
 * a spotlight replaces the picture altogether.
 */
#include "engine/drawing/PictureShape.h"

#include "engine/drawing/Spotlight.h"

namespace engine {
namespace {

// Ties a number of the material to the direction in which it fills the picture.
struct Level {
  const char* name;
  FillKind kind;
};
// Draw goes through all of them, so the last one that the material has wins: with both _FillLevel
// and _Fill the picture fills horizontally.
constexpr Level Levels[] = {{"_FillLevel", FillKind::Vertical},
                            {"_GaugeLevel", FillKind::Vertical},
                            {"_BarLevel", FillKind::Horizontal},
                            {"_Fill", FillKind::Horizontal}};

constexpr float ShineSlant = 0.35f;  // how far the band leans over, as a share of the height
constexpr float ShineStrength = 0.8f;
constexpr float MostStretchKeptSharp = 2;  // of a sliced picture's middle

}  // namespace

PictureShape PictureShape::Of(const Sprite& sprite, Box box, Color color) {
  PictureShape shape{sprite.texture, sprite.part, box, color};
  Vec2 pixels = sprite.PixelSize();
  if (!sprite.borders.Any() || pixels.x <= 0 || pixels.y <= 0) return shape;
  const Borders& borders = sprite.borders;
  // Taken from the sprite's own pixels and left alone by the shrinking below: a smaller border
  // still shows its whole part of the texture.
  shape.borderShares[0] = Vec2{borders.left / pixels.x, borders.bottom / pixels.y};
  shape.borderShares[1] = Vec2{borders.right / pixels.x, borders.top / pixels.y};
  // Where the box is too small for both borders, they shrink together.
  float shrink = std::min({1.0f, box.Width() / std::max(borders.left + borders.right, 0.001f),
                           box.Height() / std::max(borders.top + borders.bottom, 0.001f)});
  // Borders of 30 and 30 in a box 40 wide shrink by 40/60 to 20 each. The top and bottom ones
  // shrink by the same factor, which keeps the corners in proportion.
  shape.borders = {borders.left * shrink, borders.top * shrink, borders.right * shrink, borders.bottom * shrink};
  return shape;
}

// A panel's corners tell how fine its picture is: as fine as its stretched middle, it would outgrow the screen.
Vec2 PictureShape::LargestTexture() const {
  // The border shares refer to the part, and times its size they are shares of the whole texture.
  Vec2 shares = (borderShares[0] + borderShares[1]) * part.Size();
  // Borders of 20 units that take 0.25 of the texture make it 80 units as a whole, and 160 with
  // the stretch allowed. A direction without borders sets no limit.
  auto whole = [](float units, float share) { return units > 0 ? MostStretchKeptSharp * units / share : INFINITY; };
  return {whole(borders.left + borders.right, shares.x), whole(borders.top + borders.bottom, shares.y)};
}

void PictureShape::Draw(Painter& painter, const Material* material) const {
  // The limit holds for the textures that follow, so it is set for pictures without borders, too:
  // their infinity lifts the one before.
  painter.LimitTextures(LargestTexture());
  if (!material) return DrawAs(painter, texture, color);
  // A copy, as the material may override the fill while this shape stays as it is.
  PictureShape changed = *this;
  for (const Level& level : Levels)
    if (material->Has(level.name)) {
      changed.fillKind = level.kind;
      changed.fill = std::clamp(material->Number(level.name), 0.0f, 1.0f);
    }
  Color tint = color * material->Tint("_Tint");
  tint.a *= material->Number("_Opacity", 1);
  // Only the shade around the hole is drawn then, not the picture, its grey or its shine.
  if (material->Has("_Spotlight_Radius"))
    return Hole::Of(*material, box).DrawShade(painter, box, tint * material->Tint("_ColorIntensity"));
  // Without a texture there is nothing to turn grey, and the call of InGrey below relies on this
  // 0.
  float grey = texture ? std::clamp(material->Number("_Gray"), 0.0f, 1.0f) : 0;
  if (grey < 1) changed.DrawAs(painter, texture, tint);
  // Lies over the coloured picture: at 0.3 the grey one covers it with 0.3 of the alpha. At 1 the
  // coloured one is left out.
  if (grey > 0) changed.DrawAs(painter, texture->InGrey(), tint.WithAlpha(tint.a * grey));
  if (material->Has("_ShineLocation")) changed.DrawShine(painter, *material, tint);
}

// Hands over up to nine rectangles, or a single one without borders. Those without width or height
// are skipped, as when the borders use up the box.
template <class Each>
void PictureShape::ForEachSlice(Color tint, const Each& each) const {
  // The lines of a grid, from the left bottom; y of the texture goes down.
  float xs[] = {box.min.x, box.min.x + borders.left, box.max.x - borders.right, box.max.x};
  float ys[] = {box.min.y, box.min.y + borders.bottom, box.max.y - borders.top, box.max.y};
  Vec2 size = part.Size();
  float us[] = {part.min.x, part.min.x + size.x * borderShares[0].x, part.max.x - size.x * borderShares[1].x,
                part.max.x};
  float vs[] = {1 - part.min.y, 1 - part.min.y - size.y * borderShares[0].y,
                1 - part.max.y + size.y * borderShares[1].y, 1 - part.max.y};
  // Only the texture's lines are reversed; the lines in the box stay where they are.
  if (flipX) std::reverse(us, us + 4);
  if (flipY) std::reverse(vs, vs + 4);
  bool isSliced = borders.Any();
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column) {
      int right = isSliced ? column + 1 : 3, top = isSliced ? row + 1 : 3;
      if (xs[right] > xs[column] && ys[top] > ys[row]) {
        const Vertex corners[] = {{{xs[column], ys[top]}, {us[column], vs[top]}, tint},
                                  {{xs[right], ys[top]}, {us[right], vs[top]}, tint},
                                  {{xs[right], ys[row]}, {us[right], vs[row]}, tint},
                                  {{xs[column], ys[row]}, {us[column], vs[row]}, tint}};
        each(std::span<const Vertex>(corners));
      }
      if (!isSliced) return;
    }
}

void PictureShape::DrawAs(Painter& painter, const TexturePtr& shown, Color tint) const {
  ForEachSlice(tint, [&](std::span<const Vertex> corners) { DrawFilled(painter, shown, corners); });
}

void PictureShape::DrawFilled(Painter& painter, const TexturePtr& shown, std::span<const Vertex> corners) const {
  if (fillKind == FillKind::None || fill >= 1) return painter.Polygon(shown, corners);
  if (fill <= 0) return;
  // One point serves both directions: in a box from 0 to 200 a fill of 0.25 puts the vertical line
  // at 50. It is measured on the whole box, not on the slice.
  Vec2 edge = box.min + box.Size() * fill, center = box.Center();
  if (fillKind == FillKind::Horizontal) return painter.Polygon(shown, CutOff(corners, edge, {-1, 0}));
  if (fillKind == FillKind::Vertical) return painter.Polygon(shown, CutOff(corners, edge, {0, -1}));
  // With the clock from the top: first the right half, then the left one.
  float angle = fill * 2 * Pi;
  // At a quarter it is (0, 1), which leaves the upper part of the right half; at three quarters
  // (0, -1), the lower part of the left half.
  Vec2 before{-std::cos(angle), std::sin(angle)};  // the side of the hand that it has passed
  // A cut by a line can't leave more than half a turn, so each half is cut by itself.
  auto right = CutOff(corners, center, {1, 0});
  if (fill < 0.5f) return painter.Polygon(shown, CutOff(right, center, before));
  painter.Polygon(shown, right);
  painter.Polygon(shown, CutOff(CutOff(corners, center, {-1, 0}), center, before));
}

void PictureShape::DrawShine(Painter& painter, const Material& material, Color tint) const {
  float location = material.Number("_ShineLocation"), width = material.Number("_ShineWidth", 0.1f);
  if (location <= 0 || location >= 1 || width <= 0) return;
  Vec2 size = box.Size();
  float lean = size.y * ShineSlant, half = width * size.x;
  // At 0 the band's upper end just touches the box's left side, and at 1 its lower end touches the
  // right side. So it slides in and out without a jump.
  float middle = box.min.x - half - lean + (size.x + 2 * half + lean) * location;  // at the lower edge
  Vec2 right{size.y, -lean};                                                       // across the band
  Color none = tint.WithAlpha(0), bright = tint.WithAlpha(tint.a * ShineStrength);
  auto drawHalf = [&](std::span<const Vertex> corners, float from, float to) {
    Vec2 start{from, box.min.y}, end{to, box.min.y};
    // The second half runs from right to left, so both cuts change sides.
    auto band = from < to ? CutOff(CutOff(corners, start, right), end, -right)
                          : CutOff(CutOff(corners, start, -right), end, right);
    for (Vertex& vertex : band) {
      // Slides the corner down along the slant to the lower edge, where from and to are measured.
      // The brightness then follows the slant.
      float x = vertex.position.x - (vertex.position.y - box.min.y) * lean / size.y;
      vertex.color = Lerp(none, bright, std::clamp((x - from) / (to - from), 0.0f, 1.0f));
      vertex.light = 1;
    }
    // With the picture's own texture and fill, the band shines only where the picture shows.
    DrawFilled(painter, texture, band);
  };
  ForEachSlice(tint, [&](std::span<const Vertex> corners) {
    drawHalf(corners, middle - half, middle);
    drawHalf(corners, middle + half, middle);
  });
}

}  // namespace engine
