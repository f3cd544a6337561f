/*
 * Keeps the ticket's tiles and rows in step with the team's tasks. A row's SetTasks hands the
 * tasks out to its tiles, and a tile remembers just the id; later events make it read the task
 * anew from the model. The row hears of completed missions too, and checks its tiles' ids to see
 * whether the whole line is done. A completed tile also sends points flying to the ticket, and the
 * currency display is updated when they land.
 */
#include "features/teams/ticket/TeamTask.h"

#include "core/log.h"
#include "features/teams/TeamsLooks.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"
#include "features/teams/ticket/TeamTicketContainer.h"
#include "player/balance/PlayItemFlyEffectCommand.h"
#include "player/prizes/IconsManager.h"
#include "ui/Utils.h"

namespace Vora::Features::Teams {
namespace {

// Shared by tiles and lines, so that their amounts count up over the same time.
constexpr double SecondsOfUpgradeCount = 3;

}  // namespace

REGISTER_COMPONENT(TeamTask);
REGISTER_COMPONENT(TeamTasksRowContainer);

// ---- A tile

void TeamTask::OnCreated() {
  _button->OnPress.Add(this, [this] { _taskWidget->ToggleWidget(); });
  // These two events reach Refresh without an id, so a tile refreshes whichever task changed. The
  // two mission events below are filtered by id in their handlers.
  Events().UserStartedTask.AddListener({this, &TeamTask::Refresh});
  Events().UserEndedTask.AddListener({this, &TeamTask::Refresh});
  Service().OnMissionProgressEvent.Add(this, &TeamTask::OnMissionProgressEventHandler);
  Service().OnMissionCompletedEvent.Add(this, &TeamTask::OnMissionCompletedEventHandler);
}

void TeamTask::OnMissionProgressEventHandler(int id) {
  if (id == _uniqueTaskId) Refresh();
}

void TeamTask::OnMissionCompletedEventHandler(int id) {
  if (id != _uniqueTaskId) return;
  Refresh();
  PlayCompleteAnimation();
}

void TeamTask::Refresh() {
  auto* task = Model().GetTaskData(_uniqueTaskId);
  // If the model doesn't know the id, the tile keeps its present look.
  if (!task) return;
  UpdateTaskState(*task);
  UpdateTaskUI(*task);
}

void TeamTask::UpdateTaskUI(const TeamsTaskData& task) {
  // This is where a tile is tied to its task. UpdateTaskState doesn't store the id, so calling
  // that alone would leave the tile deaf to the task's mission events.
  _uniqueTaskId = task.uniqueTaskId;
  _taskWidget->SetWidget(task);
  _taskIcon->SetSprite(IconsManager::Instance->GetMissionSpriteByID(task.id, task.iconVar));
  // Equal ends and no duration put the amount up at once, without counting.
  CountUp(_winAmountText, task.pointsReward, task.pointsReward, 0);
  Utils::TweenImageFillEffect(_progressImage, ShareDone(task), 1);
}

void TeamTask::UpdateTaskState(const TeamsTaskData& task) {
  // A complete task that isn't collected yet still counts as running: with startedTaskUserId 7 it
  // shows "InProgress" and the face of member 7. Once collected, it shows completedTaskUserId
  // instead.
  bool isDone = task.isComplete && task.isCollected;
  int memberId = isDone ? task.completedTaskUserId : task.startedTaskUserId;
  Get<Animator>()->SetTrigger(isDone ? "Completed" : memberId == 0 ? NEUTRAL : "InProgress");
  if (memberId != 0) UpdateTaskTeamMember(memberId);
}

void TeamTask::UpdateTaskTeamMember(int userId) {
  auto* member = Model().IsUserInTeam() ? Model().GetTeamMemberData(userId) : nullptr;
  ShowFace(_userProfileIcon, userId, member ? member->avatar : "");
  _taskWidget->SetMemberName(member ? member->name : "Unknown User");
}

// Doesn't store the id, so the tile should already hold this task.
void TeamTask::SetNewRunningPointsValue(const TeamsTaskData& task) {
  _taskWidget->SetWidget(task);
  CountUp(_winAmountText, 0, task.pointsReward, SecondsOfUpgradeCount);
}

void TeamTask::PlayCompleteAnimation() {
  auto ticket = GetInParents<TeamTicketContainer>();
  // Outside a ticket there is no target, so both the flight and the currency update that follows
  // it are skipped.
  if (!ticket) return;
  // The callback copies the id because the tile may have been reset or given another task by the
  // time the points land.
  New<PlayItemFlyEffectCommand>()
      ->WithSprite(IconsManager::Instance->GetTeamsPointsSprite())
      .WithOriginTransform(_currencyImage->GetObject())
      .WithTargetTransform(ticket->GetCurrencyTargetTransform())
      .WithDeltaAmount(30)
      .WithScale(3)
      .WithDoneCallback([id = _uniqueTaskId] { New<TeamsUpdateCurrencyUICommand>()->WithTaskData(id).Execute(); })
      .Execute();
}

void TeamTask::ResetTask() {
  _uniqueTaskId = TeamsModel::NoTask;
  _taskWidget->ResetWidget();
  Get<Animator>()->SetTrigger(NEUTRAL);
  _progressImage->SetFill(0);
}

// ---- A row

void TeamTasksRowContainer::OnCreated() {
  // The mission's id is ignored, since the check looks at the row's tiles itself.
  Service().OnMissionCompletedEvent.Add(this, [this](int) { CheckIsLineCompletedNow(); });
}

void TeamTasksRowContainer::SetTasks(const Tasks& tasks) {
  if (_teamTasksArray.empty())
    return log::Error("TeamTasksRowContainer: Can't set tasks since 'TeamTaskArray' is empty!");
  // Three tiles and two tasks leave the third tile hidden and reset; tasks beyond the last tile
  // are not shown. The reset matters, as an old id would still be counted by IsLineCompleted.
  for (size_t i = 0; i < _teamTasksArray.size(); ++i) {
    auto& tile = *_teamTasksArray[i];
    tile.GetObject().SetActive(i < tasks.size());
    if (i >= tasks.size()) {
      tile.ResetTask();
      continue;
    }
    tile.UpdateTaskState(tasks[i]);
    tile.UpdateTaskUI(tasks[i]);
  }
  // Must follow the loop, which gives the tiles their ids. A line that is already done gets
  // "Completed" here, so CheckIsLineCompletedNow won't play "CompleteNow" for it.
  _isLineCompleted = IsLineCompleted();
  _lineAnimator->SetTrigger(_isLineCompleted ? "Completed" : "InProgress");
}

bool TeamTasksRowContainer::IsLineCompleted() const {
  std::vector<int> ids;
  for (auto& tile : _teamTasksArray)
    if (tile->UniqueTaskId() != TeamsModel::NoTask) ids.push_back(tile->UniqueTaskId());
  return Model().IsLineCompleted(ids);
}

void TeamTasksRowContainer::CheckIsLineCompletedNow() {
  if (_isLineCompleted || !IsLineCompleted()) return;
  // Set before the delay, so another completed mission in the meantime can't start the animation
  // twice.
  _isLineCompleted = true;
  After(LINE_COMPLETION_ANIMATION_DELAY, this, [this] { _lineAnimator->SetTrigger("CompleteNow"); });
}

float TeamTasksRowContainer::GetLineCompletionAnimationDuration() const {
  // Counts from the moment of completion, so the delay is included: a clip of 1.5 seconds gives
  // 3.5.
  return _lineAnimator->ClipLength("LineReward_Completed") + LINE_COMPLETION_ANIMATION_DELAY;
}

void TeamTasksRowContainer::SetRowTasksNewRunningPointsValues(const Tasks& tasks) {
  if (_teamTasksArray.empty())
    return log::Error(
        "TeamTasksRowContainer: Can't set row tasks new running points value since 'TeamTaskArray' is empty!");
  // Stops at the shorter list: five tasks on three tiles update three.
  for (size_t i = 0; i < std::min(tasks.size(), _teamTasksArray.size()); ++i)
    _teamTasksArray[i]->SetNewRunningPointsValue(tasks[i]);
}

void TeamTasksRowContainer::SetLineNewRunningPointsValue(int points) {
  CountUp(_winAmountText, 0, points, SecondsOfUpgradeCount);
}

void TeamTasksRowContainer::ResetRow() {
  // Cleared so that the row can celebrate its next set of tasks.
  _isLineCompleted = false;
  _lineAnimator->SetTrigger("InProgress");
  for (auto& tile : _teamTasksArray) tile->ResetTask();
}

}  // namespace Vora::Features::Teams
