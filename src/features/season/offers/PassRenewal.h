// Who has finished the ladder may begin it again.
#pragma once

#include "engine/motion/Animator.h"
#include "features/season/MissionsRoyaleListener.h"
#include "ui/PopupBase.h"

class MissionRoyale_RenewPassController : public Component {
 public:
  bool RenewAvailable();
  void RenewVoraPass(Action<const SeasonState&> onRenewed);

 private:
  bool _featureEnabled = false;  // the server's switch, once it was seen on
  bool _isRenewing = false;      // an older state may come meanwhile

  BOOST_DESCRIBE_CLASS(MissionRoyale_RenewPassController, (Component), (), (), ())
};

// Answers true for "renew".
class RenewMissionsPassPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void SendResponseAndClose(bool renews);
  void ClosePopup() override { DestroyAfterOutro(animator, OUTRO_ANIMATION); }

 private:
  static constexpr const char* OUTRO_ANIMATION = "Popup_ScaleUpWithRotation_Outro";

  Ref<Animator> animator;
  Ref<Button> renewButton, closeButton;

  BOOST_DESCRIBE_CLASS(RenewMissionsPassPopup, (PopupBase), (), (), (animator, renewButton, closeButton))
};
