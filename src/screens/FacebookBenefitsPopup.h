// Invites guests to link a social-network account.
#pragma once

#include "engine/motion/Animator.h"
#include "ui/PopupBase.h"
#include "ui/widgets/VoraButton.h"

class FacebookBenefitsPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void CloseWithOutro();  // the queue's own requests to close leave it alone

 private:
  void InitButtons();
  void OnFacebookConnectButtonClicked();
  void OnCloseButtonClicked();

  Ref<Animator> _popupAnimator;
  Ref<VoraButton> _closeButton, _facebookConnectButton;
  BOOST_DESCRIBE_CLASS(FacebookBenefitsPopup, (PopupBase), (), (),
                       (_popupAnimator, _closeButton, _facebookConnectButton))
};
