// Numbers and texts as the game shows them, always with English separators.
#pragma once

#include <concepts>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

#include "engine/basics/Clock.h"
#include "engine/basics/DateTime.h"
#include "engine/basics/Decimal.h"

namespace engine {

// Anything that can be shown.
class Shown {
 public:
  template <std::integral Whole>
  Shown(Whole value) : _value(static_cast<std::int64_t>(value)) {}
  Shown(std::uint64_t value) : _value(Decimal(value)) {}
  Shown(bool value) : _value(value) {}
  Shown(float value) : _value(value) {}
  Shown(double value) : _value(value) {}
  Shown(const Decimal& value) : _value(value) {}
  Shown(std::string_view text) : _value(text) {}
  Shown(const std::string& text) : _value(std::string_view(text)) {}
  Shown(const char* text) : _value(text ? std::string_view(text) : std::string_view()) {}
  Shown(UtcTime time) : _value(time) {}
  Shown(const DateTime& date) : _value(date.AsWritten()) {}
  template <class T>
  Shown(const std::optional<T>& value) : Shown(value ? Shown(*value) : Shown("")) {}

  // None when the value can't be written in this format.
  std::optional<std::string> ToText(std::string_view format) const;

 private:
  std::variant<std::int64_t, bool, float, double, Decimal, std::string_view, UtcTime> _value;
};

std::string FormatShown(std::string_view pattern, std::initializer_list<Shown> values);

// Fills the places of a pattern: Format("{0:D2} of {1:N0}", 7, 12000) is "07 of 12,000". Patterns come from templates
// and servers too, so a place that can't be filled stays as it is, and the log says so once.
template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
  return FormatShown(pattern, {Shown(values)...});
}

// One value. For numbers: "N0" 1,234 and "N1" 1,234.5, "F1" 1234.5, "D2" 07, "0.00", "0.##", "#,##0"; without a format
// the shortest text. Decimals that are cut off round half away from zero. For dates: "D" Monday, January 5, 2026,
// "d" 1/5/2026, "t" 1:05 PM, "g" both, and patterns like "dd/MM/yyyy" and "hh:mm tt".
std::string ToText(const Shown& value, std::string_view format = {});

}  // namespace engine
