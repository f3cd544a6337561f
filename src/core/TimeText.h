// The server's time, and lengths of time as players read them.
#pragma once

#include <string>

#include "core/Names.h"

using TimeSpan = UtcTime::duration;

namespace TimeUtils {

inline TimeSpan ClientServerTimeDifferenceOffset{};  // the server's clock minus the device's

inline UtcTime CurrentServerTime() {
  return Clock::Utc() + ClientServerTimeDifferenceOffset;
}

// Takes the date of a server's answer; one without a date changes nothing.
template <class Record>
void UpdateClientServerDifferenceOffset(const Record& answer) {
  if (answer.ServerResponseDate) ClientServerTimeDifferenceOffset = *answer.ServerResponseDate - Clock::Utc();
}

std::string ToTimeString(TimeSpan span);   // "2h 3m 4s"; whole days are not told
std::string ToClockString(TimeSpan span);  // "26:03:04"; never below 0

}  // namespace TimeUtils

// A length of time taken apart. Each field keeps the sign.
struct TimeFields {
  explicit TimeFields(TimeSpan span);
  int days, hours, minutes, seconds;
};
