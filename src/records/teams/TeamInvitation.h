// The team to which a link invites. The teams take it up as soon as they are set up, and the player is there.
#pragma once

#include <string>

#include "core/Names.h"

namespace Teams {

struct TeamInvitation {
  static inline std::string inviteLinkTeamId;  // empty: none
  static inline Event<> OnLinkTapped;          // also while the game runs
};

}  // namespace Teams
