// What the player has beside the coins, as the game knows it and as the server does. Where they differ, something would
// come to light at the next login only.
#pragma once

#include "desk/game/Casino.h"

std::string UnknownPossessions(desk::Casino& casino);  // a line for each; none when all agree
