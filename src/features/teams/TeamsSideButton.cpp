/*
 * Keeps a side-bar button in step with the player's team task, and a widget that the button opens.
 * Events about the task, its progress and the season's end lead to TeamsSideButton::UpdateUI,
 * which reads the model anew and hands the task, or null, to the bar, the countdown and the
 * widget. RunningTask decides for the look and for the click whether there is a task. The widget
 * listens to the slot's bet by itself and opens when the bet crosses the qualifying limit.
 * InitButton has to run first, as it empties the bar and adds the listeners.
 */
#include "features/teams/TeamsSideButton.h"

#include "core/NumberText.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "features/teams/OpenTeamsPopups.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"
#include "records/ShownScene.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/BetWeightService.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"

using namespace Teams;

REGISTER_COMPONENT(TeamsSideButtonWidget);
REGISTER_COMPONENT(TeamsSideButton);

namespace {

// A task ends with its time, of which the server may tell later, and with the season.
const TeamsTaskData* RunningTask() {
  auto* task = Model().IsSeasonActive() ? Model().GetUserTask() : nullptr;
  // A task without an end date doesn't run out here. A completed one still counts as running until
  // its time or the season ends, so its progress stays in view.
  bool isOver = task && task->endDate && MillisecondsUntil(task->endDate) <= 0;
  return isOver ? nullptr : task;
}

}  // namespace

// ---- The button

void TeamsSideButton::InitButton(const Click&, const Click& additionalCallback, const std::string& imageURL) {
  // The caller's first callback is dropped, and the press goes to OnTeamsSideButtonClicked in its
  // place.
  SideButtonBase::InitButton({this, &TeamsSideButton::OnTeamsSideButtonClicked}, additionalCallback, imageURL);
  InitTaskProgressUI();
  UpdateUI();
  RegisterEventListeners();
}

void TeamsSideButton::InitTaskProgressUI() {
  _missionProgressionImage->SetFill(0);
  _missionProgressCompletedCanvasGroup->SetAlpha(0);
}

void TeamsSideButton::RegisterEventListeners() {
  for (auto* event : {&Events().TaskInProgressByUser, &Events().NoTaskInProgressByUser, &Events().UserEndedTask})
    event->AddSingle({this, &TeamsSideButton::UpdateUI});
  // The number that comes with the event isn't used: UpdateUI takes the progress from the model.
  Service().OnMissionProgressEvent.AddOnly(this, [this](int) { UpdateUI(); });
  OnSeasonEnd(this, {this, &TeamsSideButton::UpdateUI});
  raiseYourBet->ShowWhile([] {
    auto* task = RunningTask();
    return task && !task->isComplete && !TeamsSideButtonWidget::IsBetQualified();
  });
}

void TeamsSideButton::UpdateUI() {
  auto* task = RunningTask();
  if (!task) {
    // _uniqueTaskId still names the task shown before. If that one was completed, its countdown is
    // just stopped; if not, or if the model doesn't know it, Finish runs before OnNoActiveTaskData
    // calls Stop.
    auto* last = Model().GetTaskData(_uniqueTaskId);
    bool isDone = last && last->isComplete;
    if (!isDone) _countdown.Finish();
    return OnNoActiveTaskData();
  }
  _uniqueTaskId = task->uniqueTaskId;
  _teamsWidget->InitWidget(task);
  UpdateTaskUI(*task);
  SetTaskSideButtonTimer();
}

void TeamsSideButton::OnNoActiveTaskData() {
  _countdown.Stop();
  ToggleTimer(false);
  _teamsWidget->InitWidget(nullptr);
  _progressBarObject->SetActive(false);
}

void TeamsSideButton::UpdateTaskUI(const TeamsTaskData& task) {
  _progressBarObject->SetActive(true);
  // What is done is derived: num 50 with numLeft 20 makes 30 of 50.
  _missionProgressionText->Set(Utils::ToNumberFormatted(task.num - task.numLeft, 3) + " / " +
                               Utils::ToNumberFormatted(task.num, 3));
  raiseYourBet->Check();
  SetProgressBar(ShareDone(task));
  Tween::Fade(_missionProgressCompletedCanvasGroup, task.isComplete ? 1.f : 0.f, 0.2);
}

void TeamsSideButton::SetProgressBar(float share) {
  _filling.Kill();
  Sequence filling(this);
  // A share no greater than the shown one, as after a change of task, empties the bar first: from
  // 0.6 to 0.25 it falls to 0 and then rises to 0.25, while from 0.25 to 0.6 it just rises.
  if (share <= _missionProgressionImage->Fill()) filling.Append(Tween::Fill(_missionProgressionImage, 0, 0.1));
  _filling = filling.Append(Tween::Fill(_missionProgressionImage, share, 0.2));
}

