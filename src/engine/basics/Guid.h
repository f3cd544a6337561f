// A 128-bit id that nothing else has.
#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

struct Guid {
  std::array<std::uint8_t, 16> bytes{};  // all zero: none

  static Guid New();
  static std::optional<Guid> Parse(std::string_view text);  // in any case, with or without hyphens and braces
  std::string ToText() const;                               // "0f8fad5b-d9cb-469f-a165-70867728950e"

  explicit operator bool() const { return *this != Guid(); }
  auto operator<=>(const Guid&) const = default;
};

// 128 bits that stand for a text: equal texts have equal hashes.
struct Hash128 {
  std::array<std::uint8_t, 16> bytes{};

  static Hash128 Of(std::string_view text);
  std::string ToText() const;  // 32 digits, fit for the name of a file

  auto operator<=>(const Hash128&) const = default;
};

}  // namespace engine

template <>
struct std::hash<engine::Guid> {
  size_t operator()(const engine::Guid& guid) const noexcept;
};
template <>
struct std::hash<engine::Hash128> {
  size_t operator()(const engine::Hash128& hash) const noexcept;
};
