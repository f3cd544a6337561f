// What a casino doesn't have is never told of, sold or given there. One table knows by which words, prizes, packages
// and objects each feature shows. Each that is met without its feature is told in the log as an error.
#pragma once

#include "desk/game/Casino.h"

void WatchForAbsentFeatures(desk::Casino& casino);
