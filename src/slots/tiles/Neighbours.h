// What the tiles and the lobby ask of the features. The room that knows plugs the answer in.
#pragma once

#include "core/Hook.h"
#include "core/Names.h"
#include "engine/drawing/Sprite.h"

namespace neighbours {

inline Hook<void(Action<Ref<Object>> onLoaded)> loadSlotHuntIndicator;  // nothing while there is no hunt

// Offers the lounge on the way into a machine. Whatever the player answers, it goes on afterwards.
inline Hook<void(const SpritePtr& slotSprite, Action<> goOn)> openHighRollersPopup;

}  // namespace neighbours
