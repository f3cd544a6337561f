// The countdown below a side button.
#pragma once

#include "core/TimerUtils.h"
#include "engine/text/Text.h"

// How a countdown looks, and who hears of it.
struct SideTimerOptions {
  Action<> onTimerEnd;
  bool isEventTimer = false;  // the time is an end in seconds since 1970 UTC, and no length in milliseconds
  bool useExtendedTimerUI = false;
  std::string extendedTimerText;  // the caption of the extended look
  bool includeDays = false;
  Action<TimeSpan> onTickCallback;
  bool pauseOnDisable = false;
  int amountOfTimeParams = -1;
};

class SideButtonTimer : public Component {
 public:
  // The id of a new countdown. None when the running one was only moved, or the time is over.
  virtual Guid SetTimer(TimerUtils::TIMER_TYPES timerType, std::int64_t timeInMilliSeconds,
                        const SideTimerOptions& options);
  void SetText(const std::string& text);
  Ref<Text> GetTimerTextComp() const { return TimerText ? TimerText : TimerTextTMP; }
  void ToggleAutoDestroyTimer(bool state) { _autoDestroyTimer = state; }

 private:
  Ref<Text> Label() const { return TimerTextTMP ? TimerTextTMP : TimerText; }
  void ShowLook(const SideTimerOptions& options);
  void End();

  Ref<Text> TimerText, TimerTextTMP;
  Ref<Object> RegularTimer, ExtendedTimer;
  Ref<Text> ExtendedTimerText;
  bool _autoDestroyTimer = true;
  Guid _timerGuid;

  BOOST_DESCRIBE_CLASS(SideButtonTimer, (Component), (), (),
                       (TimerText, TimerTextTMP, RegularTimer, ExtendedTimer, ExtendedTimerText, _autoDestroyTimer))
};
