/*
 * Fills the ticket's second tab whenever its refresh event is raised. It first shows the task the
 * model already holds, so that the tab is not empty, and then sends a command whose answer renews
 * the task's text and time. The machines are set once for each refresh, from the model, and the
 * answer does not change them. Without a task or time left, OnTimerEnded clears the machines and
 * hides the timer.
 */
#include "features/teams/ticket/TeamsRecommendedSlotsTab.h"

#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "features/teams/TeamsCommands.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"
#include "player/prizes/IconsManager.h"
#include "slots/engine/Slot.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbyStage.h"

using namespace Teams;

REGISTER_COMPONENT(TeamsRecommendedSlotsTab);

void TeamsRecommendedSlotsTab::OnCreated() {
  Events().RefreshRecommendedSlotsTabView.AddListener(
      {this, &TeamsRecommendedSlotsTab::RefreshRecommendedSlotsTabViewHandler});
}

void TeamsRecommendedSlotsTab::RefreshRecommendedSlotsTabViewHandler() {
  auto* task = Model().GetUserTask();
  if (!task) return OnTimerEnded();
  SetRecommendedSlots(*task);
  ShowTask(*task);
  auto update = [this](std::shared_ptr<GetActiveTaskResponseData> answer) {
    auto& own = answer->personalTeamChallenges;
    // An answer without a task leaves what is already shown.
    if (own && !own->tasksList.empty()) ShowTask(own->tasksList.front());
  };
  New<GetActiveTaskCommand>()->WithResponseHandler({this, update}).Execute();
}

void TeamsRecommendedSlotsTab::SetRecommendedSlots(const TeamsTaskData& task) {
  auto machines = Model().GetRecommendedSlotsIdsByTaskId(task.id);
  // With nothing recommended the tab still offers one machine.
  if (machines.empty()) machines = {UsualMachine};
  // The old tiles go first, or each refresh would add its own to them.
  _recommendedSlotsContainer->DestroyChildren();
  for (int machine : machines) AddSlotIcon(machine);
}

void TeamsRecommendedSlotsTab::AddSlotIcon(int machine) {
  auto original = LobbyStage::GetSlotIconObject();
  auto entry = LobbyStage::GetSlotDataById(ToText(machine));
  // A machine that lacks a tile to copy or an entry in the lobby is passed over, and the others
  // still appear.
  if (!original || !entry) return;
  auto icon = Object::Copy(original, _recommendedSlotsContainer);
  icon->BindData(entry, {.includeJackpot = true, .includeSlotHunt = true});

  auto button = icon->GetLobbySlotButton();
  // The machine being played loses its tile's usual handlers. This must come before the handler
  // below is added, as that one has to stay.
  if (Slot::instance && Slot::instance->gameId == machine) {
    button->OnTemplatePress.RemoveAll();
    button->OnPress.RemoveAll();
  }
  // The first tap may only download the machine: then its tile stays, and shows how far it is.
  button->OnPress.Add([icon] {
    if (icon->IsStored()) Events().OnRecommendedSlotIconClicked.Invoke();
  });
}

void TeamsRecommendedSlotsTab::ShowTask(const TeamsTaskData& task) {
  _taskIcon->SetSprite(IconsManager::Instance->GetMissionSpriteByID(task.id, task.iconVar));
  _taskDescription->Set(task.title + task.text);
  _taskTimerText->GetObject().Parent()->SetActive(true);
  bool runs = _countdown.Run({.timerName = "Teams Recommended Slots Tab Task Timer",
                              .timerType = TimerUtils::SHORT,
                              .timeLeftInterval = MillisecondsUntil(task.endDate),
                              .text = _taskTimerText,
                              .onTimerEnded = {this, &TeamsRecommendedSlotsTab::OnTimerEnded},
                              .pauseOnDisable = true});
  // Undoes the line that shows the timer when the countdown does not run, and removes the machines
  // as well.
  if (!runs) OnTimerEnded();
}

void TeamsRecommendedSlotsTab::OnTimerEnded() {
  _taskTimerText->GetObject().Parent()->SetActive(false);
  _recommendedSlotsContainer->DestroyChildren();
}
