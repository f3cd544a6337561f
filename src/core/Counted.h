// One of a thing is no plural.
#pragma once

#include "engine/basics/Format.h"

namespace Utils {

// The word alone, where it stands apart or in another colour.
inline std::string NameFor(std::int64_t count, const std::string& thing) {
  bool isLoud = std::isupper(static_cast<unsigned char>(thing.back()));
  return count == 1 ? thing : thing + (isLoud ? "S" : "s");
}

// "1 Player", "1,200 Players"
inline std::string Counted(std::int64_t count, const std::string& thing) {
  return ToText(count, "N0") + " " + NameFor(count, thing);
}

}  // namespace Utils
