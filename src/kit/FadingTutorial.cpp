/*
 * Leads through a row of panels one at a time, then stores a preference and destroys itself. Begin
 * hides the panels and wires their buttons; a press goes to LeaveStep, which plays the outro and
 * then calls DoNextTutorialStep. That closes the panel shown and opens the next, or ends the
 * tutorial after the last. Skip also goes through LeaveStep, but straight to the end.
 */
#include "kit/FadingTutorial.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Preferences.h"
#include "kit/OnePress.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(FadingTutorial);

namespace {

constexpr float FadeSeconds = 0.3f, ReadingSeconds = 2;

}  // namespace

void FadingTutorial::Begin(std::vector<Ref<FadeGroup>> steps, const char* preference, float fadeOutSeconds) {
  _steps = std::move(steps);
  _preference = preference;
  _fadeOutSeconds = fadeOutSeconds;
  // Canvases that already have a layer of their own join _raised, so that Lesson takes it from
  // them too while a pop-up covers the tutorial.
  for (auto& canvas : GetObject().GetAllInChildren<Canvas>(true))
    if (canvas->ownLayer) _raised.push_back(canvas);
  for (auto& panel : _steps) {
    panel->GetObject().SetActive(false);
    panel->SetAlpha(0);
    if (auto button = panel->GetInChildren<Button>(true))
      OnOnePress(button, this, {this, [this] {
                                  if (!_leaving) LeaveStep(0, {this, &FadingTutorial::DoNextTutorialStep});
                                }});
  }
  OnOnePress(skipButton, this, {this, &FadingTutorial::Skip});
  if (blackBG) blackBG->SetActive(true);
  DoNextTutorialStep();
}

void FadingTutorial::DoNextTutorialStep() {
  if (_hasEnded) return;
  // With three steps, index 2 is the last: it isn't closed and OnStepClosed isn't called for it,
  // since the whole fades out with it.
  if (tutorialIndex + 1 >= std::ssize(_steps)) return endTutorial();
  if (tutorialIndex >= 0) disableTutorialStep();
  ++tutorialIndex;
  enableTutorialStep();
}

void FadingTutorial::enableTutorialStep() {
  auto& step = _steps[tutorialIndex];
  step->GetObject().SetActive(true);
  Tween::Fade(step, 1, FadeSeconds);
  if (auto button = step->GetInChildren<Button>()) {
    button->SetInteractable(false);
    After(ReadingSeconds, button, [button] { button->SetInteractable(true); });
  }
  OnStepOpened(tutorialIndex);
}

void FadingTutorial::disableTutorialStep() {
  // Held by value, because tutorialIndex has moved on by the time the fade ends.
  auto panel = _steps[tutorialIndex];
  Tween::Fade(panel, 0, FadeSeconds).OnDone([panel] { panel->GetObject().SetActive(false); });
  OnStepClosed(tutorialIndex);
}

void FadingTutorial::Skip() {
  OnSkipped();
  if (!_hasEnded) LeaveStep(FadeSeconds, {this, &FadingTutorial::endTutorial});
}

void FadingTutorial::SkipOneStep() {
  _leaving.Kill();
  // The press that led here may have switched it off, and the tutorial goes on.
  skipButton->SetInteractable(true);
  DoNextTutorialStep();
}

void FadingTutorial::LeaveStep(float pause, Action<> then) {
  auto animator = _steps[tutorialIndex]->Get<Animator>();
  animator->SetTrigger("End");
  // A skip replaces the leaving of a step that is still pending.
  _leaving.Kill();
  _leaving = After(Utils::GetAnimationDuration(animator, "TutorialSpotlight_Outro") + pause, this, std::move(then));
}

void FadingTutorial::endTutorial() {
  if (std::exchange(_hasEnded, true)) return;
  Preferences::SetInt(_preference, 1);
  Tween::Fade(Get<FadeGroup>(), 0, _fadeOutSeconds).OnDone([this] { GetObject().Destroy(); });
}
