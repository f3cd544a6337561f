// Where players write down what went wrong. The report goes to the game server, with what is known of the device.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/TextField.h"
#include "screens/SlideAwayPopup.h"

class BugReport : public SlideAwayPopup {
 public:
  void SendReoprt();
  void OnClick_CancelReport() { SlideAway(); }
  void SetEmailing(bool isOn);  // the game stands still meanwhile

 protected:
  void OnEnabled() override;

 private:
  void SendEmail();

  std::string email, body;
  Ref<Image> backroundImage;
  Ref<Text> userReportEmail;  // how to reach the player
  Ref<TextField> userReportTxt;
  Ref<Text> userReportTxtPlaceHolder;
  Ref<Button> sendBtn, cancelBtn;
  Ref<Object> ContentWrapper, SuccessWrapper;
  BOOST_DESCRIBE_CLASS(BugReport, (SlideAwayPopup), (SendReoprt, OnClick_CancelReport, SetEmailing), (),
                       (backroundImage, userReportEmail, userReportTxt, userReportTxtPlaceHolder, sendBtn, cancelBtn,
                        ContentWrapper, SuccessWrapper))
};
