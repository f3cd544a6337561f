// A window on a content larger than itself, and one whose pages snap.
#pragma once

#include "engine/basics/Action.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Object.h"
#include "engine/widgets/Input.h"

namespace engine {

BOOST_DEFINE_ENUM_CLASS(ScrollEdge, Elastic, Clamped, Free)

class ScrollBar;

class ScrollView : public Component, public TouchTarget {
 public:
  Ref<Object> content;   // none: the first child
  Ref<Object> viewport;  // none: the view's own rectangle
  Ref<ScrollBar> horizontalBar, verticalBar;
  bool horizontal = true, vertical = true;
  bool inertia = true;
  ScrollEdge edge = ScrollEdge::Elastic;
  float wheelSpeed = 60;  // units; 0 leaves the wheel to a view around this one
  // At the end of a frame in which the content moved, whoever moved it, or its size changed: with the new position.
  Event<Vec2> OnMoved;
  Event<> OnDragStarted, OnDragEnded;
  Event<int> OnPageTurn;  // by the wheel: 1 to the right or up, -1 back. Who shows pages listens, and moves them

  Vec2 Position() const;  // 0..1 on each axis; vertical 1 is the top. 0 when there is nothing to scroll
  // A finger that holds the content has the say: meanwhile these do nothing.
  void SetPosition(Vec2 position);
  void SetHorizontal(float position);
  void SetVertical(float position);
  Vec2 Velocity() const { return _velocity; }
  void SetVelocity(Vec2 unitsPerSecond) { _velocity = unitsPerSecond; }
  void Stop() { _velocity = {}; }
  Vec2 Room() const;  // by how much the content is larger than the window
  bool IsDragging() const { return _isDragging; }
  bool IsRolling() const;             // too fast for a finger to aim at something in it
  void Animate(const Tween& motion);  // of its content, until a finger takes hold

  bool WantsPresses() const override { return false; }
  bool WantsDrags() const override { return true; }
  bool WantsWheel() const override { return wheelSpeed > 0; }
  void OnDragPossible(const Touch& touch) override;
  void OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;
  void OnWheel(Vec2 by) override;

 protected:
  virtual void ShowBars();  // whenever the content moved or changed its size
  void OnEnabled() override;
  void OnLateFrame() override;
  void OnDisabled() override;

 private:
  const Place& Window() const;
  Box ContentBox() const;  // in the window's units
  void MoveContent(Vec2 by);
  void MoveScrolledAxes(Vec2 by);
  void TurnPage(float notches);
  void Glide(float seconds);
  float GlideAlong(float& velocity, float wayBack, float seconds) const;

  Vec2 _velocity;
  bool _isDragging = false;
  int _finger = 0;
  Vec2 _grip;  // from the finger to the content's pivot, were there no edges
  Vec2 _lastPivot;
  Tween _motion;
  float _notches = 0;  // of the wheel, towards the next page
  double _pageTurnedAt = -INFINITY;
  Box _toldContent, _toldWindow;
  unsigned _contentVersion = 0, _windowVersion = 0;
  bool _isNew = true;  // shown since the last frame
  BOOST_DESCRIBE_CLASS(ScrollView, (Component),
                       (content, viewport, horizontalBar, verticalBar, horizontal, vertical, inertia, edge, wheelSpeed),
                       (), ())
};

// Shows where a scroll view is, and scrolls it when it is dragged. It is upright when it is taller than wide.
class ScrollBar : public Component, public TouchTarget {
 public:
  Ref<Object> handle;
  float Value() const { return _value; }  // 0..1, as the view's position on this axis
  void SetValue(float value);             // moves the view, too
  void SetHandleSize(float share);        // of the bar's length
  bool WantsDrags() const override { return true; }
  void OnTouchDown(const Touch& touch) override { OnDrag(touch); }
  void OnDrag(const Touch& touch) override;

 private:
  friend class ScrollView;
  bool IsUpright() const;
  void Show();
  Ref<ScrollView> _view;
  float _value = 0, _handleSize = 1;
  BOOST_DESCRIBE_CLASS(ScrollBar, (Component), (handle), (), (_value, _handleSize))
};

// Scrolls by whole pages, the shown children of its content, and reports the one it settles on.
class PagedView : public ScrollView {
 public:
  float settleSeconds = 0.3f;
  Event<int> OnPage;
  int Page() const { return _page; }
  int CountPages() const;
  void GoTo(int page, bool atOnce = false);
  void Next() { GoTo(_page + 1); }
  void Back() { GoTo(_page - 1); }
  void OnDragBegin(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;

 protected:
  void OnCreated() override;
  void OnLateFrame() override;

 private:
  float PageAt() const;  // by the position, with its fraction
  void ShowAt(float page);
  bool _isGliding = false;
  int _page = 0, _told = 0;
  float _from = 0, _glided = 0;
  BOOST_DESCRIBE_CLASS(PagedView, (ScrollView), (settleSeconds), (), ())
};

}  // namespace engine
