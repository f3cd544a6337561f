// Colours as people and servers write them.
#pragma once

#include <optional>
#include <string_view>

#include "engine/basics/Geometry.h"

namespace engine {

// "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or a name like "orange", in any case; none for anything else.
std::optional<Color> ParseColor(std::string_view text);

}  // namespace engine
