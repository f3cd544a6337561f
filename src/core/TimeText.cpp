#include "core/TimeText.h"

TimeFields::TimeFields(TimeSpan span) {
  auto all = std::chrono::duration_cast<std::chrono::seconds>(span).count();
  days = static_cast<int>(all / 86400);
  hours = static_cast<int>(all / 3600 % 24);
  minutes = static_cast<int>(all / 60 % 60);
  seconds = static_cast<int>(all % 60);
}

std::string TimeUtils::ToClockString(TimeSpan span) {
  TimeFields time(std::max(span, TimeSpan::zero()));
  return fmt::format("{:02}:{:02}:{:02}", time.days * 24 + time.hours, time.minutes, time.seconds);
}

std::string TimeUtils::ToTimeString(TimeSpan span) {
  TimeFields time(span);
  if (time.hours >= 1) return fmt::format("{}h {}m {}s", time.hours, time.minutes, time.seconds);
  if (time.minutes >= 1) return fmt::format("{}m {}s", time.minutes, time.seconds);
  return fmt::format("{}s", time.seconds);
}
