/*
 * Raises the control that the open tutorial step is about and stops it from taking touches, then
 * undoes both when the step closes or the tutorial is disabled. The one control raised at a time
 * is remembered in _lifted.
 */
#include "features/lounge/scene/LoungeTutorialController.h"

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/Canvas.h"
#include "features/lounge/scene/LoungeManager.h"

REGISTER_COMPONENT(LoungeTutorialController);

void LoungeTutorialController::OnStart() {
  Begin(tutorialParts, ConstPlayerPrefs::LOUNGE_TUTORIAL, 0.3f);
}

void LoungeTutorialController::OnDisabled() {
  DisableHighlightObject();
}

void LoungeTutorialController::OnStepOpened(int step) {
  // Steps beyond the list highlight nothing. An empty entry asks the manager for its button, so
  // SetController must have been called before such a step opens.
  if (step >= std::ssize(highlightObjects)) return;
  SetHighlightObject(highlightObjects[step] ? highlightObjects[step] : controller->GetExtraChallengesButton());
}

// The control is shown, and not to be pressed.
void LoungeTutorialController::SetHighlightObject(const Ref<Object>& control) {
  _lifted = control;
  if (!_lifted) return;
  Raise(*_lifted);
  _lifted->GetOrAdd<FadeGroup>()->takesTouches = false;
}

void LoungeTutorialController::DisableHighlightObject() {
  // Emptied first, so that closing a step and then being disabled lowers the control only once.
  auto control = std::exchange(_lifted, {});
  if (!control) return;
  Lower(*control);
  control->Get<FadeGroup>()->takesTouches = true;
}

void LoungeTutorialController::ResetPrefsAndCache() {
  Preferences::Delete(ConstPlayerPrefs::LOUNGE_TUTORIAL);
  log::WriteToConsole(LogLevel::Log, "Removed LOUNGE_TUTORIAL prefs");
}
