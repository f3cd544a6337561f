// Whatever coins the server pays, but for spins and purchases, a screen has named or tells at once: that very amount,
// in full or shortened.
#pragma once

#include "desk/game/Casino.h"

void WatchForBrokenWords(desk::Casino& casino);
