// A window on a content larger than itself, pages that snap, and layouts that arrange children.
#pragma once

#include "engine/Action.h"
#include "engine/Input.h"
#include "engine/Object.h"

namespace engine {

enum class ScrollEdge { Elastic, Clamped, Free };
BOOST_DESCRIBE_ENUM(ScrollEdge, Elastic, Clamped, Free)

class ScrollView : public Component, public TouchTarget {
 public:
  Ref<Object> content;
  Ref<Object> viewport;  // none: the view's own rectangle
  bool horizontal = true, vertical = true;
  bool inertia = true;
  ScrollEdge edge = ScrollEdge::Elastic;
  float wheelSpeed = 60;
  Event<Vec2> OnMoved;  // with the new position
  Event<> OnDragStarted, OnDragEnded;

  Vec2 Position() const;  // 0..1 on each axis; vertical 1 is the top. 0 when there is nothing to scroll
  void SetPosition(Vec2 position);
  Vec2 Velocity() const { return _velocity; }
  void SetVelocity(Vec2 unitsPerSecond) { _velocity = unitsPerSecond; }
  void Stop() { _velocity = {}; }
  Vec2 Room() const;  // by how much the content is larger than the window
  bool IsDragging() const { return _dragging; }

  bool WantsPresses() const override { return false; }
  bool WantsDrags() const override { return true; }
  void OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;
  virtual void OnWheel(Vec2 by);

 protected:
  void OnLateFrame() override;
  void OnDisabled() override;

 private:
  void MoveContent(Vec2 by);
  Vec2 _velocity;
  Vec2 _contentAtStart, _touchAtStart, _lastContent;
  bool _dragging = false;
  BOOST_DESCRIBE_CLASS(ScrollView, (Component), (content, viewport, horizontal, vertical, inertia, edge, wheelSpeed),
                       (), ())
};

// Scrolls by whole pages and reports the one it settles on.
class PagedView : public ScrollView {
 public:
  float settleSeconds = 0.3f;
  Event<int> OnPage;
  int Page() const { return _page; }
  int CountPages() const;
  void GoTo(int page, bool atOnce = false);
  void Next() { GoTo(_page + 1); }
  void Back() { GoTo(_page - 1); }
  void OnDragEnd(const Touch& touch) override;

 private:
  int _page = 0;
  BOOST_DESCRIBE_CLASS(PagedView, (ScrollView), (settleSeconds), (), ())
};

struct Margins {
  float left = 0, top = 0, right = 0, bottom = 0;
  BOOST_DESCRIBE_CLASS(Margins, (), (left, top, right, bottom), (), ())
};

enum class ChildAlign {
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
BOOST_DESCRIBE_ENUM(ChildAlign, TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight, BottomLeft,
                    BottomCenter, BottomRight)

// Arranges the shown children of its object. It runs once a frame when something changed, or at once by Arrange().
class Layout : public Component {
 public:
  Margins margins;
  ChildAlign align = ChildAlign::TopLeft;
  bool fitsItself = false;   // takes the size that its children need, along its axis
  void Arrange();            // now, with the layouts below it first
  static void ArrangeAll();  // the engine's layout round
  virtual Vec2 NeededSize() const = 0;

 protected:
  virtual void ArrangeChildren() = 0;
  void OnEnabled() override;

 private:
  unsigned long _seen = 0;
  BOOST_DESCRIBE_CLASS(Layout, (Component), (margins, align, fitsItself), (), ())
};

// What a child asks of the layout above it.
class LayoutItem : public Component {
 public:
  bool ignored = false;
  Vec2 wanted{-1, -1};  // a size instead of its own; below 0: its own
  float stretch = 0;    // its share of the room left
  BOOST_DESCRIBE_CLASS(LayoutItem, (Component), (ignored, wanted, stretch), (), ())
};

class RowLayout : public Layout {
 public:
  float spacing = 0;           // may be negative
  bool stretchAcross = false;  // children take the whole height
  Vec2 NeededSize() const override;
  BOOST_DESCRIBE_CLASS(RowLayout, (Layout), (spacing, stretchAcross), (), ())
 protected:
  void ArrangeChildren() override;
};

class ColumnLayout : public Layout {
 public:
  float spacing = 0;
  bool stretchAcross = false;
  Vec2 NeededSize() const override;
  BOOST_DESCRIBE_CLASS(ColumnLayout, (Layout), (spacing, stretchAcross), (), ())
 protected:
  void ArrangeChildren() override;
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
};

// Keeps its width and height in proportion.
enum class AspectMode { FitParent, CoverParent, WidthSetsHeight, HeightSetsWidth };
BOOST_DESCRIBE_ENUM(AspectMode, FitParent, CoverParent, WidthSetsHeight, HeightSetsWidth)
class AspectFitter : public Component {
 public:
  AspectMode mode = AspectMode::FitParent;
  float aspect = 1;
  void Fit();

 protected:
  void OnEnabled() override;
  void OnLateFrame() override;

 private:
  BOOST_DESCRIBE_CLASS(AspectFitter, (Component), (mode, aspect), (), ())
};

}  // namespace engine
