// Explains a feature on a few slides, with a light for each. It is queued like any pop-up, or part of another screen
// that shows and hides it.
#pragma once

#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"
#include "ui/widgets/pages/SwipeDetector.h"

class InformationPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OpenPopup();
  void CloseWithOutro();  // the queue's own requests to close leave it alone

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void BindStep(const Ref<Button>& button, int step);
  void OnSwipe(SwipeDetector::SWIPE_TYPES direction);
  void changeSlide(int step);  // 0: back to the first
  void EndTransition();

  Ref<Object> parentObj;
  Ref<::engine::Animator> Animator;
  Ref<Button> CloseButton, NextButton, PreviousButton;  // each may be absent
  std::vector<Ref<Image>> NavLights;                    // as many as there are slides
  SpritePtr NavON, NavOFF;
  Ref<SwipeDetector> swipeDetector;
  int currentPageIndex = 0, previousPageIndex = 0;
  bool inMovingTranstion = false;
  bool openedViaInitPopup = false;
  BOOST_DESCRIBE_CLASS(InformationPopup, (PopupBase), (OpenPopup, CloseWithOutro), (),
                       (parentObj, Animator, CloseButton, NextButton, PreviousButton, NavLights, NavON, NavOFF))
};
