// Where the player is and what they are in the middle of. The feature that a value belongs to keeps it up to date; any
// room may read it without knowing that feature.
#pragma once

#include <string>

struct PlayState {
  static inline bool isInQuestSlot = false;     // the machine was opened from a quest
  static inline bool isInSurvivorSlot = false;  // from the survivor tournament
  static inline bool isInStory = false;         // from the story book
  static inline std::string storyId;            // of that story; else empty
  static inline bool isInLounge = false;
  static inline bool isInHighRollersLounge = false;
  static inline bool isTutorialRunning = false;
  static inline bool arePetsMissionsActive = false;  // those of a player without a pet yet
  static inline bool isInPlatinumClub = false;
};
