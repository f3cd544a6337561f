// The team to which a link invites, until the player has seen it. For a newcomer it may be days and many starts before
// the teams are open to them.
#pragma once

#include <string>

#include "core/Names.h"

namespace Teams {

struct TeamInvitation {
  static void Keep(const std::string& teamId);
  static void Forget();
  static std::string TeamId();         // empty: none
  static bool IsNews();                // once for each link
  static inline Event<> OnLinkTapped;  // also while the game runs
};

}  // namespace Teams
