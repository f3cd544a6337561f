/*
 * Ties objects and callbacks to the steps of a fading tutorial, raising an object when its step
 * opens and lowering it when the step closes.
 */
#include "features/season/MissionsRoyaleTutorial.h"

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"

REGISTER_COMPONENT(MissionsRoyaleTutorial);

void MissionsRoyaleTutorial::AddTutorialGameObject(const Ref<Object>& lifted, int step, Action<> onStep) {
  // insert keeps the first entry, so a second object for step 3 would be ignored.
  tutorialGameObjectsList.insert({step, {lifted, onStep}});
}

void MissionsRoyaleTutorial::OnStart() {
  Begin(tutorialParts, ConstPlayerPrefs::MISSIONS_ROYALE_TUTORIAL, 0.3f);
}

void MissionsRoyaleTutorial::OnStepOpened(int step) {
  // A step with nothing registered gets an empty entry here, hence the test of lifted.
  auto& [lifted, onStep] = tutorialGameObjectsList[step];
  if (lifted) Raise(*lifted);
  onStep();
}

void MissionsRoyaleTutorial::OnStepClosed(int step) {
  if (auto lifted = tutorialGameObjectsList[step].object) Lower(*lifted);
}

void MissionsRoyaleTutorial::OnDestroyed() {
  // The tour can be destroyed in the middle of a step, so everything is lowered.
  for (auto& [step, lifted] : tutorialGameObjectsList) OnStepClosed(step);
  OnTutorialEnded();
}

void MissionsRoyaleTutorial::ResetPrefsAndCache() {
  Preferences::Delete(ConstPlayerPrefs::MISSIONS_ROYALE_TUTORIAL);
  log::logMsg(LogLevel::Log, "Removed MISSIONS_ROYALE_TUTORIAL prefs");
}
