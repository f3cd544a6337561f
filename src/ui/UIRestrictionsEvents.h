// What happens to the features that are locked below a level. UIRestrictionsController derives from it.
#pragma once

#include "core/Names.h"

class UIRestrictionsEvents {
 public:
  static inline Event<bool> OnUnlockedOrLockedUI;  // true: one was unlocked
};
