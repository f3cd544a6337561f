// The server's time, and lengths of time as players read them.
#pragma once

#include <string>

#include <fmt/format.h>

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

std::string ToTimeString(TimeSpan span);      // "2h 3m 4s"; whole days are not told
std::string ToClockString(TimeSpan span);     // "26:03:04"; never below 0
std::string ToDaysLeftString(TimeSpan span);  // "3 DAYS LEFT", and in the last day "05h 03m 09s"

// Fills whole hours, minutes and seconds into a form such as "{}h {:02}m {:02}s"; never below 0.
std::string ToHoursString(fmt::format_string<int, int, int> form, TimeSpan span);

}  // namespace TimeUtils

// A length of time taken apart. Each field keeps the sign.
struct TimeFields {
  explicit TimeFields(TimeSpan span);
  int days, hours, minutes, seconds;
};
