// Countdowns on text labels, and how a remaining time is written.
//
//   _timer = TimerUtils::SetTimer({.timerName = "Sale", .timerType = TimerUtils::EVENT, .timeLeftInterval = left,
//                                  .text = _timeText, .onTimerEnded = {this, &SalePopup::Close}});
#pragma once

#include <cstdint>
#include <string>

#include "core/Names.h"
#include "core/TimeText.h"
#include "engine/basics/Guid.h"
#include "engine/text/Text.h"

namespace TimerIntervals {

struct TimerRequestData;

class TimerUtils {
 public:
  enum TIMER_TYPES { NONE = 0, SHORT = 1, EVENT = 2 };

  // Starts the countdown, or starts it anew when it is running, and gives its id. It ends with its label's object.
  static Guid SetTimer(const TimerRequestData& request);
  static bool UpdateTimer(const Guid& id, std::int64_t remaining);  // milliseconds from now; false when it is unknown
  static void RemoveTimer(const Guid& id);
  static void FinishTimer(const Guid& id);  // its time is up elsewhere: ends it in its last moments, else removes it
  static UtcTime EndAfter(std::int64_t remaining);  // a hundred years at most: more would overflow the clock
  static void OnReturnFromPauseOrFocusWithoutRelogin();

  // Single fields, each with a blank behind it: "03d ", "04h ".
  static std::string GetDays(TimeSpan span, bool shorten = false);
  static std::string GetHours(TimeSpan span, bool dontIncludeDays);
  static std::string GetMinuets(TimeSpan span);
  static std::string GetSeconds(TimeSpan span);

  static std::string GetTimeString(TimeSpan span, bool hoursIncludeDays = false);
  static std::string GetShortTimeString(TimeSpan span);  // no seconds from one day on
  static std::string GetShortTimerFormat(TimeSpan span, bool includeDays, int amountOfTimeParams = -1);
  // "3 Days" while there are more hours than that, then the short format.
  static std::string GetDaysFormat(TimeSpan span, std::chrono::hours limit, int amountOfTimeParams,
                                   const char* oneDay = " Days");
};

struct TimerRequestData {
  std::string timerName;  // for the log
  TimerUtils::TIMER_TYPES timerType = TimerUtils::NONE;
  std::int64_t timeLeftInterval = 0;  // milliseconds
  Ref<Text> text;
  Action<> onTimerEnded;
  std::string textBeforeTimer;
  bool includeDays = false;      // in a field of their own
  Action<TimeSpan> onTimerTick;  // told after the label was written
  bool pauseOnDisable = false;
  int amountOfTimeParams = -1;  // the most fields to show; -1: all
  std::string textAfterTimer;   // no format shows it

  UtcTime endDate = TimerUtils::EndAfter(timeLeftInterval);
  Guid guid = Guid::New();
};

}  // namespace TimerIntervals

using TimerIntervals::TimerRequestData;
using TimerIntervals::TimerUtils;
