// What the album asks of other features.
#pragma once

#include "core/Hook.h"
#include "core/Names.h"
#include "engine/drawing/Graphic.h"

namespace neighbours {

inline Hook<bool()> isMiniGamePopupOpen;  // its encounter, or its progression
inline Hook<bool()> isMissionsRoyalePopupOpen;

inline Hook<std::string()> selectedPetName;  // empty without a pet
// The head of that pet as it has evolved. The callback runs once, with none when the picture can't be had.
inline Hook<void(Action<SpritePtr> onLoaded)> loadSelectedPetHead;

}  // namespace neighbours
