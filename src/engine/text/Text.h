// Texts on canvases and in the world.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/basics/Action.h"
#include "engine/drawing/Graphic.h"
#include "engine/widgets/Input.h"

namespace engine {

// A round line around the letters, so many units wide.
struct TextOutline {
  float width = 0;
  Color color = Color::Black();
  bool operator==(const TextOutline&) const = default;
  BOOST_DESCRIBE_CLASS(TextOutline, (), (width, color), (), ())
};

struct TextShadow {
  Vec2 distance;
  Color color = Color::Clear();
  bool operator==(const TextShadow&) const = default;
  BOOST_DESCRIBE_CLASS(TextShadow, (), (distance, color), (), ())
};

// Tints each line from the top of its capitals to its foot.
struct TextGradient {
  Color top, bottom;
  bool on = false;
  static std::optional<TextGradient> Find(std::string_view preset);  // "TextGradientsStyles/GOLD"
  bool operator==(const TextGradient&) const = default;
  BOOST_DESCRIBE_CLASS(TextGradient, (), (top, bottom, on), (), ())
};

// Room that is left free inside the rectangle.
struct TextMargins {
  float left = 0, top = 0, right = 0, bottom = 0;
  BOOST_DESCRIBE_CLASS(TextMargins, (), (left, top, right, bottom), (), ())
};

// Understands <color=name|#RGB[A]|#RRGGBB[AA]>, <#RRGGBB>, <size=N%>, <b>, <u>, <voffset=Nem>, <mspace=Nem>, <link=id>,
// <br> and their closing tags. Unclosed, crossing and broken ones never spoil the text.
//
// Every field may be changed at any time. What the text takes is known at once, without drawing.
class Text : public Graphic, public TouchTarget {
 public:
  std::string font;  // "Fonts/Exo2-Bold", a name from content/fonts.xml; none, or one that is not there: the game's own
  float size = 36;
  bool autoSize = false;  // as large as fits between the two
  float minSize = 12, maxSize = 72;
  Align align = Align::MiddleCenter;
  bool wraps = true;
  bool rich = true;  // off for texts written by players
  float lineSpacing = 1;
  TextMargins margins;
  TextOutline outline;
  TextShadow shadow;
  TextGradient gradient;
  Layer layer;  // for texts of the world
  const Layer* OwnLayer() const override { return &layer; }

  static bool HasFont(std::string_view name);

  const std::string& Value() const { return _text; }
  void Set(std::string text);
  void Set(const char* text) { Set(std::string(text)); }
  std::string Letters() const;  // what is read there: without tags

  // Letters are counted without tags, spaces and line breaks included.
  int CountLetters() const;
  void ShowLetters(int count) { _visibleLetters = count; }  // the rest keeps its room; -1 shows all
  Color LetterColor(int index) const;
  void SetLetterColor(int index, Color color);  // until the text changes

  float LaidOutFontSize() const;  // the one that autoSize chose
  Vec2 LaidOutSize() const;       // what the text takes now, in local units

  struct Link {
    std::string id;
    int firstLetter, letterCount;
  };
  std::vector<Link> Links() const;
  // Where a letter stands, from the top of its line to the bottom. Past the last: where the next one would, no width.
  Box LetterBox(int index) const;
  int LinkIndexAt(Vec2 localPoint) const;     // -1: none
  std::string LinkAt(Vec2 localPoint) const;  // the id under the point, or nothing
  Event<const std::string&> OnLink;           // a link was tapped; while nobody listens, touches pass to what is below

  void Draw(Painter& painter) override;
  Box DrawnBox() const override;
  bool IsHit(Vec2 localPoint) const override;
  bool WantsPresses() const override { return OnLink.HasListeners(); }
  void OnTap(const Touch& touch) override;

 private:
  struct Drawing;
  Drawing& LayOut() const;

  std::string _text;
  int _visibleLetters = -1;
  std::map<int, Color> _letterColors;
  mutable std::shared_ptr<Drawing> _drawing;
  BOOST_DESCRIBE_CLASS(Text, (Graphic),
                       (font, size, autoSize, minSize, maxSize, align, wraps, rich, lineSpacing, margins, outline,
                        shadow, gradient, layer),
                       (), (_text, _visibleLetters))
};

}  // namespace engine
