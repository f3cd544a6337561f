// What the controls want to know of a machine's mode.
#pragma once

#include "slots/engine/SlotState.h"

inline bool IsInFreeSpins(SlotMode mode) {
  return mode == SlotMode::freeSpins || mode == SlotMode::bonusAndFreeSpins;
}

inline bool IsInBonus(SlotMode mode) {
  return mode == SlotMode::bonusFeature || mode == SlotMode::bonusAndFreeSpins;
}

inline bool SpinsByItself(SlotMode mode) {
  return IsInFreeSpins(mode) || IsInBonus(mode);
}
