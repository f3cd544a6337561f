/*
 * Keeps the state of the player's team and works out what each answer or push has changed. The
 * update methods store the new data, compare it with the old and then raise events, so that
 * listeners find the new state. Tasks are looked up in the current ticket and, for some questions,
 * in the previous one. UpdateTeamLoginData also notices a change of account and drops what
 * belonged to the one before.
 */
#include "features/teams/TeamsModel.h"

#include "core/log.h"
#include "features/teams/ChatService.h"
#include "features/teams/TeamsService.h"
#include "records/GameState.h"
#include "records/User.h"

namespace Teams {
namespace {

// The result points into the ticket's own list, so writing through it changes the ticket, and
// replacing the list makes it invalid.
TeamsTaskData* FindTask(const TeamsModel::Ticket& ticket, const auto& isWanted) {
  if (!ticket) return nullptr;
  auto found = std::ranges::find_if(ticket->tasksList, isWanted);
  return found == ticket->tasksList.end() ? nullptr : &*found;
}

TeamsTaskData* TaskOf(const TeamsModel::Ticket& ticket, int uniqueTaskId) {
  return FindTask(ticket, [=](auto& task) { return task.uniqueTaskId == uniqueTaskId; });
}

bool IsRunByPlayer(const TeamsTaskData& task) {
  return task.startedTaskUserId == TeamsModel::UserId() && !task.isComplete;
}

bool IsDone(const TeamsTaskData& task) {
  return task.isComplete && task.isCollected;
}

}  // namespace

// Negative once the end has passed. A date without a zone is read as UTC.
TimeSpan TimeUntil(const DateTime& end) {
  return end.Utc(DateTime::Unmarked::IsUtc) - Clock::Utc();
}

// ---- Answers and pushes

void TeamsModel::UpdateTeamLoginData() {
  // The exchange stores the new id and yields the old one. ForgetTeam leaves UserTeamData alone,
  // so it is cleared here.
  if (std::exchange(_accountId, UserId()) != UserId()) {
    ForgetTeam();
    UserTeamData = nullptr;
  }
  TeamsLoginData = GameState::user ? GameState::user->teamData : nullptr;
  if (TeamsLoginData) UpdatePenaltyEndDate(TeamsLoginData->penaltyEndDate);
}

void TeamsModel::UpdateTeamData(const Shared<Teams::TeamData>& team) {
  // The team's total and the player's own points, each -1 when missing. Going from 100 and 20 to
  // 130 and 20 raises only the event for the team's total.
  auto points = [this] { return std::pair(GetCurrentCurrencyAmount(), OwnMember() ? OwnMember()->points : -1); };
  auto before = points();
  auto last = std::exchange(TeamData, team);
  if (last && team && last->_id == team->_id) JoinChats(last->chat);
  auto after = points();
  if (before.first != after.first) Events().OnUpdatedTeamTotalPointsAmount.Invoke();
  if (before.second != after.second) Events().OnUpdatedUserPointsAmount.Invoke();
}

// Chat comes over the socket, the team over HTTP: either may be first.
void TeamsModel::JoinChats(std::vector<TeamChatMessageData> heard) {
  // After the swap the team has the messages known so far, and heard has those of the answer. If A
  // and B were known and the answer brings A and C, the list keeps A and B, and C goes to the chat
  // service as if it had been pushed.
  std::swap(TeamData->chat, heard);
  for (auto& message : heard)
    if (!HasHeard(message)) ChatService::Instance().OnUpdateTeamChatSocketReceived(message);
}

bool TeamsModel::HasHeard(const TeamChatMessageData& message) const {
  auto isIt = [&](const TeamChatMessageData& heard) {
    bool hasId = !message.uniqID.empty();
    // An id decides alone. Two messages without one are the same if text and date agree.
    return heard.uniqID == message.uniqID &&
           (hasId || std::tie(heard.text, heard.date) == std::tie(message.text, message.date));
  };
  return TeamData && std::ranges::any_of(TeamData->chat, isIt);
}

void TeamsModel::UpdateUserTeamData(const Shared<Teams::UserTeamData>& standing) {
  if (!standing) return;  // it stays as it was last told
  UserTeamData = standing;
  // The login data sets this date too; whichever comes last counts.
  UpdatePenaltyEndDate(standing->penaltyEndDate);
}

void TeamsModel::UpdateTeamChallengesData(const Ticket& current, const Ticket& deleted) {
  // If no deleted ticket is given, the one shown until now is the previous one. It has to be read
  // before it is replaced below.
  Ticket previous = deleted ? deleted : _allTeamChallengesDataForUI;
  _previousAllTeamChallengesDataForUI = previous;
  _allTeamChallengesDataForUI = current;

  bool hadTask = FindTask(previous, IsRunByPlayer), hasTask = IsUserTaskInProgress();
  // Two collected tasks followed by a ticket of two count as completed; one collected and one
  // merely complete don't, as 1 is not 2. The check for an empty list keeps 0 == 0 from passing.
  bool isTicketDone = previous && current && !previous->tasksList.empty() &&
                      std::ranges::count_if(previous->tasksList, IsDone) == std::ssize(current->tasksList);
  if (hadTask && !hasTask) Events().NoTaskInProgressByUser.Invoke();
  if (hasTask && !hadTask) Events().TaskInProgressByUser.Invoke();
  if (isTicketDone) Events().OnTicketCompleted.Invoke();
}

void TeamsModel::UpdateTeamsTasksData(const TeamsTasksData& news) {
  // The ticket is changed in place, so whoever shares it sees the news, but pointers to its
  // earlier tasks become invalid.
  auto& ticket = *_allTeamChallengesDataForUI;
  ticket.isTeamChallenges = news.isTeamChallenges;
  ticket.endDate = news.endDate;
  ticket.tasksList = news.tasksList;
  UpdateTeamsTask(news.completedTask);
}

void TeamsModel::UpdateTeamsTaskData(const TeamsTaskData& task) {
  if (!_allTeamChallengesDataForUI) return log::Error("TeamsModel: Can't update task data since tasks object is NULL!");
  auto* kept = TaskOf(_allTeamChallengesDataForUI, task.uniqueTaskId);
  // A task that isn't in the current ticket is ignored.
  if (!kept) return;
  *kept = task;
  UpdateTeamsTask(task.uniqueTaskId);
}

void TeamsModel::UpdateTeamsTaskData(const StartTeamTaskSocketData& state) {
  if (!_allTeamChallengesDataForUI)
    return log::Error("TeamsModel: Can't update task data since 'AllTeamChallengesDataForUI' object is NULL!");
  auto* task = TaskOf(_allTeamChallengesDataForUI, state.uniqueTaskId);
  // News of an earlier try may come after the answer that has begun the next one.
  if (!task || (state.startDate && state.startDate.Utc() < task->startDate.Utc())) return;
  // The push is copied field by field and leaves num and numLeft alone, so progress survives. Only
  // when nobody runs the task is it reset: with num 50 and numLeft 20, numLeft becomes 50.
  task->endDate = state.endDate;
  task->startDate = state.startDate;
  task->isComplete = state.isComplete;
  task->isCollected = state.isCollected;
  task->isPremium = state.isPremium;
  task->startedTaskUserId = state.startedTaskUserId;
  task->completedTaskUserId = state.completedTaskUserId;
  if (task->startedTaskUserId == 0) task->numLeft = task->num;  // given up, or out of time: it begins anew
  UpdateTeamsTask(state.uniqueTaskId);
}

void TeamsModel::UpdateTeamsTask(int uniqueTaskId) {
  Service().OnMissionProgressEvent(uniqueTaskId);
}

void TeamsModel::UpdateActiveTeamMembers(std::vector<int> ids) {
  _activeMembersIds = std::move(ids);
  Events().OnActiveMembersUpdateReceived.Invoke();
}

void TeamsModel::ForgetTeam() {
  // This comes through UpdateTeamData so that the points events are raised. The tickets are
  // dropped directly, without the events for a stopped task.
  UpdateTeamData(nullptr);
  RankingData = nullptr;
  _allTeamChallengesDataForUI = _previousAllTeamChallengesDataForUI = nullptr;
  _activeMembersIds.clear();
  Service().ResetNewMessageCounter();
  Events().OnTeamClearNotifications.Invoke();
}

// ---- The team

int TeamsModel::UserId() {
  return GameState::user ? GameState::user->guid : -1;
}

bool TeamsModel::IsSeasonActive() const {
  return TeamsLoginData && TeamsLoginData->seasonEndDate &&
         TimeUntil(*TeamsLoginData->seasonEndDate) > TimeSpan::zero();
}

bool TeamsModel::IsTeamLeader(int id) const {
  return TeamData &&
         std::ranges::any_of(TeamData->members, [=](auto& each) { return each.role == "leader" && each.guid == id; });
}

bool TeamsModel::HasRoom(const Teams::TeamData& team) const {
  // Without login data the limit is unknown, and no team has room.
  return TeamsLoginData && std::ssize(team.members) < TeamsLoginData->maximumMembers;
}

const TeamMember* TeamsModel::GetTeamMemberData(int id, const Shared<Teams::TeamData>& team) {
  // A missing team is logged as an error, which is why OwnMember checks for one first.
  if (!team) {
    log::Error("TeamsModel: Can't get team member data since 'teamData' object is NULL!");
    return nullptr;
  }
  auto found = std::ranges::find(team->members, id, &TeamMember::guid);
  return found == team->members.end() ? nullptr : &*found;
}

// ---- Its tasks

const TeamsTaskData* TeamsModel::GetUserTask() const {
  return FindTask(_allTeamChallengesDataForUI, IsRunByPlayer);
}

const TeamsTaskData* TeamsModel::GetTaskDataByID(int uniqueTaskId) const {
  return TaskOf(_allTeamChallengesDataForUI, uniqueTaskId);
}

const TeamsTaskData* TeamsModel::GetTaskData(int uniqueTaskId) const {
  auto* task = GetTaskDataByID(uniqueTaskId);
  // The current ticket goes first, so an id found in both gives the newer task.
  return task ? task : TaskOf(_previousAllTeamChallengesDataForUI, uniqueTaskId);
}

TaskState TeamsModel::GetTaskState(int uniqueTaskId) const {
  auto* task = GetTaskData(uniqueTaskId);
  if (!task) return TaskState::PendingStart;
  // Completion is tested before the runner, since a finished task may still name who started it. A
  // free task is NotAvailable while the player runs another, and an unknown id counts as
  // PendingStart.
  if (task->isComplete) return TaskState::Completed;
  if (task->startedTaskUserId != 0) return IsRunByPlayer(*task) ? TaskState::InProgress : TaskState::InProgressByOther;
  return IsUserTaskInProgress() ? TaskState::NotAvailable : TaskState::PendingStart;
}

std::vector<int> TeamsModel::GetCompletedTasksIds() const {
  std::vector<int> ids;
  if (!_allTeamChallengesDataForUI) return ids;
  for (auto& task : _allTeamChallengesDataForUI->tasksList)
    if (task.isComplete && !task.isCollected) ids.push_back(task.uniqueTaskId);
  return ids;
}

bool TeamsModel::IsLineCompleted(std::vector<int> ids) const {
  if (ids.empty()) return false;
  if (std::erase(ids, NoTask) > 0)
    log::Error("TeamsModel: Found 'UniqueTaskId' which is not set! (-1), find the source of it and fix it please.");
  // GetTaskData also looks in the previous ticket, so a line may span both. A task that is
  // complete but not collected fails the line.
  return std::ssize(ids) == std::ranges::count_if(ids, [this](int id) {
           auto* task = GetTaskData(id);
           if (!task) log::Error("{0}: Could not find 'taskData' for uniqueTaskId == {1}!", "TeamsModel", id);
           return task && IsDone(*task);
         });
}

std::vector<int> TeamsModel::GetRecommendedSlotsIdsByTaskId(int id) const {
  if (!TeamsLoginData || !TeamsLoginData->clientData) return {};
  for (auto& entry : TeamsLoginData->clientData->taskIdToRecommendedGameIds)
    if (entry.id == id) return entry.gameIds;
  return {};
}

std::optional<TimeSpan> TeamsModel::GetPenaltyTimeDuration() const {
  // The result may be negative after the end. With no date it is empty, which compares as less
  // than zero time, so IsPenaltyTime needs no check of its own.
  return _penaltyEndDate ? std::optional(TimeUntil(*_penaltyEndDate)) : std::nullopt;
}

}  // namespace Teams
