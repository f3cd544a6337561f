// Celebrates a completed welcome mission, and has its reward collected.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "sound/SoundControl.h"
#include "ui/PopupBase.h"

namespace Vora::WelcomeMissons {

class WelcomeMissionsCompletedPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;  // and collects

 private:
  // Reached by a failed request, and at once when the manager gets an empty ID.
  void OnCollectFailed();
  void Leave() { DestroyAfterOutro(_popupAnimator, "Popup_ScaleUpWithRotation_Outro"); }

  Ref<Animator> _popupAnimator;
  Ref<Image> _avatarImage, _missionIcon;
  Ref<Text> _missionText, _rewardAmountText;
  Ref<Button> _collectButton;
  // May be left unset; initPopup then plays nothing.
  SoundControlPtr _missionCompletedSoundControl;
  // Filled by initPopup; ClosePopup gives up when it is empty.
  std::string _missionId;
  bool _hasFailed = false;

  // Lists the fields that can be reached by name; _missionId and _hasFailed belong to one showing
  // and are left out.
  BOOST_DESCRIBE_CLASS(WelcomeMissionsCompletedPopup, (PopupBase), (), (),
                       (_popupAnimator, _avatarImage, _missionIcon, _missionText, _rewardAmountText, _collectButton,
                        _missionCompletedSoundControl))
};

}  // namespace Vora::WelcomeMissons
