#include "features/teams/home/Teams_MainScreenTutorial.h"

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/platform/Preferences.h"
#include "kit/OnePress.h"

namespace Vora::Features::Teams {

REGISTER_COMPONENT(Teams_MainScreenTutorial);

void Teams_MainScreenTutorial::OnStart() {
  for (int step = 0; step < std::ssize(tutorialParts); ++step) {
    auto& part = *tutorialParts[step];
    part.GetObject().SetActive(false);
    part.SetAlpha(0);
    if (auto button = part.GetInChildren<Button>(true))
      OnOnePress(button, this, [=, this] { OnStepButtonClicked(step); });
  }
  skipButton->OnPress.Add(
      this, [this] { AfterPress(skipButton, this, [this, step = tutorialIndex] { DoNextTutorialStep(step); }); });
  DoNextTutorialStep(tutorialIndex);
}

void Teams_MainScreenTutorial::OnStepButtonClicked(int step) {
  auto animator = tutorialParts[step]->Get<Animator>();
  if (!animator) return;
  animator->SetTrigger("End");
  After(animator->ClipLength("TutorialSpotlight_Outro"), this, [=, this] { DoNextTutorialStep(step); });
}

// A step is left once, though both its buttons were pressed.
void Teams_MainScreenTutorial::DoNextTutorialStep(int from) {
  if (from != tutorialIndex) return;
  if (++tutorialIndex >= std::ssize(tutorialParts)) return endTutorial();
  if (from >= 0) disableTutorialStep(from);
  enableTutorialStep(tutorialIndex);
  skipButton->SetInteractable(true);
}

void Teams_MainScreenTutorial::enableTutorialStep(int step) {
  auto& part = tutorialParts[step];
  part->GetObject().SetActive(true);
  Tween::Fade(part, 1, SecondsOfFade);
  if (auto button = part->GetInChildren<Button>()) {
    button->SetInteractable(false);
    After(SecondsToRead, this, [button] { button->SetInteractable(true); });
  }
  Lift(step);
}

void Teams_MainScreenTutorial::disableTutorialStep(int step) {
  Tween::Fade(tutorialParts[step], 0, SecondsOfFade).OnDone([part = tutorialParts[step]] {
    part->GetObject().SetActive(false);
  });
  Lower();
}

// It is to be looked at only: what it opened would come up beneath it.
void Teams_MainScreenTutorial::Lift(int step) {
  auto entry = std::ranges::find(tutorialObjects, step, &TutorialObject::TutorialStep);
  auto object = entry == tutorialObjects.end() ? nullptr : GetObject().Parent()->FindDeep(entry->objectName);
  if (!object) return;
  _lifted = object->Add<Canvas>();
  _lifted->ownLayer = true;
  _lifted->layer = {"Tutorials", 300};
  _lifted->takesTouches = false;
}

void Teams_MainScreenTutorial::Lower() {
  if (_lifted) _lifted->Destroy();
}

void Teams_MainScreenTutorial::endTutorial() {
  Preferences::SetInt(ConstPlayerPrefs::TEAMS_MAIN_SCREEN_TUTORIAL, 1);
  Tween::Fade(Get<FadeGroup>(), 0, SecondsOfFade).OnDone([this] { GetObject().Destroy(); });
}

void Teams_MainScreenTutorial::OnDisabled() {
  Lower();
  OnTutorialEnded();
}

void Teams_MainScreenTutorial::ResetPrefsAndCache() {
  Preferences::Delete(ConstPlayerPrefs::TEAMS_MAIN_SCREEN_TUTORIAL);
  log::WriteToConsole(LogLevel::Log, "Removed TEAMS_MAIN_SCREEN_TUTORIAL prefs");
}

}  // namespace Vora::Features::Teams
