// Between the pets and their first missions. The news "pet deed" {id} names what the pet has just done.
#pragma once

#include "desk/game/Casino.h"

namespace desk {

enum PetDeed { PetLevelUp = 58, PetPerk = 59, PetTrick = 60 };
bool IsPetMissionUp(Player& player, PetDeed deed);

}  // namespace desk
