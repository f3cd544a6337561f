// The teams' one dialog: a headline, a text, up to two buttons, and for a penalty its countdown.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/teams/TeamsLooks.h"
#include "ui/PopupBase.h"

namespace Vora::Features::Teams {

class TeamsAnnouncementPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  void SetButton(const Ref<Button>& button, const Ref<Text>& label, const std::string& text, Action<> deed);
  void ShowPenaltyTimer();

  Countdown _countdown;
  Ref<Animator> _popupAnimator;
  Ref<Text> _headlineText, _descriptionText, _timerText, _confirmButtonText, _cancelButtonText;
  Ref<Button> _confirmButton, _cancelButton;
  BOOST_DESCRIBE_CLASS(TeamsAnnouncementPopup, (PopupBase), (), (),
                       (_popupAnimator, _headlineText, _descriptionText, _timerText, _confirmButtonText,
                        _cancelButtonText, _confirmButton, _cancelButton))
};

}  // namespace Vora::Features::Teams