void TeamsSideButton::SetTaskSideButtonTimer() {
  std::int64_t left = Service().GetCurrentActiveTaskTimeLeft();
  if (left <= 0) return;
  CreateTimerObject();
  if (!sideButtonTimer) return;
  _countdown.Run({.timerName = "Teams Side Button Timer",
                  .timerType = TimerUtils::EVENT,
                  .timeLeftInterval = left,
                  .text = sideButtonTimer->GetTimerTextComp(),
                  .onTimerEnded = {this, &TeamsSideButton::OnTimeUp},
                  .includeDays = true,
                  .pauseOnDisable = true,
                  .amountOfTimeParams = 2});
}

// What was done for the task is lost, and the player is looking at the reels.
void TeamsSideButton::OnTimeUp() {
  // Goes first, as it puts the widget into HelpYourTeam mode before TellTimeIsUp opens it.
  OnNoActiveTaskData();
  if (ShownScene::IsSlot() && Model().IsSeasonActive()) _teamsWidget->TellTimeIsUp();
}

// After a season there is no task to pick: the team's home tells that it is over.
void TeamsSideButton::OnTeamsSideButtonClicked(SideButtonBase&) {
  using enum TeamsSideButtonWidget::WidgetMode;
  if (ShownScene::IsLobby() || !Model().IsSeasonActive()) return New<OpenTeamsMainScreenCommand>()->Execute();
  _teamsWidget->ToggleWidgetOnClick(RunningTask() ? TaskInProgress : HelpYourTeam);
}

// ---- The widget

void TeamsSideButtonWidget::InitWidget(const TeamsTaskData* task) {
  // Runs again with each UpdateUI, so these subscriptions must not pile up: one change of bet
  // should lead to one OnBetChanged.
  Slot::OnInitializing.AddOnly(this, &TeamsSideButtonWidget::OnBetChanged);
  Slot::OnChangedBet.AddOnly(this, &TeamsSideButtonWidget::OnBetChanged);
  ShowMode(task ? WidgetMode::TaskInProgress : WidgetMode::HelpYourTeam);
  if (!task) return;
  _taskHeadlineText->Set(TASK_IN_PROGRESS);
  _taskDescriptionText->Set(task->title + task->text);
  _amountText->Set(ToText(task->pointsReward));
}

void TeamsSideButtonWidget::ToggleWidgetOnClick(WidgetMode mode) {
  if (isWidgetOpen) return closeWidget();
  OpenWithPlea();
  SetMinBetLock();
  ShowMode(mode);
}

void TeamsSideButtonWidget::OpenWithPlea() {
  // An open widget keeps its text, so a change of bet doesn't put the plea over "Time's up!".
  if (!isWidgetOpen) plea->Set(PLEA);
  openWidget();
}

void TeamsSideButtonWidget::TellTimeIsUp() {
  plea->Set("Time's up!");
  openWidget();
}

void TeamsSideButtonWidget::ShowMode(WidgetMode mode) {
  _helpYourTeamButton->SetInteractable(true);
  TaskInProgressUI->SetActive(mode == WidgetMode::TaskInProgress);
  HelpYourTeamUI->SetActive(mode == WidgetMode::HelpYourTeam);
}

bool TeamsSideButtonWidget::IsBetQualified() {
  auto& slot = Slot::instance;
  // With nothing to compare, the bet counts as qualified, and no lock shows.
  if (!slot || !slot->Settings) return true;
  auto& weights = BetWeightService::Instance();
  auto& albumBets = slot->Settings->albumsQulifiedBets;
  if (!weights.IsInitialized && albumBets.empty()) return true;
  // The check above keeps min from getting an empty list. Bets of 500, 200 and 1000 give 200: a
  // bet of 200 qualifies, one of 100 doesn't.
  std::int64_t least = weights.IsInitialized ? weights.GetTeamsQualifiedBet() : std::ranges::min(albumBets);
  return least < 1 || slot->refs.credits->getCurrentBet() >= least;
}

bool TeamsSideButtonWidget::SetMinBetLock() {
  auto state = IsBetQualified() ? WidgetLockState::Open : WidgetLockState::Locked;
  _raiseYourBetLockLabel->SetActive(state == WidgetLockState::Locked);
  return std::exchange(_previousLockState, state) != state;
}

void TeamsSideButtonWidget::OnBetChanged() {
  // SetMinBetLock stands last because it changes the label and the stored state. A raise that
  // stays on the same side of the limit returns false and doesn't open the widget.
  if (ShownScene::IsSlot() && Slot::instance && Model().IsSeasonActive() && SetMinBetLock()) OpenWithPlea();
}

void TeamsSideButtonWidget::OnHelpYourTeamButtonClicked() {
  AfterPress(_helpYourTeamButton, this, [] { New<OpenTeamsMainScreenCommand>()->Execute(); });
}
