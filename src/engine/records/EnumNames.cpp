#include "engine/records/EnumNames.h"

#include <strings.h>

namespace engine {

std::optional<std::int64_t> FindEnumValue(std::span<const EnumName> names, std::string_view name) {
  for (const auto& each : names) {
    if (each.name == name) return each.value;
  }
  for (const auto& each : names) {
    if (each.name.size() == name.size() && strncasecmp(each.name.data(), name.data(), name.size()) == 0) {
      return each.value;
    }
  }
  return {};
}

std::string FindEnumName(std::span<const EnumName> names, std::int64_t value) {
  for (const auto& each : names) {
    if (each.value == value) return std::string(each.name);
  }
  return std::to_string(value);
}

}  // namespace engine
