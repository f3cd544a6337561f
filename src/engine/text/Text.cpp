/*
 * Draws a text and answers questions about its letters, size and links from one kept layout.
 * LayOut compares the text's present inputs with those of the kept Drawing and builds a new one
 * when they differ, so fields may change without notice. Draw then compares a Look, which holds
 * what alters the triangles but not the places, and lets Maker build the batches again when it
 * changed. Glyph pictures may come late: until all are there, the former batches stay on screen
 * and each Draw tries again.
 */
#include "engine/text/Text.h"

#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Painter.h"
#include "engine/text/Fonts.h"
#include "engine/text/GlyphPictures.h"
#include "engine/text/TextLayout.h"

namespace engine {
namespace {

// Everything but the places of the letters that their picture depends on.
struct Look {
  Color color;
  TextOutline outline;
  TextShadow shadow;
  TextGradient gradient;
  int visibleLetters = -1;
  std::map<int, Color> letterColors;
  // Part of the look because the pictures are chosen by their height in pixels.
  float pixelsPerUnit = 0;
  // Once pictures are dropped, the sheets and shares in old batches no longer hold, so a new
  // number forces new batches.
  unsigned generation = 0;
  bool operator==(const Look&) const = default;
};

// A run of quads from one sheet, drawn by one call. The indices count from the batch's own first
// vertex.
struct Batch {
  std::weak_ptr<Texture> texture;  // a hidden text keeps no sheet alive
  std::vector<Vertex> vertices;
  std::vector<int> indices;
};

// Needed for gradients, whose share leaves 0 to 1 above the capitals and below the baseline.
Color Saturate(Color color) {
  auto hold = [](float part) { return std::clamp(part, 0.0f, 1.0f); };
  return {hold(color.r), hold(color.g), hold(color.b), hold(color.a)};
}

// Turns a layout and a look into triangles: first all shadows, then all outlines, then the letters themselves, so that
// no letter's outline covers its neighbour.
class Maker {
 public:
  Maker(const TextLayout& layout, const Look& look) : _layout(layout), _look(look) {}

  // Nothing while the picture of a letter is missing.
  std::optional<std::vector<Batch>> Make() {
    const bool hasOutline = _look.outline.width > 0 && _look.outline.color.a > 0;
    const float width = hasOutline ? _look.outline.width : 0;
    if (_look.shadow.color.a > 0) {
      const Vec2 distance = _look.shadow.distance;
      if (hasOutline) Add(width, distance, &_look.shadow.color);
      // The outline's picture is only a ring, so its shadow has a hole. A shift no longer than the
      // ring is wide leaves that hole hidden under the letter and its outline, and this layer is
      // saved: a width of 3 with a shadow at (1, -2), about 2.24 long, needs none.
      if (!hasOutline || distance.Length() > width) Add(0, distance, &_look.shadow.color);
    }
    if (hasOutline) Add(width, {}, &_look.outline.color);
    Add(0, {}, nullptr);
    if (!_isWhole) return {};
    return std::move(_batches);
  }

 private:
  // One layer of all letters, in a colour or each in its own.
  void Add(float outline, Vec2 shift, const Color* color) {
    for (const TextLayout::Cluster& cluster : _layout.Clusters()) {
      // A cluster shows whole as soon as its first letter is visible, even when it holds several
      // letters.
      if (_look.visibleLetters >= 0 && cluster.firstLetter >= _look.visibleLetters) continue;
      const Color own = ColorOf(cluster);
      // Shadow and outline fade with their letter: an alpha of 0.5 over a letter at 0.4 gives 0.2.
      const Color tint = color ? color->WithAlpha(color->a * own.a) : own;
      const TextLayout::Line& line = _layout.Lines()[cluster.line];
      const Vec2 foot = shift + Vec2{0, cluster.rise};
      auto tintAt = [&](float y) {
        if (color || !_look.gradient.on) return tint;
        // 0 at the baseline, 1 at the top of the capitals. With these at 10 and 30, a quad that
        // reaches up to 35 gets 1.25 there.
        float share = (y - line.baseline - cluster.rise) / std::max(line.capTop - line.baseline, 1e-6f);
        return Saturate(tint * Lerp(_look.gradient.bottom, _look.gradient.top, share));
      };
      if (_layout.StyleOf(cluster).isUnderlined)
        AddUnderline(cluster, line.baseline + foot.y, outline, shift.x, tintAt);
      for (int i = cluster.firstGlyph; i < cluster.firstGlyph + cluster.glyphCount; ++i) {
        const TextLayout::Glyph& glyph = _layout.Glyphs()[i];
        // Keeps the division by the size below from a zero.
        if (glyph.size <= 0) continue;
        // The picture wants the outline as a share of the glyph's size: a width of 2 is 0.05 at
        // size 40 and 0.1 at size 20, so the ring stays equally wide across tags of different
        // size.
        const GlyphPicture* found = GlyphPictures::Get(
            glyph.font, glyph.id, GlyphPictures::HeightFor(glyph.size * _look.pixelsPerUnit), outline / glyph.size);
        // A missing picture doesn't end the loop: the other letters still ask for theirs, so that
        // more can be made in this frame.
        _isWhole = _isWhole && found;
        if (!found || !found->sheet) continue;
        const GlyphPicture& picture = *found;
        const Vec2 place = glyph.place + shift;
        const Box box{place + picture.box.min * glyph.size, place + picture.box.max * glyph.size};
        if (picture.isColored) {
          // Emoji appear only in the last layer, without shadow or outline, and take nothing but
          // the alpha from the text.
          if (!color) AddQuad(picture, box, [&](float) { return Color::White().WithAlpha(own.a); });
        } else {
          AddQuad(picture, box, tintAt);
        }
      }
    }
  }

