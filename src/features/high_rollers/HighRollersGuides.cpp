/*
 * Runs the lounge's stepped talks and its notices with one button. In a talk, a press plays the
 * outro of the current part and the next part follows. Passing the last part and pressing skip
 * both lead to the same ending, where a subclass's hook runs before the popup is destroyed.
 */
#include "features/high_rollers/HighRollersGuides.h"

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Preferences.h"
#include "kit/OnePress.h"

REGISTER_COMPONENT(HighRollersSteps);
REGISTER_COMPONENT(HighRollersTutorialController);
REGISTER_COMPONENT(HighRollersAnnouncementController);
REGISTER_COMPONENT(HighRollersNotice);
REGISTER_COMPONENT(HighRollersWelcomePopup);
REGISTER_COMPONENT(CelebLeagueEndedPopup);

void HighRollersSteps::initPopup(const AnyData&) {
  for (auto& part : tutorialParts)
    OnOnePress(part->GetInChildren<Button>(true), this, {this, &HighRollersSteps::Advance});
  if (skipTutorialButton) OnOnePress(skipTutorialButton, this, {this, &HighRollersSteps::End});
  ShowStep();
}

// Without any parts the talk ends at once, and its hook still runs.
void HighRollersSteps::ShowStep() {
  if (tutorialIndex >= tutorialParts.size()) return End();
  for (size_t i = 0; i < tutorialParts.size(); ++i) tutorialParts[i]->SetActive(i == tutorialIndex);
}

// The index moves at the press, but the next part shows only after the outro. With three parts,
// the press on the last makes the index 3, and ShowStep then ends the talk.
void HighRollersSteps::Advance() {
  auto animator = tutorialParts.at(tutorialIndex++)->Get<Animator>();
  animator->SetTrigger(END);
  After(Utils::GetAnimationDuration(animator, "TutorialSpotlight_Outro"), this, {this, &HighRollersSteps::ShowStep});
}

void HighRollersSteps::End() {
  OnEnded();
  DestroyPopup();
}

void HighRollersTutorialController::OnEnded() {
  Preferences::SetInt(ConstPlayerPrefs::HIGH_ROLLERS_LOUNGE_TUTORIAL, 1);
}

void HighRollersTutorialController::ResetPrefsAndCache() {
  Preferences::Delete(ConstPlayerPrefs::HIGH_ROLLERS_LOUNGE_TUTORIAL);
  log::logMsg(LogLevel::Log, "Removed HIGH_ROLLERS_LOUNGE_TUTORIAL prefs");
}

void HighRollersNotice::initPopup(const AnyData&) {
  Get<Animator>()->SetTrigger(START);
  OnOnePress(CollectButton, this, {this, &HighRollersNotice::ClosePopup});
}

void HighRollersNotice::ClosePopup() {
  DestroyAfterOutro(Get<Animator>(), "Popup_ScaleUp_Outro");
}

void HighRollersWelcomePopup::initPopup(const AnyData& data) {
  // The lounge manager reads this time back to keep a day between two welcomes.
  Preferences::SetText(ConstPlayerPrefs::HIGH_ROLLERS_WELCOME_POPUP_DATETIME, DateTime(Clock::Utc()).ToText());
  HighRollersNotice::initPopup(data);
}
