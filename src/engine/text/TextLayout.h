// Puts the letters of a text in their places. They are shaped once; the size that fits is found without shaping again.
#pragma once

#include <string>
#include <vector>

#include "engine/text/RichText.h"
#include "engine/text/Text.h"

typedef struct _PangoFont PangoFont;
typedef struct _PangoItem PangoItem;
typedef struct _PangoGlyphString PangoGlyphString;

namespace engine {

class TextLayout {
 public:
  // Everything that the places depend on.
  struct Input {
    std::string text, font;
    bool rich = true, wraps = true, autoSize = false;
    float size = 36, minSize = 12, maxSize = 72, lineSpacing = 1;
    Align align = Align::MiddleCenter;
    Box box;  // no width: nothing wraps
    bool operator==(const Input&) const = default;
  };
  struct Glyph {
    PangoFont* font;
    unsigned id;
    Vec2 place;  // of its origin on the line
    float size;
  };
  // A letter, or a few that are drawn together; in reading order.
  struct Cluster {
    int firstGlyph = 0, glyphCount = 0;
    int firstLetter = 0, letterCount = 0;
    int span = 0;
    int line = 0;
    int level = 0;  // odd: written from right to left
    float rise = 0;
    Box box;  // from the top of its line to the bottom
  };
  struct Line {
    float baseline, capTop;
  };

  static Input InputOf(const Text& text);
  explicit TextLayout(Input input);

  const Input& GetInput() const { return _input; }
  float Size() const { return _size; }     // of the letters, as it was chosen
  Vec2 Extent() const { return _extent; }  // of all lines
  Box Bounds() const { return _bounds; }   // around all lines
  int CountLetters() const { return _letterCount; }
  const std::string& Letters() const { return _rich.letters; }
  const std::vector<std::string>& Links() const { return _rich.links; }
  const std::vector<Line>& Lines() const { return _lines; }
  const std::vector<Cluster>& Clusters() const { return _clusters; }
  const std::vector<Glyph>& Glyphs() const { return _glyphs; }
  const TextStyle& StyleOf(const Cluster& cluster) const { return _rich.spans[cluster.span].style; }
  const Cluster* ClusterAt(Vec2 point) const;
  Box LetterBox(int index) const;  // past the last: where the next one would stand, without a width

  // Where a cursor may stand, in bytes, from 0 to the end: not within a flag, nor between a letter and its accent.
  static std::vector<size_t> CursorPlaces(std::string_view letters);
  Box CursorBox(int index) const;  // before that letter, or behind the last one; without a width

 private:
  // Until the size is known, lengths are shares of it.
  struct Measure {
    float advance = 0;
    bool isSpace = false, endsLine = false, mayBreakBefore = false;
  };
  struct Row {
    int begin, end;  // clusters
    int printEnd;    // without the spaces at its end, which take no room
    float width, ascent, descent;
  };

  void Shape();
  void ShapeParagraph(int begin, int end);
  void ReadGlyphs(const PangoItem& item, const PangoGlyphString& glyphs);
  Measure& AddCluster(int begin, int letterCount, int firstGlyph, float advance);

  void ChooseSize();
  float WidestNumber() const;
  bool IsName() const { return !_input.rich && !_input.wraps && _input.autoSize; }
  void CutName();
  bool Fits(float size);
  bool Break(float limit);  // into rows; false when a word had to be cut
  void AddRow(int begin, int end);
  float HeightOfRows() const;

  void PlaceRows();
  void PlaceRow(int line, float left);
  std::vector<int> VisualOrder(const Row& row) const;

  Input _input;
  RichText _rich;
  float _capHeight = 0;
  std::vector<Cluster> _clusters;
  std::vector<Measure> _measures;  // one for each cluster
  std::vector<Glyph> _glyphs;
  std::vector<Row> _rows;
  std::vector<Line> _lines;  // one for each row
  int _letterCount = 0;
  bool _hasRightToLeft = false;
  float _size = 0;
  Vec2 _extent;
  Box _bounds;
};

}  // namespace engine
