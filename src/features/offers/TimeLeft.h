#pragma once

#include "engine/basics/Clock.h"
#include "engine/basics/DateTime.h"

// Until a date of the server; below 0 once it has passed.
inline std::int64_t MillisecondsUntil(const DateTime& date) {
  return std::chrono::duration_cast<std::chrono::milliseconds>(date.Utc(DateTime::Unmarked::IsUtc) - Clock::Utc())
      .count();
}