  template <class TintAt>
  void AddUnderline(const TextLayout::Cluster& cluster, float baseline, float outline, float shift, TintAt tintAt) {
    const float size = _layout.Size() * _layout.StyleOf(cluster).size;
    // At size 40 the strip runs from 6.8 to 4 units below the baseline. The size is the tag's own,
    // so small letters get a thin line.
    const Box line{{cluster.box.min.x + shift, baseline - 0.17f * size},
                   {cluster.box.max.x + shift, baseline - 0.10f * size}};
    AddQuad(GlyphPictures::Solid(), line.Grow(outline), tintAt);
  }

  template <class TintAt>
  void AddQuad(const GlyphPicture& picture, Box box, TintAt tintAt) {
    // Only the last batch is extended. Joining an earlier one with the same sheet would paint this
    // quad before those that came between.
    if (_batches.empty() || _batches.back().texture.lock() != picture.sheet)
      _batches.push_back({picture.sheet, {}, {}});
    auto& [texture, vertices, indices] = _batches.back();
    const int first = static_cast<int>(vertices.size());
    const Color top = tintAt(box.max.y), bottom = tintAt(box.min.y);
    const Box& uv = picture.uv;
    // The box has y up and the picture's shares have y down, so the upper corners take uv.min.y.
    vertices.push_back({{box.min.x, box.max.y}, uv.min, top});
    vertices.push_back({box.max, {uv.max.x, uv.min.y}, top});
    vertices.push_back({{box.max.x, box.min.y}, uv.max, bottom});
    vertices.push_back({box.min, {uv.min.x, uv.max.y}, bottom});
    for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
  }

  Color ColorOf(const TextLayout::Cluster& cluster) const {
    auto set = _look.letterColors.find(cluster.firstLetter);
    const auto& tag = _layout.StyleOf(cluster).color;
    // A colour set for the letter wins over its tag, and the tag over the text. The text's alpha
    // is multiplied in below; without WithAlpha(1) here, 0.5 would count twice and give 0.25.
    Color color = set != _look.letterColors.end() ? set->second : tag ? *tag : _look.color.WithAlpha(1);
    return color.WithAlpha(color.a * _look.color.a);
  }

