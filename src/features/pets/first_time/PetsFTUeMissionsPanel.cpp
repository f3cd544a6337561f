/*
 * Shows the current mission next to a machine, in a side button and in a panel. Both redraw on the
 * service's update event and run a countdown to the end of the feature. The panel also turns
 * between mission and prize, and it speaks: CheckForBubble starts a routine that waits for an
 * empty pop-up queue and shows the mission's bubble, then a second routine waits for the game to
 * rest before the gameplay tutorial is loaded.
 */
#include "features/pets/first_time/PetsFTUeMissionsPanel.h"

#include "core/ConstPlayerPrefs.h"
#include "core/OfLogin.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "features/pets/first_time/PetsFTUeMissionCompletedPopup.h"
#include "kit/ShouldDoService.h"
#include "kit/TaskRow.h"
#include "records/ShownScene.h"
#include "slots/engine/SlotEvents.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

namespace Vora::Pets {

REGISTER_COMPONENT(PetsFTUeMissionsSideButton);
REGISTER_COMPONENT(PetsFTUeMissionsPanel);

namespace {

void ShowProgress(const Component& view, const PetsFTUeMissionTask& mission) {
  view.GetInChildren<TaskRow>(true)->Show(
      {.icon = IconOf(mission),
       .text = Missions().GetMissionDescriptionByID(mission.id, mission.num, 240, true),
       .progress = {mission.num, mission.numLeft},
       .isComplete = mission.isComplete});
}

// At a machine the button stays until its last word has been read.
void CountDown(const char* name, const Ref<Text>& label, Action<> onEnded = {}) {
  // Captures by value, because the timer calls it long after CountDown has returned. The delayed
  // call is bound to the present login instead of the view; it makes the service remove the side
  // button.
  auto end = [=] {
    label->Set("ENDED");
    onEnded();
    After(ShownScene::IsSlot() ? 5 : 0, {}, {PresentLogin::Get(), [] { Missions().OnFeatureTimerEnded(); }});
  };
  auto left = Missions().GetFeatureTimeLeft();
  // The time left is in milliseconds and never negative, so below 1 means that it has run out or
  // that no missions were fetched. Then the end comes at once, without a timer.
  if (left < 1) return end();
  TimerUtils::SetTimer({.timerName = name,
                        .timerType = TimerUtils::EVENT,
                        .timeLeftInterval = left,
                        .text = label,
                        .onTimerEnded = end,
                        .pauseOnDisable = true,
                        .amountOfTimeParams = 3});
}

bool IsQueueIdle() {
  return !PopupManager::AnyPopupsLeft();
}

}  // namespace

// ---- The side button

void PetsFTUeMissionsSideButton::OnStart() {
  // The event tells only of later changes, so the mission that the service already holds is drawn
  // by hand below.
  PetsFTUeService::OnUpdatedCurrentMissionTaskDataEvent.Add(this, &PetsFTUeMissionsSideButton::Show);
  Show(Missions().CurrentTaskData);
  CountDown("Pets FTUE Missions Side Button Timer", _timerText);
}

void PetsFTUeMissionsSideButton::Show(const Mission& mission) {
  if (mission) ShowProgress(*this, *mission);
}

void PetsFTUeMissionsSideButton::OnButtonClickedHandler() {
  // In the lobby there is no machine to show the panel beside, so the press leads to one first.
  ShownScene::IsLobby() ? PetsFTUeService::GoToSlotFTUeMissions() : SideButtonBase::OnButtonClickedHandler();
}

// ---- The panel

void PetsFTUeMissionsPanel::OnStart() {
  // One way out for two endings: the last mission collected, and the time run out.
  Action<> slideAway(this, [this] { closeButton->Press(); });
  PetsFTUeService::OnUpdatedCurrentMissionTaskDataEvent.Add(this, &PetsFTUeMissionsPanel::UpdateMissionUI);
  PetsFTUeService::OnCompletedAllMissionsEvent.Add(slideAway);
  SlotEvents::OnSlotReady.Add(this, &PetsFTUeMissionsPanel::CheckForBubble);
  UpdateMissionUI(Missions().CurrentTaskData);
  OfferPrizeAgain();
  SwitchFace(false);
  CountDown("Pets FTUE Missions Panel Timer", _timerText, [slideAway] {
    log::logMsg(LogLevel::Log, "Pets FTUE Missions Panel - Timer Ended");
    slideAway();
  });
}

// The lesson lies over everything, and is about the pet beside this machine.
void PetsFTUeMissionsPanel::OnDestroyed() {
  if (_tutorial) _tutorial->Destroy();
}

void PetsFTUeMissionsPanel::UpdateMissionUI(const Mission& mission) {
  if (!mission)
    return log::Error(
        "PetsFTUeMissionsPanel: Error in 'UpdateMissionUI' -> Trying to update UI with a NULL mission object!");
  ShowProgress(*this, *mission);
  ShowReward(*mission, _missionRewardImage, _missionRewardText);
  CheckForBubble();
}

// The prize was refused, and its pop-up closed.
void PetsFTUeMissionsPanel::OfferPrizeAgain() {
  // Covers a mission that is still waiting when the panel starts; others need no pop-up.
  if (auto& mission = Missions().CurrentTaskData; mission && mission->WaitsToBeCollected())
    New<OpenMissionCompletedPopupCommand>(mission)->SetPopupOpenState(SHOW_POPUP_STATE::ADD_POPUP).Execute();
}

void PetsFTUeMissionsPanel::SwitchFace(bool toMission) {
  // Drops a trigger that is still pending, so that one call can't turn the face twice.
  _missionAnimatorUI->ResetAllTriggers();
  _missionAnimatorUI->SetTrigger("Switch");
  _missionAnimatorUI->SetBool("Prize", !toMission);
  // Each turn books the next. SwitchFace(false) shows the prize and books SwitchFace(true) after
  // 3; that shows the mission and books SwitchFace(false) after 10, and so on.
  After(toMission ? 10 : 3, this, [=, this] { SwitchFace(!toMission); });
}

void PetsFTUeMissionsPanel::CheckForBubble() {
  auto& mission = Missions().CurrentTaskData;
  // Stops the waiting routine before any check can return, or the bubble of an earlier mission
  // could still come up after its successor.
  _speaking.Stop();
  if (!ShownScene::IsSlot() || !ShouldDoService::Instance().ShouldAutoOpenPetMissions()) return;
  if (!mission || mission->isComplete) return;
  // Every progress update passes here, so an id that has had its bubble stays silent. Ids below 0
  // get none.
  if (mission->uniqueId < 0 || viewedDynamicTextsBubbles.contains(mission->uniqueId)) return;
  _speaking = Start(this, SpeakWhenQueueIsIdle(mission->uniqueId));
}

Routine PetsFTUeMissionsPanel::SpeakWhenQueueIsIdle(int uniqueId) {
  co_await Until(IsQueueIdle);
  ShowBubble(uniqueId);
  _teaching.Stop();
  // A routine of its own: the next CheckForBubble stops only _speaking, and the wait for the
  // tutorial goes on.
  _teaching = Start(this, TeachWhenAtRest());
}

// Its shade would keep the player from a machine that spins by itself.
Routine PetsFTUeMissionsPanel::TeachWhenAtRest() {
  // Both must hold at the same moment, as a pop-up may arrive while the machine is still spinning.
  co_await Until([] { return IsQueueIdle() && neighbours::isGameAtRest(); });
  CheckForGameplayTutorial();
}

void PetsFTUeMissionsPanel::ShowBubble(int uniqueId) {
  auto text = Missions().GetMissionDynamicTextByID(uniqueId);
  Ref<Object> bubble = _dynamicTextBubbleAnimator->GetObject();
  // The end of an earlier bubble would otherwise hide this one too soon.
  _bubbleEnd.Kill();
  bubble->SetActive(!text.empty());
  if (text.empty()) return;
  // Noted only when there is a text, so an id without one is looked up again at the next check.
  viewedDynamicTextsBubbles.insert(uniqueId);
  _dynamicTextBubbleText->Set(text);
  _dynamicTextBubbleAnimator->SetTrigger("Start");
  _bubbleEnd = After(TEXT_BUBBLE_DURATION, this, [this, bubble] {
    _dynamicTextBubbleAnimator->SetTrigger("End");
    // The second stage takes over the same job, so Kill() above reaches whichever stage is
    // pending. The object stays active for the length of a clip, which leaves the End animation
    // time to play.
    _bubbleEnd =
        After(_dynamicTextBubbleAnimator->ClipLength("TextBubble_Intro"), this, [bubble] { bubble->SetActive(false); });
  });
}

void PetsFTUeMissionsPanel::CheckForGameplayTutorial() {
  // Who has seen only the first part still gets the tutorial.
  bool hasSeenBoth = Preferences::Has(ConstPlayerPrefs::PETS_GAMEPLAY_TUTORIAL_FIRST_PART) &&
                     Preferences::Has(ConstPlayerPrefs::PETS_GAMEPLAY_TUTORIAL_SECOND_PART);
  if (hasSeenBoth || !Missions().ShouldDisplayGameplayTutorial()) return;
  auto show = [this](Ref<Object> original) {
    // A second load may be asked for before the first is answered; only the first copy is kept.
    if (!_tutorial) _tutorial = Object::Copy(original, PopupManager::GetCanvas(PopupType::MainCanvas));
  };
  PetsFTUeService::LoadPrefab("PetsRoom_GameplayTutorial", {this, show},
                              [] { log::Error("PetsFTUeMissionsPanel: Failed To Load Gameplay Tutorial Bundle"); });
}

}  // namespace Vora::Pets
