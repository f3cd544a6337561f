// The team to which a link invites. The teams take it up as soon as they are set up, and the player is there: for a
// newcomer that may be days and many starts later.
#pragma once

#include <string>

#include "core/Names.h"

namespace Teams {

struct TeamInvitation {
  static void Keep(const std::string& teamId);
  static std::string Take();           // empty: none
  static inline Event<> OnLinkTapped;  // also while the game runs
};

}  // namespace Teams
