// Nobody rises above it, so whatever comes with a new level has an end there.
#pragma once

#include "desk/server/Player.h"

namespace desk {

constexpr int HighestLevel = 1000;

// A double boost of experience that comes alone. At the top, where it leads nowhere, the other prize takes its place.
Json BoostOr(Player& player, const Json& otherwise, int hours = 1);

}  // namespace desk
