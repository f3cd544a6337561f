// How long it is until a date of the server, which is UTC unless it says otherwise.
#pragma once

#include "core/Names.h"
#include "engine/basics/Clock.h"
#include "engine/basics/DateTime.h"

// Below 0 once it has passed.
inline std::int64_t MillisecondsUntil(const DateTime& date) {
  return (date.Utc(DateTime::Unmarked::IsUtc) - Clock::Utc()) / std::chrono::milliseconds(1);
}
