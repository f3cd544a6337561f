// Asks for one to five stars. Five lead to the store's review, fewer to a word with support.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/widgets/TextField.h"
#include "ui/PopupBase.h"

class RateUsPopup : public PopupBase {
 public:
  static bool CheckForShowRateUs();  // whether it is time to ask

  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 protected:
  void OnCreated() override;

 private:
  static constexpr int _minToRate = 4;  // the index of the fifth star

  void OnStarPressed(int index);
  void OnGreenButtonPressed();
  void SendFeedback();
  void EndWithLogin();

  Ref<Animator> popupAnimator;
  Ref<Button> closeButton, greenButtonThankYou, greenButtonFeedBack;
  std::vector<Ref<Button>> starsButton;
  Ref<TextField> _feedbackInputField;
  int _rateChosen = -1;
  bool _isClosing = false, _isSent = false;
  BOOST_DESCRIBE_CLASS(RateUsPopup, (PopupBase), (), (),
                       (popupAnimator, closeButton, greenButtonThankYou, greenButtonFeedBack, starsButton,
                        _feedbackInputField))
};
