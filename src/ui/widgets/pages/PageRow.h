// What the page sliders have in common: a drag chooses the page that is nearest, a quick flick the next one, and the
// scroll view glides there.
#pragma once

#include "core/Names.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Widgets.h"

// Stands on the scroll view's object, so that it feels the same finger. The children of the view's content are the
// pages.
class PageRow : public Component, public TouchTarget {
 public:
  void Slide(int direction);  // only its sign counts
  void SlideNext() { Slide(1); }
  void SlidePrev() { Slide(-1); }
  int GetCurrentPage() const;  // the one nearest to where the view is; between two, the even one
  bool IsHeld() const;         // a finger rests on it: what it wants to tap must not glide away

  bool WantsPresses() const override { return false; }
  bool WantsDrags() const override { return true; }
  void OnDragPossible(const Touch& touch) override { _touch = touch; }
  void OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;

 protected:
  virtual const Ref<ScrollView>& View() const = 0;
  virtual bool IsUpright() const { return false; }
  virtual bool IsFlick(float pixels, float seconds) const = 0;
  virtual void OnStep() = 0;     // the page was changed by a step
  virtual void OnDragged() = 0;  // the page was changed by the finger
  virtual void ShowButtons() = 0;
  void OnEnabled() override;
  void OnDisabled() override { _drag = false; }  // hidden under the finger, it hears of no end

  int CountPages() const;
  float PositionOf(int page) const;  // 0 for the first page, 1 for the last
  float Position() const;
  void SetPosition(float position);
  void GlideToPage(float rate);  // by this share of the way left in a second

  int _page = 0;
  bool _drag = false, _lerp = false;
  float _dragTime = 0;

 private:
  int _dragPage = 0;  // where the drag began
  Touch _touch;       // the last one that came down on it
  BOOST_DESCRIBE_CLASS(PageRow, (Component), (SlideNext, SlidePrev, Slide), (), ())
};
