// Scratch cards at the stand-in server. Gift types 10 and 15 are booked here.
#pragma once

#include "desk/game/Casino.h"

namespace desk {

Json ScratchCardPrize(int count = 1);  // to be given with SendPrizes or GrantPrize

}  // namespace desk
