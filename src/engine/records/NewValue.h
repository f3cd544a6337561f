// A value that its feature adds to a described enumeration, so that nobody else is compiled for it. Templates, the
// server's design and the log know it by its name, like all others.
//
//   const auto Bottles = NewValue<SideButtonType>("Bottles");
//
// Its number is the next free one, unless somebody else has given it.
#pragma once

#include <vector>

#include "engine/records/EnumNames.h"

namespace engine {

std::int64_t AddEnumValue(std::span<const EnumName> names, const char* name, std::optional<std::int64_t> number);
std::vector<EnumName> WithNewValues(std::span<const EnumName> names);

template <class Enum>
Enum NewValue(const char* name, std::optional<std::int64_t> number = {}) {
  return static_cast<Enum>(AddEnumValue(EnumNamesOf<Enum>(), name, number));
}

template <class Enum>
std::vector<EnumName> AllNamesOf() {
  return WithNewValues(EnumNamesOf<Enum>());
}

}  // namespace engine
