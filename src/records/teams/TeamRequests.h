// The endpoints of the teams, with their questions and answers.
#pragma once

#include "records/inbox/Message.h"
#include "records/teams/TeamRecords.h"

namespace Teams {

// The paths have no leading slash, so the address put in front of them has to end in one.
class httpAPICommand {
 public:
  // The other paths all begin with this text but spell it out themselves, so a change here has to
  // be repeated in each of them.
  static constexpr const char* TEAMS = "teams/";
  static constexpr const char* TEAMS_CREATE_TEAM = "teams/create_team";
  // No question record below is named for this path, nor for leaving, the active task, collecting
  // a completed one, or the two season calls.
  static constexpr const char* TEAMS_GET_TEAM = "teams/get_team";
  static constexpr const char* TEAMS_ADD_TEAM_MEMBER = "teams/add_team_member";
  static constexpr const char* TEAMS_LEAVE_TEAM = "teams/leave_team";
  static constexpr const char* TEAMS_REMOVE_TEAM_MEMBER = "teams/remove_team_member";
  static constexpr const char* TEAMS_SEARCH_TEAMS = "teams/search_teams";
  static constexpr const char* TEAMS_SEND_CHAT_MESSAGE = "teams/chat_message";
  static constexpr const char* TEAMS_GET_TEAM_BY_UNIQUE_ID = "teams/get_team_by_unique_id";
  static constexpr const char* TEAMS_START_TASK = "teams/start_task";
  static constexpr const char* TEAMS_GET_ACTIVE_TASK = "teams/get_active_task";
  static constexpr const char* TEAMS_COLLECT_COMPLETED_ACTIVE_TASK = "teams/collect_completed_active_task";
  static constexpr const char* TEAMS_COLLECT_PASS_REWARD = "teams/collect_pass_reward";
  static constexpr const char* TEAMS_END_TASK = "teams/end_task";
  // Its answer, CheckSeasonRewardResponseData, is defined in TeamRecords.h, where the login's
  // record derives from it.
  static constexpr const char* TEAMS_CHECK_SEASON_REWARD = "teams/check_season_reward";
  static constexpr const char* TEAMS_COLLECT_SEASON_REWARD = "teams/collect_season_reward";
};

// ---- Questions

struct CreateTeamRequestExtraData : convertableObjects {
  // Here teamId is the name chosen for the team, in the sense noted at TeamData, and not the _id
  // that links carry.
  std::string teamId, teamLogoId, description;
  BOOST_DESCRIBE_CLASS(CreateTeamRequestExtraData, (convertableObjects), (teamId, teamLogoId, description), (), ())
};
struct AddTeamMemberRequestExtraData : convertableObjects {
  // Names the team and no user, unlike the request to remove a member, which names the user and no
  // team.
  std::string teamId;
  BOOST_DESCRIBE_CLASS(AddTeamMemberRequestExtraData, (convertableObjects), (teamId), (), ())
};
struct RemoveTeamMemberRequestExtraData : convertableObjects {
  // A number like TeamMember::guid, under another name.
  int userId = 0;
  BOOST_DESCRIBE_CLASS(RemoveTeamMemberRequestExtraData, (convertableObjects), (userId), (), ())
};
struct SearchTeamsRequestExtraData : convertableObjects {
  std::string name;  // empty: any
  // All four start at 0 and no bounds are checked here, so the caller has to choose the limit and
  // keep the lower number of members from exceeding the upper.
  int limit = 0, skip = 0, fromAmountOfMembers = 0, toAmountOfMembers = 0;
  BOOST_DESCRIBE_CLASS(SearchTeamsRequestExtraData, (convertableObjects),
                       (name, limit, skip, fromAmountOfMembers, toAmountOfMembers), (), ())
};
struct SendChatMessageRequestExtraData : convertableObjects {
  // Only the text is part of the question; the sender, date and uniqID of TeamChatMessageData are
  // not.
  std::string text;
  BOOST_DESCRIBE_CLASS(SendChatMessageRequestExtraData, (convertableObjects), (text), (), ())
};
struct GetTeamByUniqueIdRequestExtraData : convertableObjects {
  // The string _id of TeamData and not its name, so the id from an invitation link fits here as it
  // is.
  std::string _id;
  BOOST_DESCRIBE_CLASS(GetTeamByUniqueIdRequestExtraData, (convertableObjects), (_id), (), ())
};
struct StartTaskRequestExtraData : convertableObjects {
  // Takes TeamsTaskData::uniqueTaskId. Its id would compile just as well, both being ints, but
  // gives only the kind of task.
  int uniqueTaskId = 0;
  BOOST_DESCRIBE_CLASS(StartTaskRequestExtraData, (convertableObjects), (uniqueTaskId), (), ())
};
// The same layout as the question that starts a task, yet a type of its own, so the compiler keeps
// the two from being mixed up.
struct EndTaskRequestExtraData : convertableObjects {
  int uniqueTaskId = 0;
  BOOST_DESCRIBE_CLASS(EndTaskRequestExtraData, (convertableObjects), (uniqueTaskId), (), ())
};
struct CollectPassRewardRequestExtraData : convertableObjects {
  // One id for each request, so several pass rewards take several requests.
  int id = 0;
  BOOST_DESCRIBE_CLASS(CollectPassRewardRequestExtraData, (convertableObjects), (id), (), ())
};

// ---- Answers

// What most of them say. The deleted ticket comes along when the current one has just taken its place.
struct GetTeamResponseData : convertableObjects {
  Shared<TeamData> teamData;  // none: the player has no team
  // Check each of these parts on its own before reading it, as one can be set while another is
  // not.
  Shared<UserTeamData> userTeamData;
  Shared<AllTeamChallengesForUI> allTeamChallengesForUI, deleteAllTeamChallengesForUI;
  Shared<RankingData> ranking;
  BOOST_DESCRIBE_CLASS(GetTeamResponseData, (convertableObjects),
                       (teamData, userTeamData, allTeamChallengesForUI, deleteAllTeamChallengesForUI, ranking), (), ())
};
// The flag comes on top of the full state in the base, so code that applies a GetTeamResponseData
// can apply this answer too. The same holds for the four answers that follow.
struct CreateTeamResponseData : GetTeamResponseData {
  bool isNewTeamCreated = false;
  BOOST_DESCRIBE_CLASS(CreateTeamResponseData, (GetTeamResponseData), (isNewTeamCreated), (), ())
};
struct StartTaskResponseData : GetTeamResponseData {
  // Starts as false, so an answer that was never filled counts as a failure.
  bool isSuccess = false;
  BOOST_DESCRIBE_CLASS(StartTaskResponseData, (GetTeamResponseData), (isSuccess), (), ())
};
// Declares its own isSuccess, as do the others that have one. The flag is not in
// GetTeamResponseData, so code that sees only the base cannot read it.
struct EndTaskResponseData : GetTeamResponseData {
  bool isSuccess = false;
  BOOST_DESCRIBE_CLASS(EndTaskResponseData, (GetTeamResponseData), (isSuccess), (), ())
};
struct CollectCompletedTaskResponseData : GetTeamResponseData {
  bool isSuccess = false;
  int personalPointsReward = 0, teamPoints = 0;
  // Wider than the two ints above, so add them up in 64 bits.
  std::int64_t extraPointsByDifficultyForFinishingLine = 0;
  BOOST_DESCRIBE_CLASS(CollectCompletedTaskResponseData, (GetTeamResponseData),
                       (isSuccess, personalPointsReward, teamPoints, extraPointsByDifficultyForFinishingLine), (), ())
};
struct CollectPassRewardResponseData : GetTeamResponseData {
  // Use these for showing what was won: paying from here as well would pay the same message twice.
  std::vector<Shared<objectLogic::Message>> readMessagesResult;  // they are pushed as well, and paid from there
  bool isSuccess = false;
  BOOST_DESCRIBE_CLASS(CollectPassRewardResponseData, (GetTeamResponseData), (readMessagesResult, isSuccess), (), ())
};
// Does not derive from GetTeamResponseData and has neither ticket nor ranking, so after joining
// these have to come from another answer.
struct AddTeamMemberResponseData : convertableObjects {
  bool isNewTeamMemberAdded = false;
  Shared<TeamData> teamData;
  Shared<UserTeamData> userTeamData;
  BOOST_DESCRIBE_CLASS(AddTeamMemberResponseData, (convertableObjects), (isNewTeamMemberAdded, teamData, userTeamData),
                       (), ())
};
// Brings the player's own standing, where a penalty for leaving has its fields, but no team.
struct LeaveTeamResponseData : convertableObjects {
  bool isRemoved = false;
  Shared<UserTeamData> userTeamData;
  BOOST_DESCRIBE_CLASS(LeaveTeamResponseData, (convertableObjects), (isRemoved, userTeamData), (), ())
};
// Adds the team to the answer for leaving, since for the one who asks the team goes on, now with
// other members.
struct RemoveTeamMemberResponseData : LeaveTeamResponseData {
  Shared<TeamData> teamData;
  BOOST_DESCRIBE_CLASS(RemoveTeamMemberResponseData, (LeaveTeamResponseData), (teamData), (), ())
};
struct SearchTeamsResponseData : convertableObjects {
  // The teams are held by value, so an entry needs no check for being set, but the list itself may
  // be empty.
  std::vector<TeamData> teams;
  BOOST_DESCRIBE_CLASS(SearchTeamsResponseData, (convertableObjects), (teams), (), ())
};
struct SendChatMessageResponseData : convertableObjects {
  // Tells only whether the message went through; the message as stored is not part of the answer.
  bool isSuccess = false;
  BOOST_DESCRIBE_CLASS(SendChatMessageResponseData, (convertableObjects), (isSuccess), (), ())
};
struct GetTeamByUniqueIdResponseData : convertableObjects {
  // The id may come from an old link, so check that a team is set before reading it.
  Shared<TeamData> teamData;
  BOOST_DESCRIBE_CLASS(GetTeamByUniqueIdResponseData, (convertableObjects), (teamData), (), ())
};
struct GetActiveTaskResponseData : convertableObjects {
  // Holds the player's own tasks and not the team's ticket, so it cannot take the place of an
  // AllTeamChallengesForUI.
  Shared<PersonalTeamChallenges> personalTeamChallenges;
  BOOST_DESCRIBE_CLASS(GetActiveTaskResponseData, (convertableObjects), (personalTeamChallenges), (), ())
};
// Repeats most fields of CheckSeasonRewardResponseData without deriving from it. It has no
// availablePrizes and no playersWithRewards, but brings messages, and isCollected stands where the
// check has isPossibleToCollect.
struct CollectSeasonRewardResponseData : convertableObjects {
  std::vector<int> availablePrizeIds;
  int teamRank = 0, playerRank = 0, teamPoints = 0, playerPoints = 0, seasonCounterToCollectRewardNow = 0;
  std::string teamId;
  std::vector<Shared<objectLogic::Message>> readMessagesResult;
  bool isCollected = false;
  BOOST_DESCRIBE_CLASS(CollectSeasonRewardResponseData, (convertableObjects),
                       (availablePrizeIds, teamRank, playerRank, teamPoints, playerPoints,
                        seasonCounterToCollectRewardNow, teamId, readMessagesResult, isCollected),
                       (), ())
};

}  // namespace Teams
