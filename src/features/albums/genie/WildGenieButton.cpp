/*
 * Shows how many genies there are and counts down to the end date of the given one.
 * SetWildGenieButton may be called again with newer data: it makes the button pressable again and
 * moves a running timer instead of adding a second. A press is passed on after its animation.
 */
#include "features/albums/genie/WildGenieButton.h"

#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(WildGenieButton);

void WildGenieButton::SetWildGenieButton(const objectLogic::GenieStampData& activeWildGenie, int genieStampsCount) {
  AmountText->Set(Format("x{0}", genieStampsCount));
  Button->SetInteractable(true);
  Button->OnPress.AddOnly(this, &WildGenieButton::OnClick);

  auto left = MillisecondsUntil(activeWildGenie.endDateToUse);
  // A date that has passed starts no timer. A new one is set only if there is no id or UpdateTimer
  // returns false.
  if (left <= 0 || (_timerGUID && TimerUtils::UpdateTimer(_timerGUID, left))) return;
  Action<> onEnded(this, [this] {
    // The id is cleared before the event, so a listener that sets the button again gets a new
    // timer. After a press the button is off, and the event is held back.
    _timerGUID = {};
    if (Button->IsInteractable()) OnGenieButtonTimerEndedEvent();
  });
  _timerGUID = TimerUtils::SetTimer({.timerName = "Wild Genie Button timer",
                                     .timerType = TimerUtils::SHORT,
                                     .timeLeftInterval = left,
                                     .text = TimerText,
                                     .onTimerEnded = onEnded,
                                     .includeDays = true,
                                     .amountOfTimeParams = 3});
}

void WildGenieButton::OnClick() {
  Button->SetInteractable(false);
  After(Utils::DoPressAnimation(Button), this, OnWildGenieButtonClicked);
}
