// The team to which the link that opened the game invites. The teams take it up when they next set themselves up.
#pragma once

#include <string>

namespace Teams {

struct TeamInvitation {
  static inline std::string inviteLinkTeamId;  // empty: none
};

}  // namespace Teams
