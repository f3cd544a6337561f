/*
 * Runs one countdown on a side button's label. SetTimer turns either kind of time into
 * milliseconds left, then moves the running countdown or starts a new one, whose end clears the id
 * and, by default, destroys this object.
 */
#include "player/buttons/SideButtonTimer.h"

#include "core/TimeLeft.h"
#include "core/log.h"
#include "engine/content/Describe.h"

REGISTER_COMPONENT(SideButtonTimer);

Guid SideButtonTimer::SetTimer(TimerUtils::TIMER_TYPES timerType, std::int64_t timeInMilliSeconds,
                               const SideTimerOptions& options) {
  ShowLook(options);
  // An event's time is an end date: one 90 seconds ahead gives about 90000 here. Other types pass
  // their length through.
  auto left = timerType == TimerUtils::EVENT ? MillisecondsUntil(DateOf(timeInMilliSeconds)) : timeInMilliSeconds;
  if (left < 1) {
    log::Error("SideButtonTimer: Trying to set a timer with negative time is not possible!");
    return {};
  }
  // Only the time is moved; the running countdown is not given the callbacks in the new options.
  if (_timerGuid && TimerUtils::UpdateTimer(_timerGuid, left)) return {};

  auto button = GetObject().Parent();
  auto onEnded = [timer = Ref(this), onTimerEnd = options.onTimerEnd] {
    // The countdown can outlive this component, so it is checked first. onTimerEnd is a copy and
    // runs in both cases.
    if (timer)
      timer->End();
    else
      log::Warning("SideButtonTimer: Side button object was already destroyed");
    onTimerEnd();
  };
  return _timerGuid = TimerUtils::SetTimer({.timerName = button ? button->name : Name(),
                                            .timerType = timerType,
                                            .timeLeftInterval = left,
                                            .text = Label(),
                                            .onTimerEnded = onEnded,
                                            .includeDays = options.includeDays,
                                            .onTimerTick = options.onTickCallback,
                                            .pauseOnDisable = options.pauseOnDisable,
                                            .amountOfTimeParams = options.amountOfTimeParams});
}

void SideButtonTimer::SetText(const std::string& text) {
  if (auto label = Label()) label->Set(text);
}

void SideButtonTimer::ShowLook(const SideTimerOptions& options) {
  if (RegularTimer) RegularTimer->SetActive(!options.useExtendedTimerUI);
  if (!ExtendedTimerText) return;
  ExtendedTimer->SetActive(options.useExtendedTimerUI);
  if (!options.extendedTimerText.empty()) ExtendedTimerText->Set(options.extendedTimerText);
}

void SideButtonTimer::End() {
  // With the id cleared, a timer that is not destroyed starts afresh at the next SetTimer.
  _timerGuid = {};
  if (_autoDestroyTimer) GetObject().Destroy();
}
