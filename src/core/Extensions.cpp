/*
 * Shortens amounts and joins two parts of an address.
 */
#include "core/Extensions.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"

namespace Vora::Core {

// Negative amounts are below 1000 too and are written out: -1500 gives "-1,500", while 1999 is
// rounded down to "1.9K".
std::string StringExtensions::Short3Amount(std::int64_t amount) {
  return amount < 1000 ? ToText(amount, "N0") : Utils::ToNumberFormatted(amount, 1, 100);
}

std::string UriUtils::Combine(std::string_view first, std::string_view second) {
  // For a text of slashes alone the search gives npos, and npos + 1 is 0, which leaves it empty.
  first = first.substr(0, first.find_last_not_of('/') + 1);
  second.remove_prefix(std::min(second.find_first_not_of('/'), second.size()));
  return fmt::format("{}/{}", first, second);
}

}  // namespace Vora::Core
