// Texts on canvases and in the world.
#pragma once

#include <memory>
#include <string>

#include "engine/Action.h"
#include "engine/Graphic.h"

namespace engine {

enum class TextAlign {
  TopLeft,
  TopCenter,
  TopRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  BottomLeft,
  BottomCenter,
  BottomRight
};
BOOST_DESCRIBE_ENUM(TextAlign, TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight, BottomLeft,
                    BottomCenter, BottomRight)

struct TextOutline {
  float width = 0;
  Color color = Color::Black();
  BOOST_DESCRIBE_CLASS(TextOutline, (), (width, color), (), ())
};

struct TextShadow {
  Vec2 distance;
  Color color = Color::Clear();
  BOOST_DESCRIBE_CLASS(TextShadow, (), (distance, color), (), ())
};

struct TextGradient {
  Color top, bottom;
  bool on = false;
  BOOST_DESCRIBE_CLASS(TextGradient, (), (top, bottom, on), (), ())
};

// Understands <color=name|#RGB[A]|#RRGGBB[AA]>, <#RRGGBB>, <size=N%>, <b>, <u>, <voffset=Nem>, <mspace=Nem>, <link=id>,
// <br> and their closing tags. Unclosed, crossing and broken ones never spoil the text.
class Text : public Graphic {
 public:
  std::string font;  // "Fonts/Exo2-Bold"; none, or one that does not load: the game's own
  float size = 36;
  bool autoSize = false;  // as large as fits between the two
  float minSize = 12, maxSize = 72;
  TextAlign align = TextAlign::MiddleCenter;
  bool wraps = true;
  bool rich = true;  // off for texts written by players
  float lineSpacing = 1;
  TextOutline outline;
  TextShadow shadow;
  TextGradient gradient;
  Layer layer;  // for texts of the world
  const Layer* OwnLayer() const override { return &layer; }

  const std::string& Value() const { return _text; }
  void Set(std::string text);
  void Set(const char* text) { Set(std::string(text)); }
  std::string Letters() const;  // what is read there: without tags
  int VisibleLetters() const { return _visibleLetters; }
  void ShowLetters(int count) { _visibleLetters = count; }  // the rest keeps its room; -1 shows all
  int CountLetters() const;                                 // without tags
  void SetLetterColor(int index, Color color);              // until the text changes

  Vec2 LaidOutSize() const;                   // what the text takes now, in local units
  std::string LinkAt(Vec2 localPoint) const;  // the id under the point, or nothing
  Event<const std::string&> OnLink;           // a link was tapped

  void Draw(Painter& painter) override;

 private:
  struct Layout;
  const Layout& LayOut(float pixelsPerUnit) const;
  std::string _text;
  int _visibleLetters = -1;
  mutable std::shared_ptr<Layout> _layout;
  BOOST_DESCRIBE_CLASS(Text, (Graphic),
                       (font, size, autoSize, minSize, maxSize, align, wraps, rich, lineSpacing, outline, shadow,
                        gradient, layer),
                       (), (_text, _visibleLetters))
};

}  // namespace engine
