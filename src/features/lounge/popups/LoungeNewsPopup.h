// The common life of the pop-ups that tell of something won in the lounge.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

class LoungeNewsPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) final;
  void ClosePopup() override;

 protected:
  virtual bool Fill(const AnyData& data) = 0;  // false: the data are not its own
  virtual std::string FailureText() const = 0;
  virtual bool IsRoundTwo() const { return false; }
  virtual void StopSound() {}

  Ref<Animator> popupAnimator;
  Ref<Button> CloseButton;
  std::vector<Ref<Object>> RoundTwoObjects;
  BOOST_DESCRIBE_CLASS(LoungeNewsPopup, (PopupBase), (), (popupAnimator, CloseButton, RoundTwoObjects), ())
};
