// What the analytics ask of the rooms above them.
#pragma once

#include "core/Hook.h"

namespace neighbours {

inline Hook<int()> leagueCounter;  // the number of the running league

}  // namespace neighbours
