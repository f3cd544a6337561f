// Layouts: they arrange the shown children of their object.
#pragma once

#include <cstdint>

#include "engine/scene/Object.h"

namespace engine {

struct Margins {
  float left = 0, top = 0, right = 0, bottom = 0;
  BOOST_DESCRIBE_CLASS(Margins, (), (left, top, right, bottom), (), ())
};

// Arranges the shown children of its object, in their order, once a frame when something changed. A row or column whose
// children need more room than it was given becomes smaller, as a whole: nothing runs out of its place.
class Layout : public Component {
 public:
  Margins margins;
  Align align = Align::TopLeft;
  bool fitsItself = false;   // takes the size that its children need, along its axis
  bool shrinks = true;       // false: lets them run out of it
  void Arrange();            // now, with the layouts below it: sizes are right straight after it
  static void ArrangeAll();  // the engine's layout round
  virtual Vec2 NeededSize() const = 0;
  Vec2 AddedRoom() const;  // what it has taken beyond the size that it was given, while it is smaller
  void GrowBack();         // until the next arrangement

 protected:
  virtual void ArrangeChildren() = 0;
  virtual std::uint64_t Settings() const = 0;  // a number that changes with the fields of the derived class
  void ShrinkAlong(float Vec2::*axis);         // when there is too little room
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  friend class LayoutItem;
  friend struct LayoutRound;
  // What shrinking has changed, and what it has left: who sets a size or scale anew has undone it.
  struct Shrunk {
    Vec2 addedRoom, givenScale;
    Vec2 size, scale;
  };
  std::uint64_t Look() const;  // a number that changes with everything that the arrangement depends on
  std::uint64_t _seen = 0;
  Shrunk _shrunk;
  BOOST_DESCRIBE_CLASS(Layout, (Component), (margins, align, fitsItself, shrinks), (), ())
};

// What a child asks of the layout above it.
class LayoutItem : public Component {
 public:
  bool ignored = false;
  Vec2 wanted{-1, -1};  // a size instead of its own; below 0: its own
  float stretch = 0;    // its share of the room left

  // For its layout, which counts from its own size again when the room changes.
  float OwnSizeOf(float now) const { return std::abs(now - _stretchedTo) < 0.01f ? _stretchedFrom : now; }
  void NoteStretch(float from, float to) { _stretchedFrom = from, _stretchedTo = to; }

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  friend struct LayoutRound;
  void TellLayout() const;
  std::uint64_t _seen = 0;
  float _stretchedFrom = 0, _stretchedTo = -1;
  BOOST_DESCRIBE_CLASS(LayoutItem, (Component), (ignored, wanted, stretch), (), (_stretchedFrom, _stretchedTo))
};

class RowLayout : public Layout {
 public:
  float spacing = 0;           // may be negative
  bool stretchAcross = false;  // children take the whole height
  Vec2 NeededSize() const override;
  BOOST_DESCRIBE_CLASS(RowLayout, (Layout), (spacing, stretchAcross), (), ())
 protected:
  void ArrangeChildren() override;
  std::uint64_t Settings() const override;
};

class ColumnLayout : public Layout {
 public:
  float spacing = 0;
  bool stretchAcross = false;  // children take the whole width
  Vec2 NeededSize() const override;
  BOOST_DESCRIBE_CLASS(ColumnLayout, (Layout), (spacing, stretchAcross), (), ())
 protected:
  void ArrangeChildren() override;
  std::uint64_t Settings() const override;
};

class GridLayout : public Layout {
 public:
  Vec2 cell{100, 100}, spacing;
  int columns = 0;  // 0: as many as fit
  int rows = 0;     // above 0: fills columns of so many rows from the left
  Vec2 NeededSize() const override;
  BOOST_DESCRIBE_CLASS(GridLayout, (Layout), (cell, spacing, columns, rows), (), ())
 protected:
  void ArrangeChildren() override;
  std::uint64_t Settings() const override;

 private:
  struct Shape {
    int columns, rows;
    Vec2 size;
  };
  Shape ShapeFor(int count) const;
};

// Keeps its width and height in proportion. Those that follow their parent lie in its middle.
BOOST_DEFINE_ENUM_CLASS(AspectMode, FitParent, CoverParent, WidthSetsHeight, HeightSetsWidth)
class AspectFitter : public Component {
 public:
  AspectMode mode = AspectMode::FitParent;
  float aspect = 1;  // width by height
  void Fit();

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  BOOST_DESCRIBE_CLASS(AspectFitter, (Component), (mode, aspect), (), ())
};

}  // namespace engine
