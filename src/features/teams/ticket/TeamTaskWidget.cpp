/*
 * Runs one task's card: fills it from the task's data, picks the part that fits the task's state,
 * and keeps its countdown. SetWidget stores the task's id, and the state is looked up in the model
 * by that id whenever it is needed. Opening and closing both go through SetOpen, which raises an
 * event shared by the cards, so that one opening closes the others. Starting and quitting go
 * through the service, and the card moves on when the answer comes.
 */
#include "features/teams/ticket/TeamTaskWidget.h"

#include "core/Replaced.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "features/teams/OpenTeamsPopups.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"
#include "kit/OnePress.h"
#include "kit/PlayerWaits.h"

namespace Vora::Features::Teams {

REGISTER_COMPONENT(TeamTaskWidget);

void TeamTaskWidget::OnCreated() {
  _startTaskButton->OnPress.Add(this, &TeamTaskWidget::StartTask);
  OnOnePress(_endTaskButton, this, {this, &TeamTaskWidget::AskBeforeQuitting});
  OnOnePress(_recommendedSlotsButton, this, {this, &TeamTaskWidget::ShowRecommendedSlots});
  // The event is static, so a card hears its own opening as well and has to tell itself apart by
  // address.
  OnWidgetOpenEvent.Add(this, &TeamTaskWidget::OnWidgetOpenEventHandler);
}

void TeamTaskWidget::OnWidgetOpenEventHandler(TeamTaskWidget& opened) {
  if (&opened != this) SetOpen(false);
}

void TeamTaskWidget::SetWidget(const TeamsTaskData& task) {
  // exchange returns the former id: a card open for task 5 closes when it is given task 7, but
  // stays open when 5 is only refreshed. The new id must be in place before SetWidgetState looks
  // it up.
  if (std::exchange(_uniqueTaskId, task.uniqueTaskId) != task.uniqueTaskId) SetOpen(false);
  _taskDescriptionText->Set(task.title + task.text);
  _winAmountText->Set(ToText(task.pointsReward, "N0"));
  SetWidgetState();
  SetTimer(task);
}

void TeamTaskWidget::SetMemberName(const std::string& name) {
  for (auto& label : {_taskInProgressUserName, _taskCompletedUserName}) {
    // The first Set overwrites the placeholder, so the caption is kept at the first call. Later
    // names are put into that copy; the label itself no longer holds "{Name}".
    std::string caption = _captions.try_emplace(label.Get(), label->Value()).first->second;
    label->Set(Replaced(caption, "{Name}", name));
  }
}

void TeamTaskWidget::ResetWidget() {
  _uniqueTaskId = TeamsModel::NoTask;
  _countdown.Stop();
  SetOpen(false);
}

void TeamTaskWidget::SetOpen(bool isOpen) {
  // Asking for the state it already has ends here, so neither the animation nor the event is
  // repeated.
  if (std::exchange(_isOpen, isOpen) == isOpen) return;
  auto animator = Get<Animator>();
  // Drops a "Start" or "End" still waiting from a quick earlier toggle, so that only the latest
  // one plays.
  animator->ResetAllTriggers();
  animator->SetTrigger(isOpen ? "Start" : "End");
  auto group = Get<FadeGroup>();
  group->interactable = group->takesTouches = isOpen;
  if (!isOpen) return;
  // The model may have changed since SetWidget, so the state is read anew at each opening.
  SetWidgetState();
  OnWidgetOpenEvent(*this);
}

void TeamTaskWidget::SetWidgetState() {
  using enum TaskState;
  TaskState state = Model().GetTaskState(_uniqueTaskId);
  // A task that is not available shares the part for starting, with its button locked and the busy
  // text shown.
  _taskPendingStartContainer->SetActive(state == PendingStart || state == NotAvailable);
  _taskInProgressContainer->SetActive(state == InProgress);
  _taskInProgressByOtherContainer->SetActive(state == InProgressByOther);
  _taskCompletedContainer->SetActive(state == Completed);
  _startTaskButton->SetInteractable(state == PendingStart);
  _busyText->SetActive(state == NotAvailable);
  _endTaskButton->SetInteractable(state == InProgress);
  _recommendedSlotsButton->SetInteractable(state == InProgress);
}

// ---- Its time

void TeamTaskWidget::SetTimer(const TeamsTaskData& task) {
  _taskTimerText->GetObject().Parent()->SetActive(!task.isComplete);
  _taskTimerText->Set(Format("{0}m 00s", task.taskDurationMinutes));
  if (task.isComplete) return _countdown.Stop();
  if (task.startedTaskUserId == 0) return _countdown.Finish();
  bool isOwn = task.startedTaskUserId == TeamsModel::UserId();
  // The words are copied, since the task is only a reference and may be gone when the time is up.
  auto tellTimeIsUp = [this, words = task.title + task.text] { TellTimeIsUp(words); };
  // Only the player who started the task gets the message at its end; for a mate's task the
  // callback is empty.
  _countdown.Run({.timerName = "Team Task Timer",
                  .timerType = TimerUtils::SHORT,
                  .timeLeftInterval = MillisecondsUntil(task.endDate),
                  .text = _taskTimerText,
                  .onTimerEnded = isOwn ? Action<>(this, tellTimeIsUp) : Action<>(),
                  .pauseOnDisable = true});
}

void TeamTaskWidget::TellTimeIsUp(const std::string& task) {
  AnnounceNext({.HeadlineText = "TIME'S UP!",
                .DescriptionText = "You can no longer complete the " + task + " task.\nPick a new one.",
                .GreenButtonText = "PICK A TASK",
                .OnGreenButtonClickedCallback = [] { Events().OnRequestTeamsDataUpdate.Invoke(); }});
}

// ---- Its buttons

void TeamTaskWidget::StartTask() {
  // After ResetWidget there is no task, and a press sends nothing. The wait object is held by the
  // callback and lives as long as it does.
  if (_uniqueTaskId != TeamsModel::NoTask)
    Service().StartTeamTask(_uniqueTaskId, {this, [this, wait = PlayerWaits()] { OnStartAnswered(); }});
}

void TeamTaskWidget::OnStartAnswered() {
  // The state in the model decides: if the start did not go through, the card stays as it is.
  if (Model().GetTaskState(_uniqueTaskId) == TaskState::InProgress) ShowRecommendedSlots();
}

void TeamTaskWidget::AskBeforeQuitting() {
  _endTaskButton->SetInteractable(true);  // the question covers it, and may be dropped
  Announce({.HeadlineText = "QUIT TASK?",
            .DescriptionText = "Are you sure you want to quit current task?",
            .GreenButtonText = "QUIT",
            .RedButtonText = "CANCEL",
            .OnGreenButtonClickedCallback = {this, &TeamTaskWidget::QuitTask}});
}

void TeamTaskWidget::QuitTask() {
  // Locked until the answer, so that a second press sends no second request; SetWidgetState then
  // sets it by the state.
  _endTaskButton->SetInteractable(false);
  Service().EndTeamTask(_uniqueTaskId, {this, [this, wait = PlayerWaits()] { OnUserEndedTaskHandler(); }});
}

void TeamTaskWidget::OnUserEndedTaskHandler() {
  // Otherwise the countdown could run on to its end and announce a task that was already quit.
  _countdown.Stop();
  SetWidgetState();
  Events().OnRequestTeamsDataUpdate.Invoke();
}

void TeamTaskWidget::ShowRecommendedSlots() {
  SetOpen(false);
  OnShowRecommendedSlotsTabEvent();
}

}  // namespace Vora::Features::Teams
