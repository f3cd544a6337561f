#pragma once

#include "records/GameState.h"
#include "records/User.h"

// Nothing is left there to the next one, so there is no more experience to promise.
inline bool IsAtHighestLevel() {
  auto& user = GameState::user;
  if (!user || !user->level || !user->levelInfo) return false;
  return user->level->experiencePoints >= std::max<std::int64_t>(user->levelInfo->xpToNextLevel, 1);
}