  const TextLayout& _layout;
  const Look& _look;
  std::vector<Batch> _batches;
  bool _isWhole = true;
};

}  // namespace

struct Text::Drawing {
  explicit Drawing(TextLayout::Input input) : layout(std::move(input)) {}
  // True for this frame and the two before.
  bool WasJustSeen() const { return Clock::Frame() - seenAt <= 2; }
  TextLayout layout;
  Look look;
  std::vector<Batch> batches;
  std::uint64_t seenAt = 0;
};

std::optional<TextGradient> TextGradient::Find(std::string_view preset) {
  return Fonts::FindGradient(preset);
}

bool Text::HasFont(std::string_view name) {
  return Fonts::Has(name);
}

void Text::Set(std::string text) {
  // Setting the same text again also keeps the letter colours.
  if (text == _text) return;
  _text = std::move(text);
  _letterColors.clear();
}

// The reference holds until a call with changed inputs replaces the Drawing, which const getters
// may do, too.
Text::Drawing& Text::LayOut() const {
  TextLayout::Input input = TextLayout::InputOf(*this);
  if (!_drawing || !(_drawing->layout.GetInput() == input)) {
    // Only the old batches move over. The new Drawing's Look has 0 pixels per unit, so at a real
    // scale Draw sees a difference and builds its own.
    auto last = std::exchange(_drawing, std::make_shared<Drawing>(std::move(input)));
    // What counts up shows the number before while letters of the next one are late.
    if (last && last->WasJustSeen()) _drawing->batches = std::move(last->batches);
  }
  return *_drawing;
}

std::string Text::Letters() const {
  return LayOut().layout.Letters();
}

int Text::CountLetters() const {
  return LayOut().layout.CountLetters();
}

Color Text::LetterColor(int index) const {
  if (auto set = _letterColors.find(index); set != _letterColors.end()) return set->second;
  const TextLayout& layout = LayOut().layout;
  for (const TextLayout::Cluster& cluster : layout.Clusters()) {
    // Clusters stand in the order of the letters, so the first one that ends behind the index
    // holds it.
    if (index < cluster.firstLetter + cluster.letterCount) return layout.StyleOf(cluster).color.value_or(color);
  }
  return color;
}

void Text::SetLetterColor(int index, Color newColor) {
  _letterColors[index] = newColor;
}

Box Text::LetterBox(int index) const {
  return LayOut().layout.LetterBox(index);
}

float Text::LaidOutFontSize() const {
  return LayOut().layout.Size();
}

Vec2 Text::LaidOutSize() const {
  return LayOut().layout.Extent();
}

std::vector<Text::Link> Text::Links() const {
  const TextLayout& layout = LayOut().layout;
  std::vector<Link> links;
  // One entry for each link of the layout, in its order, so that a style's link number is an index
  // here. A link around no letters keeps a count of 0.
  for (const std::string& id : layout.Links()) links.push_back({id, 0, 0});
  for (const TextLayout::Cluster& cluster : layout.Clusters()) {
    const int index = layout.StyleOf(cluster).link;
    if (index < 0) continue;
    Link& link = links[index];
    if (link.letterCount == 0) link.firstLetter = cluster.firstLetter;
    // Stretches from the first cluster to this one: with a first letter of 4 and a last cluster at
    // 8 holding one letter, the count is 5.
    link.letterCount = cluster.firstLetter + cluster.letterCount - link.firstLetter;
  }
  return links;
}

int Text::LinkIndexAt(Vec2 localPoint) const {
  const TextLayout& layout = LayOut().layout;
  const TextLayout::Cluster* cluster = layout.ClusterAt(localPoint);
  return cluster ? layout.StyleOf(*cluster).link : -1;
}

std::string Text::LinkAt(Vec2 localPoint) const {
  const int index = LinkIndexAt(localPoint);
  return index < 0 ? std::string() : LayOut().layout.Links()[index];
}

void Text::OnTap(const Touch& touch) {
  // A tap beside all links, or on one with an empty id, raises no event.
  if (std::string id = LinkAt(GetPlace().WorldToLocal(touch.world)); !id.empty()) OnLink(id);
}

void Text::Draw(Painter& painter) {
  if (_text.empty() || color.a <= 0) return;
  Drawing& drawing = LayOut();
  drawing.seenAt = Clock::Frame();
  // Has to come before Generation is read below: if it drops pictures, the look must already carry
  // the new number.
  GlyphPictures::TidyUp();

  Look look{color,
            outline,
            shadow,
            gradient,
            _visibleLetters,
            _letterColors,
            painter.PixelsPerUnit(),
            GlyphPictures::Generation()};
  if (drawing.batches.empty() || !(look == drawing.look)) {
    // When Make returns nothing, look and batches stay untouched, so the comparison fails again at
    // the next Draw and the work is retried.
    if (auto batches = Maker(drawing.layout, look).Make()) {
      drawing.look = std::move(look);
      drawing.batches = std::move(*batches);
    }
  }
  // The lock keeps the sheet alive during the call; a batch whose sheet is gone is skipped.
  for (const Batch& batch : drawing.batches)
    if (auto sheet = batch.texture.lock()) painter.Triangles(sheet, batch.vertices, batch.indices);
}

Box Text::DrawnBox() const {
  // The bounds come from advances and line heights, which the ink of a letter may overstep. At
  // size 36 with an outline of 2 the extra room is 9.2 units.
  const Box text = LayOut().layout.Bounds().Grow(outline.width + size * 0.2f);
  const Box withShadow = text.Around(text.min + shadow.distance).Around(text.max + shadow.distance);
  const Box own = GetPlace().LocalBox();
  return withShadow.Around(own.min).Around(own.max);
}

bool Text::IsHit(Vec2 localPoint) const {
  const Box own = GetPlace().LocalBox();
  // Without a rectangle of its own, the text is hit where its lines stand.
  return (own.IsEmpty() ? LayOut().layout.Bounds() : own).Contains(localPoint);
}

REGISTER_COMPONENT(Text);

}  // namespace engine
