// How a new player wants to log in. It answers with the chosen LoginPref.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/widgets/Widgets.h"
#include "services/playerSettings.h"
#include "ui/PopupBase.h"

struct WelcomePopupBtn {
  LoginPref Type = LoginPref::GUEST;
  Ref<Object> Parent;  // hidden where there is no such login
  Ref<engine::Animator> Animator;
  Ref<Button> Btn;
  BOOST_DESCRIBE_CLASS(WelcomePopupBtn, (), (Type, Parent, Animator, Btn), (), ())
};

class WelcomePopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void openUrl(bool isPrivacy);

 private:
  void setBtnByType(const WelcomePopupBtn& button);
  void SignInClickEvent(const WelcomePopupBtn& button);
  void unloadAndDestroy(LoginPref type);
  void trySetAppleBtn(const WelcomePopupBtn& button);

  std::vector<WelcomePopupBtn> btns;
  Ref<Button> termsBtn, privacyBtn;
  BOOST_DESCRIBE_CLASS(WelcomePopup, (PopupBase), (), (), (btns, termsBtn, privacyBtn))
};
