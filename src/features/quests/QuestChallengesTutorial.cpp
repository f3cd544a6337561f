/*
 * Lifts registered controls above the shade at their step and lowers them when the step closes,
 * while the base class leads through the parts.
 */
#include "features/quests/QuestChallengesTutorial.h"

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "features/quests/QuestTools.h"

namespace Vora::Features::QuestChallenges {

REGISTER_COMPONENT(QuestChallengesTutorial);
REGISTER_COMPONENT(QuestChallengesInformationPopup);

void QuestChallengesTutorial::OnCreated() {
  for (auto& text : GetObject().GetAllInChildren<Text>(true)) FillCurrencyName(text);
  Begin(tutorialParts, ConstPlayerPrefs::QUEST_CHALLENGES_TUTORIAL, 0.5f);
}

void QuestChallengesTutorial::AddTutorialGameObject(Ref<Object> object, int step, Action<> stepCallback) {
  // Several objects may share a step; they are raised in the order in which they were added.
  tutorialGameObjectsList.push_back({std::move(object), std::move(stepCallback), step});
}

void QuestChallengesTutorial::OnStepOpened(int step) {
  for (auto& each : tutorialGameObjectsList) {
    // An object that is gone is passed over, and its callback does not run.
    if (each.TutorialStep != step || !each.object) continue;
    Raise(*each.object);
    each.stepCallback();
  }
}

void QuestChallengesTutorial::OnStepClosed(int step) {
  for (auto& each : tutorialGameObjectsList)
    if (each.TutorialStep == step && each.object) Lower(*each.object);
}

void QuestChallengesTutorial::OnSkipped() {
  // The market looks for this same key, so skipping here also spares the player its hint.
  Preferences::SetInt(ConstPlayerPrefs::QUEST_CHALLENGES_MARKET_TUTORIAL, 1);
}

void QuestChallengesTutorial::OnDisabled() {
  // The tutorial may be disabled in the middle of a step, so controls of all steps are lowered
  // before the end is announced.
  for (auto& each : tutorialGameObjectsList)
    if (each.object) Lower(*each.object);
  OnTutorialEnded();
}

void QuestChallengesInformationPopup::OnEnabled() {
  if (_texts.empty())
    log::Error("QuestChallengesInformationPopup Missing texts references in quest information popup!");
  for (auto& text : _texts) FillCurrencyName(text);
}

}  // namespace Vora::Features::QuestChallenges
