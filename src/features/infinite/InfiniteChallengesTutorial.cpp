/*
 * Starts the fading tutorial on creation, under the same preference that ResetPrefsAndCache
 * deletes, so the two must go on using one key.
 */
#include "features/infinite/InfiniteChallengesTutorial.h"

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"

namespace Features::InfiniteChallenges {

REGISTER_COMPONENT(InfiniteChallengesTutorial);

void InfiniteChallengesTutorial::OnCreated() {
  Begin(tutorialPartsList, ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 0.3f);
}

void InfiniteChallengesTutorial::ResetPrefsAndCache() {
  Preferences::Delete(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL);
  log::logMsg(LogLevel::Log, "Removed INFINITE_CHALLENGES_TUTORIAL prefs");
}

}  // namespace Features::InfiniteChallenges
