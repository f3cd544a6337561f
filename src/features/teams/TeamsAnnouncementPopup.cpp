/*
 * Fills a dialog from its payload and takes it off the screen again. Pressing a button, leaving
 * without a press and the end of the penalty countdown are separate ways out, and they differ in
 * which callback runs and whether the END animation plays. Both buttons are switched off once one
 * is pressed or the popup closes, so one showing yields one choice.
 */
#include "features/teams/TeamsAnnouncementPopup.h"

#include "core/TimeText.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "features/teams/OpenTeamsPopups.h"
#include "features/teams/TeamsModel.h"
#include "ui/AutoSpin.h"

namespace Vora::Features::Teams {

REGISTER_COMPONENT(TeamsAnnouncementPopup);

void TeamsAnnouncementPopup::initPopup(const AnyData& data) {
  auto payload = data.As<TeamAnnouncementPopupPayload>();
  if (!payload) return DestroyPopup();
  _headlineText->Set(payload->HeadlineText);
  _descriptionText->Set(payload->DescriptionText);
  SetButton(_confirmButton, _confirmButtonText, payload->GreenButtonText, payload->OnGreenButtonClickedCallback);
  SetButton(_cancelButton, _cancelButtonText, payload->RedButtonText, payload->OnRedButtonClickedCallback);
  // Hidden first, so the label stays away when no timer is asked for or no penalty is known.
  _timerText->GetObject().SetActive(false);
  if (payload->ShowPenaltyTimer) ShowPenaltyTimer();
  _popupAnimator->SetTrigger(START);
  LeaveByItself(*this, {this, [=, this] {
                          // Without red text there is just the green button, so leaving counts as
                          // pressing it. With two buttons, leaving runs neither callback.
                          if (payload->RedButtonText.empty()) payload->OnGreenButtonClickedCallback();
                          ClosePopup();
                        }});
}

void TeamsAnnouncementPopup::ClosePopup() {
  constexpr double AsAfterAPress = 0.3;
  SetButtonsInteractable({_confirmButton, _cancelButton}, false);
  _popupAnimator->SetTrigger(END);
  After(AsAfterAPress, this, {this, &PopupBase::DestroyPopup});
}

void TeamsAnnouncementPopup::SetButton(const Ref<Button>& button, const Ref<Text>& label, const std::string& text,
                                       Action<> deed) {
  button->GetObject().SetActive(!text.empty());
  label->Set(text);
  // The callback runs at the press itself, while the popup is destroyed once the press animation
  // is over.
  button->OnPress.Add(this, [=, this] {
    _confirmButton->SetInteractable(false);
    _cancelButton->SetInteractable(false);
    _popupAnimator->SetTrigger(END);
    AfterPress(button, this, {this, &PopupBase::DestroyPopup});
    deed();
  });
}

void TeamsAnnouncementPopup::ShowPenaltyTimer() {
  auto penalty = Model().GetPenaltyTimeDuration();
  if (!penalty)
    return log::Error("TeamsAnnouncementPopup: Trying to show PenaltyTimer but no penalty exists for user!");
  Action<TimeSpan> show(this, [this](TimeSpan left) { _timerText->Set(TimeUtils::ToClockString(left)); });
  _timerText->GetObject().SetActive(true);
  // When the time is up the popup is destroyed at once, with neither the END animation nor a
  // callback.
  _countdown.Run({.timerName = "Teams Penalty timer",
                  .timerType = TimerUtils::EVENT,
                  .timeLeftInterval = std::chrono::duration_cast<std::chrono::milliseconds>(*penalty).count(),
                  .text = _timerText,
                  .onTimerEnded = {this, &PopupBase::DestroyPopup},
                  .onTimerTick = show,
                  .pauseOnDisable = true});
}

}  // namespace Vora::Features::Teams
