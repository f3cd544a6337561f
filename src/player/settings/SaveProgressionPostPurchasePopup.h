// Asks a guest who has just paid to connect an account, so that what they bought can't get lost with the phone.
#pragma once

#include "core/BasicCommand.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

class CheckForSaveProgressionPostPurchasePopupCommand : public BasicCommand<> {
 public:
  CheckForSaveProgressionPostPurchasePopupCommand& WithPopupOpenState(SHOW_POPUP_STATE state);
  static void GoOnInLobby(const std::string& scene);

 protected:
  void InternalExecute() override;

 private:
  SHOW_POPUP_STATE _showPopupState = SHOW_POPUP_STATE::ADD_AND_SHOW;
};

class SaveProgressionPostPurchasePopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  void CloseAfter(const Ref<Button>& button, Action<> deed);

  Ref<Animator> _popupAnimator;
  Ref<Button> _appleLoginButton, _googleLoginButton, _socialLoginButton, _closeButton;
  BOOST_DESCRIBE_CLASS(SaveProgressionPostPurchasePopup, (PopupBase), (), (),
                       (_popupAnimator, _appleLoginButton, _googleLoginButton, _socialLoginButton, _closeButton))
};
