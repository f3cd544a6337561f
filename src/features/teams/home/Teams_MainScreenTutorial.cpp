/*
 * Walks the player round the main screen and lifts one object above the shade at each step that
 * names one. _lifted carries that object from the opening of a step to its closing, so that it can
 * be lowered again, also when the component is disabled midway.
 */
#include "features/teams/home/Teams_MainScreenTutorial.h"

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/Canvas.h"

namespace Vora::Features::Teams {

REGISTER_COMPONENT(Teams_MainScreenTutorial);

void Teams_MainScreenTutorial::OnStart() {
  Begin(tutorialParts, ConstPlayerPrefs::TEAMS_MAIN_SCREEN_TUTORIAL, 0.3f);
}

// What is lifted is to be looked at only: what it opened would come up beneath it.
void Teams_MainScreenTutorial::OnStepOpened(int step) {
  auto entry = std::ranges::find(tutorialObjects, step, &TutorialObject::TutorialStep);
  // A step without an entry leaves _lifted null, and closing it then lowers nothing.
  _lifted = entry == tutorialObjects.end() ? nullptr : GetObject().Parent()->FindDeep(entry->objectName);
  if (!_lifted) return;
  Raise(*_lifted);
  _lifted->Get<Canvas>()->takesTouches = false;
}

void Teams_MainScreenTutorial::LowerLifted() {
  if (_lifted) Lower(*_lifted);
}

void Teams_MainScreenTutorial::OnDisabled() {
  LowerLifted();
  OnTutorialEnded();
}

void Teams_MainScreenTutorial::ResetPrefsAndCache() {
  Preferences::Delete(ConstPlayerPrefs::TEAMS_MAIN_SCREEN_TUTORIAL);
  log::WriteToConsole(LogLevel::Log, "Removed TEAMS_MAIN_SCREEN_TUTORIAL prefs");
}

}  // namespace Vora::Features::Teams
