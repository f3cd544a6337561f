// The names of an enumeration that is described with BOOST_DESCRIBE_ENUM.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

#include <boost/describe/enumerators.hpp>

namespace engine {

struct EnumName {
  std::string_view name;
  std::int64_t value;
};

// Exact case first, then any case.
std::optional<std::int64_t> FindEnumValue(std::span<const EnumName> names, std::string_view name);
// The value's name, or its number when it has none.
std::string FindEnumName(std::span<const EnumName> names, std::int64_t value);

template <class Enum>
std::span<const EnumName> EnumNamesOf() {
  static const auto names = []<template <class...> class List, class... Each>(List<Each...>) {
    return std::array<EnumName, sizeof...(Each)>{EnumName{Each::name, static_cast<std::int64_t>(Each::value)}...};
  }(boost::describe::describe_enumerators<Enum>());
  return names;
}

template <class Enum>
requires std::is_enum_v<Enum> std::string NameOf(Enum value) {
  return FindEnumName(EnumNamesOf<Enum>(), static_cast<std::int64_t>(value));
}

template <class Enum>
std::optional<Enum> ParseEnum(std::string_view name) {
  auto value = FindEnumValue(EnumNamesOf<Enum>(), name);
  return value ? std::optional(static_cast<Enum>(*value)) : std::nullopt;
}

}  // namespace engine
