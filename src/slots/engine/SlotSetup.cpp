/*
 * Registers the setup components and tells which reels a special symbol's rule covers; a key
 * outside its list takes no part.
 */
#include "slots/engine/SlotSetup.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(SlotReelSetup);
REGISTER_COMPONENT(SlotSetup);

bool ScatterConfig::TakesPart(int reelKey) const {
  return reelKey >= 0 && reelKey < std::ssize(ReelsParticipating) && ReelsParticipating[reelKey];
}

// With true, false, true a start at 1 gives 1.
int ScatterConfig::CountReelsFrom(int reelKey) const {
  int count = 0;
  for (; reelKey < std::ssize(ReelsParticipating); ++reelKey) count += TakesPart(reelKey);
  return count;
}
