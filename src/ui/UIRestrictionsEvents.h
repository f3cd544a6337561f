// What happens to the features that are locked below a level. UIRestrictionsController derives from it.
#pragma once

#include <string>
#include <vector>

#include "core/Names.h"

class UIRestrictionsEvents {
 public:
  static inline Event<const std::vector<std::string>&> OnFeaturesReached;  // by a spin; the server's names of them
  static inline Event<bool> OnUnlockedOrLockedUI;                          // true: one was unlocked
};
