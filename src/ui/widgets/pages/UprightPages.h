// An upright list that snaps page by page, with an arrow that leads down, the arrow keys and drags.
#pragma once

#include "core/Names.h"
#include "engine/motion/Routine.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/ScrollView.h"
#include "ui/widgets/VoraButton.h"

// Stands on the scroll view's object. Page 0 is the lowest one.
class ScrollTest : public Component, public TouchTarget {
 public:
  void UpdatePage(int page, bool force = false);
  int GetCurrentPage() const;
  void OnArrowClick();
  void ToggleArrowButton(bool isShown);
  void ToggleScrollable(bool isScrollable);

  bool WantsPresses() const override { return false; }
  bool WantsDrags() const override { return true; }
  void OnDragBegin(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;

 protected:
  void OnCreated() override { ScrollRect = Get<ScrollView>(); }
  void OnStart() override;
  void OnFrame() override;
  void OnDisabled() override { StopGlide(); }

 private:
  void StopGlide();
  int LastPage() const;
  void Step(int pages);
  Routine LerpFunction(int page);

  Ref<ScrollView> ScrollRect;
  Ref<VoraButton> ArrowButton;
  float duration = 0.2f;
  int currentPage = 0;
  bool isLerpping = false;
  Routine lerpCoroutine;
  BOOST_DESCRIBE_CLASS(ScrollTest, (Component), (OnArrowClick, ToggleArrowButton, ToggleScrollable), (),
                       (ArrowButton, duration))
};

// A scroll view whose upright bar keeps a handle of one size, however long the content is.
class ScrollRectFixedSize : public ScrollView {
 public:
  float fixedHandleSize = 0.2f;  // of the bar's length

 protected:
  void ShowBars() override;

 private:
  BOOST_DESCRIBE_CLASS(ScrollRectFixedSize, (ScrollView), (fixedHandleSize), (), ())
};
