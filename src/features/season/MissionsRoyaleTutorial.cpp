#include "features/season/MissionsRoyaleTutorial.h"

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/Canvas.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(MissionsRoyaleTutorial);

namespace {

constexpr double FadeSeconds = 0.3, ReadingSeconds = 2;

}  // namespace

void MissionsRoyaleTutorial::AddTutorialGameObject(const Ref<Object>& lifted, int step, Action<> onStep) {
  tutorialGameObjectsList.insert({step, {lifted, onStep}});
}

void MissionsRoyaleTutorial::OnStart() {
  for (auto& part : tutorialParts) part->GetObject().SetActive(false);
  skipButton->OnPress.Add(this, [this] {
    LeaveStep(skipButton, {this, [this] { After(FadeSeconds, this, {this, &MissionsRoyaleTutorial::endTutorial}); }});
  });
  DoNextTutorialStep();
}

void MissionsRoyaleTutorial::DoNextTutorialStep() {
  if (_hasEnded) return;
  if (tutorialIndex + 1 >= std::ssize(tutorialParts)) return endTutorial();
  if (tutorialIndex >= 0) DisableStep(tutorialIndex);
  EnableStep(++tutorialIndex);
}

void MissionsRoyaleTutorial::EnableStep(int step) {
  auto part = tutorialParts[step];
  part->SetAlpha(0);
  part->GetObject().SetActive(true);
  Tween::Fade(part, 1, FadeSeconds);
  if (auto button = part->GetInChildren<Button>()) {
    button->SetInteractable(false);
    After(ReadingSeconds, button, [button] { button->SetInteractable(true); });
    button->OnPress.Add(this, [this, button] {
      LeaveStep(button, {this, &MissionsRoyaleTutorial::DoNextTutorialStep});
    });
  }
  auto& [lifted, onStep] = tutorialGameObjectsList[step];
  if (!lifted) return;
  auto canvas = lifted->GetOrAdd<Canvas>();
  canvas->ownLayer = true;
  canvas->layer = {"Tutorials", 300};
  onStep();
}

void MissionsRoyaleTutorial::DisableStep(int step) {
  auto part = tutorialParts[step];
  Tween::Fade(part, 0, FadeSeconds).OnDone([part] { part->GetObject().SetActive(false); });
  TakeDown(step);
}

void MissionsRoyaleTutorial::LeaveStep(const Ref<Button>& pressed, Action<> then) {
  pressed->SetInteractable(false);
  After(Utils::DoPressAnimation(pressed), this, [this, then] {
    auto animator = tutorialParts[tutorialIndex]->Get<Animator>();
    if (animator) animator->SetTrigger("End");
    After(Utils::GetAnimationDuration(animator, "TutorialSpotlight_Outro"), this, then);
  });
}

void MissionsRoyaleTutorial::TakeDown(int step) {
  auto lifted = tutorialGameObjectsList[step].object;
  if (auto canvas = lifted ? lifted->Get<Canvas>() : nullptr) canvas->Destroy();
}

void MissionsRoyaleTutorial::endTutorial() {
  if (std::exchange(_hasEnded, true)) return;
  Preferences::SetInt(ConstPlayerPrefs::MISSIONS_ROYALE_TUTORIAL, 1);
  Tween::Fade(tutorialParent, 0, FadeSeconds).OnDone({this, [this] { GetObject().Destroy(); }});
}

void MissionsRoyaleTutorial::OnDestroyed() {
  TakeDown(tutorialIndex);
  OnTutorialEnded();
}

void MissionsRoyaleTutorial::ResetPrefsAndCache() {
  Preferences::Delete(ConstPlayerPrefs::MISSIONS_ROYALE_TUTORIAL);
  log::logMsg(LogLevel::Log, "Removed MISSIONS_ROYALE_TUTORIAL prefs");
}
