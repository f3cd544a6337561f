// A date as a server writes it.
#pragma once

#include <chrono>
#include <optional>
#include <string>
#include <string_view>

#include "engine/basics/Clock.h"

namespace engine {

// Remembers whether it came with an offset, since one without means the device's local time to some and UTC to others.
// A fresh one is no date at all; servers write that as the first day of the year 1.
class DateTime {
 public:
  enum class Unmarked { IsLocal, IsUtc };

  DateTime() = default;
  DateTime(UtcTime utc);

  // "2026-01-05T12:30:00", with or without fraction and offset, "2026-01-05", "01/05/2026 12:30:00 PM",
  // "Mon, 05 Jan 2026 12:30:00 GMT".
  static std::optional<DateTime> Parse(std::string_view text);
  std::string ToText() const;  // the first of these forms

  explicit operator bool() const { return *this != DateTime(); }

  // Dates before 1900 and after 2190 are taken as these years, so that differences stay sound.
  UtcTime Utc(Unmarked unmarked = Unmarked::IsLocal) const;
  UtcTime Local(Unmarked unmarked = Unmarked::IsLocal) const;  // wall time of the device
  UtcTime AsWritten() const;                                   // the digits as they stand

  bool operator==(const DateTime&) const = default;

 private:
  using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
  using WallTime = std::chrono::sys_time<Ticks>;
  static constexpr WallTime NoDate{std::chrono::sys_days(std::chrono::year(1) / 1 / 1)};

  WallTime _written = NoDate;
  std::optional<std::chrono::minutes> _offset;
};

}  // namespace engine
