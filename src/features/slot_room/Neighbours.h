// What the slot room asks about the pet that shares its panel.
#pragma once

#include "core/Hook.h"
#include "core/Names.h"

namespace neighbours {

// Puts the pets room below this object. None while the pets are off, or none is selected.
inline Hook<Ref<Object>(const Ref<Object>& parent)> makePetsRoom;
inline Hook<bool()> isPetLively;  // playful or energized
inline Hook<void()> showPetEnergized;

}  // namespace neighbours
