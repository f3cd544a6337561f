/*
 * Splits a length of time into days, hours, minutes and seconds and writes these in the forms that
 * players read. The forms of ToHoursString fold the days into the hours and stop at zero.
 */
#include "core/TimeText.h"

#include "core/Counted.h"

TimeFields::TimeFields(TimeSpan span) {
  auto all = std::chrono::duration_cast<std::chrono::seconds>(span).count();
  // 93784 seconds give 1 day, 26 % 24 = 2 hours, 1563 % 60 = 3 minutes and 4 seconds.
  days = static_cast<int>(all / 86400);
  hours = static_cast<int>(all / 3600 % 24);
  minutes = static_cast<int>(all / 60 % 60);
  seconds = static_cast<int>(all % 60);
}

std::string TimeUtils::ToHoursString(fmt::format_string<int, int, int> form, TimeSpan span) {
  TimeFields time(std::max(span, TimeSpan::zero()));
  time.hours += time.days * 24;
  return fmt::vformat(form, fmt::make_format_args(time.hours, time.minutes, time.seconds));
}

std::string TimeUtils::ToClockString(TimeSpan span) {
  return ToHoursString("{:02}:{:02}:{:02}", span);
}

std::string TimeUtils::ToDaysLeftString(TimeSpan span) {
  // Exactly one day still shows as "24h 00m 00s". Above that the days are rounded down, so 47
  // hours count as 1.
  if (span > std::chrono::days(1)) return Utils::Counted(TimeFields(span).days, "DAY") + " LEFT";
  return ToHoursString("{:02}h {:02}m {:02}s", span);
}

std::string TimeUtils::ToTimeString(TimeSpan span) {
  TimeFields time(span);
  if (time.hours >= 1) return fmt::format("{}h {}m {}s", time.hours, time.minutes, time.seconds);
  if (time.minutes >= 1) return fmt::format("{}m {}s", time.minutes, time.seconds);
  return fmt::format("{}s", time.seconds);
}
