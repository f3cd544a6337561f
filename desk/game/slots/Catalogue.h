// The machines of the lobby: all that have rules and a package.
#pragma once

#include "desk/game/Casino.h"

namespace desk {

Json MachineCatalogue(Casino& casino, Player& player);             // their tiles are in "slots"
Json MachinesOf(Casino& casino, Player& player, const Json& ids);  // of these alone

}  // namespace desk
