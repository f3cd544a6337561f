// Asks what the player would like to be better, and sends the answer to support. Its data is the rating that was given.
#pragma once

#include "engine/widgets/TextField.h"
#include "ui/PopupBase.h"

class FeedbackController : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  void ShowInputField();
  void SendFeedback();

  Ref<TextField> inputField;
  Ref<Object> popupParent, descObj, thanksForFeedback;
  Ref<Button> sendFeedback;
  Ref<FadeGroup> feedBackBtnParent;
  int rateChossen = 0;
  BOOST_DESCRIBE_CLASS(FeedbackController, (PopupBase), (), (),
                       (inputField, popupParent, descObj, thanksForFeedback, sendFeedback, feedBackBtnParent))
};
