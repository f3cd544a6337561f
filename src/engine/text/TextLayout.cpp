/*
 * Lays out a text in the constructor and then answers where its letters stand. Shape has Pango
 * turn the letters into glyphs, grouped in clusters and measured for a font size of 1. ChooseSize
 * breaks these same measures into rows for each size it tries, so nothing is shaped again; CutName
 * may shorten the result, and PlaceRows turns it into local units. _clusters and _measures run in
 * parallel, in the order of the letters. PlaceRows scales the stored places where they are, so it
 * may run only once and must come last.
 */
#include "engine/text/TextLayout.h"

#include <cctype>
#include <limits>

#include <pango/pangocairo.h>

#include "engine/basics/Letters.h"
#include "engine/text/Fonts.h"

namespace engine {
namespace {

// The same for all typefaces, with capitals in the middle: so a label sits right in its button whatever face it has.
constexpr float LineHeight = 1.2f;
// Forgives the rounding of summed floats. It is a share of the font size: 0.04 units at size 40.
constexpr float Slack = 1e-3f;
constexpr float Endless = std::numeric_limits<float>::max();

float InSizes(int pangoUnits) {
  // Pango counts in parts of PANGO_SCALE at the size the fonts are shaped in. Dividing by both
  // leaves shares of the size, which fit any size later.
  return static_cast<float>(pangoUnits) / (PANGO_SCALE * Fonts::ShapingSize);
}

// Sound UTF-8 is all that Pango takes. A tab is a space, a return does not show.
std::string Clean(const std::string& text) {
  std::string clean = text;
  auto length = static_cast<gssize>(text.size());
  // Zero bytes fail this check as well and get replaced, so the loops over c_str() further down
  // reach the real end of the text.
  if (!g_utf8_validate(text.data(), length, nullptr)) {
    char* valid = g_utf8_make_valid(text.data(), length);
    clean = valid;
    g_free(valid);
  }
  std::erase(clean, '\r');
  std::replace(clean.begin(), clean.end(), '\t', ' ');
  return clean;
}

constexpr gunichar Keycap = 0x20E3;

// Signs like hearts and medals, which many fonts have in black and white, too.
bool IsPictograph(gunichar letter) {
  // Joiner and selector belong to the sign beside them. Left out, they would split a composed
  // emoji into runs of different fonts.
  constexpr gunichar Joiner = 0x200D, ColorSelector = 0xFE0F;
  return (letter >= 0x2600 && letter <= 0x27BF) || letter >= 0x1F000 || letter == Joiner || letter == ColorSelector;
}

// The caller owns the list and releases it; the list owns the attributes put into it. Their
// indices are bytes of the whole text.
PangoAttrList* MakeAttributes(const RichText& rich) {
  PangoAttrList* list = pango_attr_list_new();
  pango_attr_list_insert(list, pango_attr_font_features_new("tnum=1"));  // counters don't jitter
  const char* text = rich.letters.c_str();
  for (const char* each = text; *each; each = g_utf8_next_char(each)) {
    // Lead bytes below 0xE2 begin letters under U+2000, none of which is a pictograph, so common
    // text isn't even decoded.
    if (static_cast<unsigned char>(*each) < 0xE2 || !IsPictograph(g_utf8_get_char(each))) continue;
    const char *begin = each, *end = g_utf8_next_char(each);
    // In a digit, U+FE0F, U+20E3 only the middle one counts as a pictograph. The range is widened
    // to all three, or the digit would come from another font than its frame.
    if (each > text && g_utf8_get_char(end) == Keycap) {  // of the digit before it
      begin = g_utf8_prev_char(each);
      end = g_utf8_next_char(end);
    }
    PangoAttribute* emoji = pango_attr_family_new("Noto Color Emoji");
    emoji->start_index = static_cast<guint>(begin - text);
    emoji->end_index = static_cast<guint>(end - text);
    pango_attr_list_change(list, emoji);  // joins those that touch
  }
  for (std::size_t i = 0; i < rich.spans.size(); ++i) {
    if (!rich.spans[i].style.isBold) continue;
    PangoAttribute* bold = pango_attr_weight_new(PANGO_WEIGHT_HEAVY);
    bold->start_index = static_cast<guint>(rich.spans[i].begin);
    // Without an end of its own an attribute reaches to the end of the text, as the last span
    // needs.
    if (i + 1 < rich.spans.size()) bold->end_index = static_cast<guint>(rich.spans[i + 1].begin);
    pango_attr_list_insert(list, bold);
  }
  return list;
}

// There are only a few fonts; they stay, so that a pointer names one for good.
PangoFont* Hold(PangoFont* font) {
  static std::set<PangoFont*> kept;
  if (kept.insert(font).second) g_object_ref(font);
  return font;
}

}  // namespace

// With y up, the top margin lowers max.y. Margins wider than the rectangle leave a negative width,
// which the later steps treat as no limit.
TextLayout::Input TextLayout::InputOf(const Text& text) {
  Box box = text.GetPlace().LocalBox();
  box.min += {text.margins.left, text.margins.bottom};
  box.max += {-text.margins.right, -text.margins.top};
  return {text.Value(), text.font,        text.rich,  text.wraps, text.autoSize, text.size, text.minSize,
          text.maxSize, text.lineSpacing, text.align, box};
}

TextLayout::TextLayout(Input input) : _input(std::move(input)) {
  std::string clean = Clean(_input.text);
  if (IsName()) std::ranges::replace(clean, '\n', ' ');
  _rich = _input.rich ? RichText::Parse(clean) : RichText::Plain(std::move(clean));
  Shape();
  ChooseSize();
  if (IsName()) CutName();
  PlaceRows();
}

// Appends one paragraph after the other. Each line break becomes a cluster without glyphs or
// width, so that it still counts as a letter. CutName calls this again and has to empty the lists
// first.
void TextLayout::Shape() {
  const std::string& text = _rich.letters;
  _capHeight = Fonts::Find(_input.font).capHeight;
  _clusters.reserve(text.size());
  _measures.reserve(text.size());
  _glyphs.reserve(text.size());
  for (std::size_t begin = 0, end; begin < text.size(); begin = end + 1) {
    end = std::min(text.find('\n', begin), text.size());
    const std::size_t first = _clusters.size();
    if (end > begin) ShapeParagraph(static_cast<int>(begin), static_cast<int>(end));
    if (end < text.size()) {
      // The break stands where the line leads to: in Hebrew that is the left.
      int level = first < _clusters.size() ? _clusters[first].level : 0;
      // The lowest level stands for the direction of the paragraph. An empty one counts as 0, left
      // to right.
      for (std::size_t i = first; i < _clusters.size(); ++i) level = std::min(level, _clusters[i].level);
      AddCluster(static_cast<int>(end), 1, static_cast<int>(_glyphs.size()), 0).endsLine = true;
      _clusters.back().level = level;
    }
  }
}

void TextLayout::ShapeParagraph(int begin, int end) {
  std::string shown = _rich.letters;
  // Only ASCII letters change, so each byte keeps its place and offsets into the shown text are
  // also valid in _rich.letters.
  if (Fonts::IsInCapitals(_input.font)) std::ranges::transform(shown, shown.begin(), g_ascii_toupper);
  const char* text = shown.c_str();
  const int length = end - begin, firstLetter = _letterCount;
  const std::size_t firstCluster = _clusters.size();

  PangoAttrList* attributes = MakeAttributes(_rich);
  PangoGlyphString* glyphs = pango_glyph_string_new();
  // Pango gets the whole text and a starting byte, so that item offsets and attribute indices
  // count from the same beginning.
  GList* items = pango_itemize(Fonts::Find(_input.font).context, text, begin, length, attributes, nullptr);
  for (GList* each = items; each; each = each->next) {
    auto* item = static_cast<PangoItem*>(each->data);
    pango_shape_full(text + item->offset, item->length, text + begin, length, &item->analysis, glyphs);
    ReadGlyphs(*item, *glyphs);
    pango_item_free(item);
  }
  g_list_free(items);
  pango_glyph_string_free(glyphs);
  pango_attr_list_unref(attributes);

  // ReadGlyphs has by now moved _letterCount past this paragraph. Pango wants one entry more than
  // there are letters, for the place behind the last.
  std::vector<PangoLogAttr> breaks(_letterCount - firstLetter + 1);
  pango_get_log_attrs(text + begin, length, -1, pango_language_get_default(), breaks.data(),
                      static_cast<int>(breaks.size()));
  for (std::size_t i = firstCluster; i < _clusters.size(); ++i) {
    // A cluster of several letters goes by its first one.
    const PangoLogAttr& here = breaks[_clusters[i].firstLetter - firstLetter];
    _measures[i].isSpace = here.is_white;
    _measures[i].mayBreakBefore = here.is_line_break;
  }
}

void TextLayout::ReadGlyphs(const PangoItem& item, const PangoGlyphString& glyphs) {
  const int level = item.analysis.level, step = level % 2 ? -1 : 1, count = glyphs.num_glyphs;
  if (level % 2) _hasRightToLeft = true;
  auto isInside = [&](int i) { return i >= 0 && i < count; };

  // Pango lists the glyphs of a right-to-left run from left to right as well. Walking it backwards
  // yields the clusters in the order of the letters.
  for (int i = step > 0 ? 0 : count - 1; isInside(i);) {
    const int begin = glyphs.log_clusters[i];
    int last = i;
    while (isInside(last + step) && glyphs.log_clusters[last + step] == begin) last += step;
    // The next cluster's first byte, or the end of the run. With log_clusters 0, 0, 2 and a length
    // of 3, the first cluster gets glyphs 0 and 1 for bytes 0 to 2, the second gets glyph 2 for
    // the last byte.
    const int end = isInside(last + step) ? glyphs.log_clusters[last + step] : item.length;

    const int firstGlyph = static_cast<int>(_glyphs.size());
    float pen = 0;
    // Within a cluster the pen goes from left to right in both directions of writing.
    for (int g = std::min(i, last); g <= std::max(i, last); ++g) {
      const PangoGlyphInfo& glyph = glyphs.glyphs[g];
      const bool isUnknown = glyph.glyph & PANGO_GLYPH_UNKNOWN_FLAG;
      // An unknown glyph carries its letter's code beside the flag. Spaces that no font has are
      // left out here, where other letters get the empty box.
      if (glyph.glyph != PANGO_GLYPH_EMPTY &&
          !(isUnknown && g_unichar_isspace(glyph.glyph ^ PANGO_GLYPH_UNKNOWN_FLAG))) {
        constexpr unsigned EmptyBox = 0;  // in each typeface, for letters that none has
        _glyphs.push_back({Hold(item.analysis.font),
                           isUnknown ? EmptyBox : glyph.glyph,
                           {pen + InSizes(glyph.geometry.x_offset), -InSizes(glyph.geometry.y_offset)},
                           1});
      }
      pen += InSizes(glyph.geometry.width);
    }
    const char* letters = _rich.letters.data() + item.offset;
    AddCluster(item.offset + begin, static_cast<int>(g_utf8_pointer_to_offset(letters + begin, letters + end)),
               firstGlyph, pen);
    _clusters.back().level = level;
    i = last + step;
  }
}

// Expects calls in the order of the letters, after the cluster's glyphs were added: all from
// firstGlyph to the end become its own. The style is that of its first byte, so a tag inside a
// ligature takes effect with the next cluster.
TextLayout::Measure& TextLayout::AddCluster(int begin, int letterCount, int firstGlyph, float advance) {
  int span = _clusters.empty() ? 0 : _clusters.back().span;
  // Goes on from the last cluster's span, which is enough because begin only grows; one step may
  // pass several spans.
  while (span + 1 < static_cast<int>(_rich.spans.size()) && static_cast<int>(_rich.spans[span + 1].begin) <= begin) {
    ++span;
  }
  const TextStyle& style = _rich.spans[span].style;
  advance *= style.size;
  float indent = 0;
  if (style.letterWidth > advance) {  // never less than it needs
    // Centres the glyphs in the fixed width: an advance of 0.3 in a width of 0.5 gets an indent of
    // 0.1.
    indent = (style.letterWidth - advance) / 2;
    advance = style.letterWidth;
  }
  for (std::size_t i = firstGlyph; i < _glyphs.size(); ++i) {
    _glyphs[i].place = _glyphs[i].place * style.size + Vec2{indent, 0};
    _glyphs[i].size = style.size;
  }
  _clusters.push_back({.firstGlyph = firstGlyph,
                       .glyphCount = static_cast<int>(_glyphs.size()) - firstGlyph,
                       .firstLetter = _letterCount,
                       .letterCount = letterCount,
                       .span = span,
                       .rise = style.rise});
  _letterCount += letterCount;
  return _measures.emplace_back(Measure{.advance = advance});
}

void TextLayout::ChooseSize() {
  _size = std::max(0.0f, _input.size);
  if (_input.autoSize && !(_input.box.Width() <= 0 && _input.box.Height() <= 0)) {
    constexpr float LeastOfName = 0.65f;  // beside shorter ones
    float low = std::max(0.0f, std::min(_input.minSize, _input.maxSize)), high = std::max(low, _input.maxSize);
    // With a maxSize of 40 the size goes no lower than 26 here, even if minSize is smaller.
    if (IsName()) low = std::max(low, high * LeastOfName);
    if (Fits(high)) {
      low = high;
    } else {
      // Twelve halvings narrow a range of 60 to about 0.015. low is either a size that was found
      // to fit or the lower limit, which is taken even if the text overflows.
      for (int i = 0; i < 12; ++i) (Fits((low + high) / 2) ? low : high) = (low + high) / 2;
    }
    _size = low;
    // May go below minSize: a number 5 sizes wide in a box of 100 allows at most 20.
    if (_input.box.Width() > 0 && !IsName()) _size = std::min(_size, _input.box.Width() / WidestNumber());
  }
  // The rows left by Fits belong to the last size tried, which need not be the chosen one, so they
  // are made anew for the steps that follow.
  Break(_input.wraps && _input.box.Width() > 0 && _size > 0 ? _input.box.Width() / _size : Endless);
}

// With what can't be parted from it. A number that is cut, or that runs over its frame, can't be trusted.
float TextLayout::WidestNumber() const {
  // The tiny start keeps ChooseSize from dividing by zero when there is no number.
  float widest = 1e-6f, width = 0, printed = 0;
  bool hasDigit = false;
  const char* letter = _rich.letters.c_str();
  for (std::size_t i = 0; i < _clusters.size(); ++i) {
    if (i > 0 && (_measures[i - 1].endsLine || (_input.wraps && _measures[i].mayBreakBefore)))
      width = printed = 0, hasDigit = false;
    width += _measures[i].advance;
    // Spaces count only once something printed follows them, so those at the end of a stretch add
    // nothing.
    if (!_measures[i].isSpace) printed = width;
    hasDigit |= std::isdigit(static_cast<unsigned char>(*letter)) != 0;
    if (hasDigit) widest = std::max(widest, printed);
    letter = g_utf8_offset_to_pointer(letter, _clusters[i].letterCount);
  }
  return widest;
}

// One that is too long for its line ends in dots.
void TextLayout::CutName() {
  constexpr float DotsWidth = 0.9f;
  const float width = _input.box.Width() / _size;
  // The negated test also stops at NaN, which an empty box at size 0 gives.
  if (!(width > 0) || _rows.size() != 1 || _rows.front().width <= width + Slack) return;
  int letters = 0;
  float taken = DotsWidth;
  // The dots' room is taken first. In a width of 5 with letters 1 wide, the sums run 1.9, 2.9,
  // 3.9, 4.9, 5.9, so four letters stay. Spaces don't move the cut, so none is left before the
  // dots.
  for (std::size_t i = 0; i < _clusters.size() && (taken += _measures[i].advance) <= width; ++i)
    if (!_measures[i].isSpace) letters = _clusters[i].firstLetter + _clusters[i].letterCount;
  const char* text = _rich.letters.c_str();
  // The shortened text is plain, so the looks that its tags gave are dropped.
  _rich = RichText::Plain(_rich.letters.substr(0, g_utf8_offset_to_pointer(text, letters) - text) + "…");
  _clusters.clear();
  _measures.clear();
  _glyphs.clear();
  _letterCount = 0;
  Shape();
  Break(Endless);
}

// Tries a size and leaves its rows behind in _rows. A size at which a word would have to be split
// doesn't fit, so ChooseSize prefers smaller letters to cut words.
bool TextLayout::Fits(float size) {
  if (size <= 0) return true;
  float width = _input.box.Width() > 0 ? _input.box.Width() / size : Endless;
  float height = _input.box.Height() > 0 ? _input.box.Height() / size : Endless;
  return Break(_input.wraps ? width : Endless) && HeightOfRows() <= height + Slack &&
         std::all_of(_rows.begin(), _rows.end(), [&](const Row& row) { return row.width <= width + Slack; });
}

// The limit is in shares of the font size, like the measures. Returns false when a word had to be
// split because no place to break lay in its row.
bool TextLayout::Break(float limit) {
  _rows.clear();
  bool keepsWords = true;
  int begin = 0, lastChance = 0;
  float width = 0;
  const int count = static_cast<int>(_clusters.size());
  for (int i = 0; i < count; ++i) {
    const Measure& measure = _measures[i];
    if (measure.mayBreakBefore) lastChance = i;
    // Spaces don't start a row; they may hang over the edge. The loop repeats because what moves
    // down may itself be too wide for one row.
    while (i > begin && !measure.isSpace && width + measure.advance > limit + Slack) {
      const int end = lastChance > begin ? lastChance : i;
      keepsWords &= lastChance > begin;
      AddRow(begin, end);
      begin = end;
      width = 0;
      // With a limit of 5 and letters 1 wide, "abc defg" overflows at "e". The row ends before
      // "d", whose width of 1 is counted again for the next row.
      for (int moved = begin; moved < i; ++moved) width += _measures[moved].advance;
    }
    width += measure.advance;
    if (measure.endsLine) {
      AddRow(begin, i + 1);
      begin = i + 1;
      width = 0;
    }
  }
  // A text that ends in a line break gets no row for the empty line behind it; CursorBox deals
  // with that case.
  if (begin < count) AddRow(begin, count);
  return keepsWords;
}

void TextLayout::AddRow(int begin, int end) {
  Row row{begin, end, begin, 0, -Endless, -Endless};
  float width = 0;
  for (int i = begin; i < end; ++i) {
    const Measure& measure = _measures[i];
    // A line break adds to the height only when it stands alone, which gives an empty line its
    // height.
    if (measure.endsLine && i > begin) break;
    width += measure.advance;
    if (!measure.isSpace) {
      // Taken at printed clusters only, so spaces at the end of a row affect neither its alignment
      // nor whether it fits.
      row.width = width;
      row.printEnd = i + 1;
    }
    const TextStyle& style = StyleOf(_clusters[i]);
    // For capitals 0.7 high, ascent is 0.95 and descent 0.25, so 0.25 is free above the capitals
    // and below the baseline. A rise moves both, and the row grows where a raised part needs it.
    row.ascent = std::max(row.ascent, style.size * (LineHeight + _capHeight) / 2 + style.rise);
    row.descent = std::max(row.descent, style.size * (LineHeight - _capHeight) / 2 - style.rise);
  }
  _rows.push_back(row);
}

float TextLayout::HeightOfRows() const {
  float height = 0;
  for (const Row& row : _rows) {
    // The spacing lies between rows, not below the last: two rows of 1.2 with a spacing of 1.5
    // take 1.8 + 1.2 = 3.
    height += (row.ascent + row.descent) * (&row == &_rows.back() ? 1 : _input.lineSpacing);
  }
  return height;
}

void TextLayout::PlaceRows() {
  for (const Row& row : _rows) _extent.x = std::max(_extent.x, row.width * _size);
  _extent.y = HeightOfRows() * _size;

  // The alignments are listed row by row, from the top left.
  const int place = static_cast<int>(_input.align), fromLeft = place % 3, fromTop = place / 3;
  // Shares of the free room: 0, 0.5 or 1. Place 4, the middle one, gives 0.5 both ways.
  const float across = static_cast<float>(fromLeft) / 2, down = static_cast<float>(fromTop) / 2;
  const Box& box = _input.box;
  // The free room may be negative; a centred text that is too high then sticks out equally above
  // and below.
  float top = box.max.y - (box.Height() - _extent.y) * down;
  const float left = box.min.x + (box.Width() - _extent.x) * across;
  _bounds = {{left, top - _extent.y}, {left + _extent.x, top}};
  for (const Row& row : _rows) {
    const float baseline = top - row.ascent * _size;
    const float capTop = baseline + _capHeight * _size;
    _lines.push_back({baseline, capTop});
    // Each row is aligned by its own width, while _bounds spans the widest.
    PlaceRow(static_cast<int>(_lines.size()) - 1, box.min.x + (box.Width() - row.width * _size) * across);
    top -= (row.ascent + row.descent) * _input.lineSpacing * _size;
  }
}

void TextLayout::PlaceRow(int line, float left) {
  const Row& row = _rows[line];
  const float baseline = _lines[line].baseline;
  float pen = left;
  auto place = [&](int index) {
    Cluster& cluster = _clusters[index];
    // Spaces behind the last printed cluster get no width, so they don't push a right-aligned row
    // inwards.
    const float end = index < row.printEnd ? pen + _measures[index].advance * _size : pen;
    cluster.line = line;
    cluster.rise *= _size;
    cluster.box = {{pen, baseline - row.descent * _size}, {end, baseline + row.ascent * _size}};
    for (int i = cluster.firstGlyph; i < cluster.firstGlyph + cluster.glyphCount; ++i) {
      // Goes from shares to local units: 0.05 at size 40 with the pen at 100 becomes 102.
      _glyphs[i].place = _glyphs[i].place * _size + Vec2{pen, baseline + cluster.rise};
      _glyphs[i].size *= _size;
    }
    pen = end;
  };
  // Without right-to-left letters the order of reading is the order on screen, and the sorting is
  // saved.
  if (_hasRightToLeft) {
    for (int index : VisualOrder(row)) place(index);
  } else {
    for (int index = row.begin; index < row.end; ++index) place(index);
  }
}

// Turns round each stretch that is written the other way, from the innermost outwards.
std::vector<int> TextLayout::VisualOrder(const Row& row) const {
  std::vector<int> order;
  int highest = 0;
  for (int i = row.begin; i < row.end; ++i) {
    order.push_back(i);
    highest = std::max(highest, _clusters[i].level);
  }
  // Levels 1, 2, 2, a Hebrew letter before the number 12, start as 0 1 2. Level 2 turns them into
  // 0 2 1 and level 1 into 1 2 0: the number stands on the left and still reads 12.
  for (int level = highest; level > 0; --level) {
    auto isInner = [&](int index) { return _clusters[index].level >= level; };
    for (auto begin = order.begin(); begin != order.end();) {
      begin = std::find_if(begin, order.end(), isInner);
      auto end = std::find_if_not(begin, order.end(), isInner);
      std::reverse(begin, end);
      begin = end;
    }
  }
  return order;
}

// Byte offsets between which no visible sign is split, counted in what WholeLetters returns.
std::vector<size_t> TextLayout::CursorPlaces(std::string_view letters) {
  const std::string text = WholeLetters(letters);
  const auto length = static_cast<int>(text.size());
  std::vector<PangoLogAttr> attributes(g_utf8_strlen(text.data(), length) + 1);
  pango_get_log_attrs(text.data(), length, -1, pango_language_get_default(), attributes.data(),
                      static_cast<int>(attributes.size()));
  std::vector<size_t> places;
  const char* letter = text.data();
  for (const PangoLogAttr& here : attributes) {
    // The end is listed even if Pango doesn't mark it, so an empty text has the one place 0.
    if (here.is_cursor_position || letter == text.data() + length) places.push_back(letter - text.data());
    letter = g_utf8_next_char(letter);
  }
  return places;
}

Box TextLayout::LetterBox(int index) const {
  for (const Cluster& cluster : _clusters) {
    int inside = std::max(index, 0) - cluster.firstLetter;
    if (inside >= cluster.letterCount) continue;
    // Letters of a cluster share its width equally. In a box from 100 to 120 with two letters, the
    // second lies at 110 to 120, or at 100 to 110 when written from right to left.
    if (cluster.level % 2) inside = cluster.letterCount - 1 - inside;
    const float width = cluster.box.Width() / static_cast<float>(cluster.letterCount);
    const float left = cluster.box.min.x + width * static_cast<float>(inside);
    return {{left, cluster.box.min.y}, {left + width, cluster.box.max.y}};
  }
  // Reached only for an index behind all clusters, where CursorBox doesn't call back here.
  return CursorBox(index);
}

// A box without width on the side where the letter begins: left, or right in right-to-left
// writing.
Box TextLayout::CursorBox(int index) const {
  auto side = [](const Box& box, bool isRight) {
    const float x = isRight ? box.max.x : box.min.x;
    return Box{{x, box.min.y}, {x, box.max.y}};
  };
  for (const Cluster& cluster : _clusters)
    if (index < cluster.firstLetter + cluster.letterCount) return side(LetterBox(index), cluster.level % 2);
  if (_clusters.empty() || _measures.back().endsLine) {
    // Here no row exists for the next letter, so a copy with a space added is laid out to see
    // where it would stand.
    Input longer = _input;
    longer.text += ' ';
    return side(TextLayout(std::move(longer))._clusters.back().box, false);
  }
  // The last line ends where its own direction leads, also behind words of another one.
  Box line = _clusters.back().box;
  int level = _clusters.back().level;
  for (int i = _rows.back().begin; i < _rows.back().end; ++i) {
    line = line.Around(_clusters[i].box.min).Around(_clusters[i].box.max);
    // As in Shape, the lowest level gives the line's own direction; an even one ends on the right.
    level = std::min(level, _clusters[i].level);
  }
  return side(line, level % 2 == 0);
}

// The boxes span the full height of their row, so a point between a letter's ink and the line's
// edge finds it, too.
const TextLayout::Cluster* TextLayout::ClusterAt(Vec2 point) const {
  auto found = std::find_if(_clusters.begin(), _clusters.end(),
                            [&](const Cluster& cluster) { return cluster.box.Contains(point); });
  return found == _clusters.end() ? nullptr : &*found;
}

}  // namespace engine
