/*
 * Walks through the parts in order: a press on a part's button starts its outro, and only when
 * that animation's time is up does the next part take its place. The skip button and the last
 * part's button both lead to EndTutorial, which plays the same outro and then destroys the object.
 */
#include "kit/StepTutorial.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(StepTutorial);

void StepTutorial::OnStart() {
  if (skipButton) skipButton->OnPress.Add(this, &StepTutorial::EndTutorial);
  ShowPart();
}

void StepTutorial::ShowPart() {
  auto& part = tutorialPartParents.at(tutorialIndex);
  part->SetActive(true);
  part->GetInChildren<Button>()->OnPress.Add(this, [this] {
    if (_leaving) return;
    if (tutorialIndex + 1 == tutorialPartParents.size()) return EndTutorial();
    LeavePart({this, &StepTutorial::OnNextPart});
  });
}

void StepTutorial::OnNextPart() {
  if (tutorialIndex + 1 >= tutorialPartParents.size()) return EndTutorial();
  tutorialPartParents[tutorialIndex++]->SetActive(false);
  ShowPart();
}

void StepTutorial::EndTutorial() {
  OnCompleted();
  if (skipButton) Tween::Fade(skipButton->GetObject().GetOrAdd<FadeGroup>(), 0, 0.3);
  LeavePart({this, [this] { GetObject().Destroy(); }});
}

void StepTutorial::LeavePart(Action<> then) {
  auto animator = tutorialPartParents.at(tutorialIndex)->Get<Animator>();
  animator->SetTrigger(END);
  // A skip during an outro drops the waiting step to the next part, so only the latest follow-up
  // runs.
  _leaving.Kill();
  _leaving = After(Utils::GetAnimationDuration(animator, OUTRO_ANIMATION), this, std::move(then));
}
