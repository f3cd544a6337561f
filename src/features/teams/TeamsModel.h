// What the game knows of the player's team. It turns changes into the events that the screens follow.
#pragma once

#include "core/TimeText.h"
#include "core/VoraSingleton.h"
#include "records/teams/TeamPushes.h"

namespace Teams {

// What a task of the ticket is to the player.
enum class TaskState { PendingStart, InProgress, InProgressByOther, Completed, NotAvailable };

// What it finds is good until the next answer or push; none when it isn't there.
class TeamsModel : public VoraSingleton<TeamsModel> {
 public:
  using Ticket = Shared<AllTeamChallengesForUI>;
  static constexpr int NoTask = -1;

  Shared<Teams::TeamsLoginData> TeamsLoginData;
  Shared<Teams::TeamData> TeamData;
  Shared<Teams::RankingData> RankingData;
  Shared<Teams::UserTeamData> UserTeamData;
  const Ticket& AllTeamChallengesDataForUI() const { return _allTeamChallengesDataForUI; }

  // ---- Answers and pushes
  void UpdateTeamLoginData();
  void UpdateTeamData(const Shared<Teams::TeamData>& team);
  void UpdateUserTeamData(const Shared<Teams::UserTeamData>& standing);
  void UpdateRankingData(const Shared<Teams::RankingData>& ranking) { RankingData = ranking; }
  void UpdateTeamChallengesData(const Ticket& current, const Ticket& deleted);
  void UpdateTeamsTasksData(const TeamsTasksData& news);  // throws without a ticket
  void UpdateTeamsTaskData(const TeamsTaskData& task);
  void UpdateTeamsTaskData(const StartTeamTaskSocketData& state);
  void UpdateActiveTeamMembers(std::vector<int> ids);
  void UpdatePenaltyEndDate(std::optional<DateTime> end) { _penaltyEndDate = end; }
  void ForgetTeam();

  // ---- The team
  static int UserId();
  bool IsTeamActive() const { return TeamsLoginData && TeamsLoginData->isActive; }
  bool IsUserInTeam() const { return bool(TeamData); }
  bool IsSeasonActive() const;
  bool IsTeamLeader(int id) const;
  bool HasRoom(const Teams::TeamData& team) const;
  const TeamMember* GetTeamMemberData(int id) const { return GetTeamMemberData(id, TeamData); }
  static const TeamMember* GetTeamMemberData(int id, const Shared<Teams::TeamData>& team);
  const TeamMember* OwnMember() const { return TeamData ? GetTeamMemberData(UserId()) : nullptr; }
  const std::vector<int>& GetActiveTeamMembersIds() const { return _activeMembersIds; }
  bool HasHeard(const TeamChatMessageData& message) const;
  std::int64_t GetCurrentCurrencyAmount() const { return TeamData ? TeamData->totalPoints : -1; }

  // ---- Its tasks
  const TeamsTaskData* GetUserTask() const;
  bool IsUserTaskInProgress() const { return GetUserTask(); }
  const TeamsTaskData* GetTaskData(int uniqueTaskId) const;  // of the previous ticket, too
  const TeamsTaskData* GetTaskDataByID(int uniqueTaskId) const;
  TaskState GetTaskState(int uniqueTaskId) const;
  std::vector<int> GetCompletedTasksIds() const;  // that are still to be collected
  bool IsLineCompleted(std::vector<int> ids) const;
  std::vector<int> GetRecommendedSlotsIdsByTaskId(int id) const;

  // ---- The penalty for leaving
  bool IsPenaltyTime() const { return GetPenaltyTimeDuration() > TimeSpan::zero(); }
  std::optional<TimeSpan> GetPenaltyTimeDuration() const;
  int GetPenaltyHoursLeft() const { return UserTeamData ? UserTeamData->penaltyHoursOnLeaveTeam : 0; }

 private:
  static void UpdateTeamsTask(int uniqueTaskId);
  void JoinChats(std::vector<TeamChatMessageData> heard);

  Ticket _allTeamChallengesDataForUI, _previousAllTeamChallengesDataForUI;
  std::vector<int> _activeMembersIds;
  std::optional<DateTime> _penaltyEndDate;
  int _accountId = 0;  // whose all this is
};

inline TeamsModel& Model() {
  return TeamsModel::Instance();
}

TimeSpan TimeUntil(const DateTime& end);

}  // namespace Teams
