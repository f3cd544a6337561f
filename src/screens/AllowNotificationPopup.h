// Asks whether the game may send notifications.
#pragma once

#include "engine/motion/Animator.h"
#include "ui/PopupBase.h"
#include "ui/widgets/VoraButton.h"

class AllowNotificationPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OnAccept();
  void OnExit() override;  // no
  // The last step that both answers share. It gives no response itself, so go through OnAccept or
  // OnExit when the dialog needs one.
  void Close();

 private:
  Ref<Animator> _popupAnimator;
  Ref<VoraButton> approveBtn, closeBtn;
  BOOST_DESCRIBE_CLASS(AllowNotificationPopup, (PopupBase), (), (), (_popupAnimator, approveBtn, closeBtn))
};
