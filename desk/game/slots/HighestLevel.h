// Nobody rises above it, so whatever comes with a new level has an end there.
#pragma once

namespace desk {

constexpr int HighestLevel = 1000;

}  // namespace desk
