// A team, its ticket of tasks and its place in the arena.
#pragma once

#include "records/prizes/PrizeRecords.h"
#include "records/store/FeatureStore.h"

namespace Teams {

using Prizes = std::vector<Shared<objectLogic::AvailablePrizesData>>;

// Travels inside TeamData and has no convertableObjects base. It has to stay defined above
// TeamData, which holds a vector of it by value.
struct TeamMember {
  std::string role;  // "leader", or anything else
  int guid = 0, points = 0;
  std::string img, frameLevel, name, lastName, avatar;
  DateTime updateDate;
  int collectedSeasonCounterReward = 0;  // the last season whose rewards they took
  BOOST_DESCRIBE_CLASS(TeamMember, (),
                       (role, guid, points, img, frameLevel, name, lastName, avatar, updateDate,
                        collectedSeasonCounterReward),
                       (), ())
};

struct TeamChatMessageData : convertableObjects {
  // Being optional, it keeps a message without a sender apart from one whose sender has the guid
  // 0.
  std::optional<int> guid;  // of the sender
  std::string text;
  DateTime date;
  std::string uniqID;
  std::string source;  // "user"; "system" or empty
  BOOST_DESCRIBE_CLASS(TeamChatMessageData, (convertableObjects), (guid, text, date, uniqID, source), (), ())
};

struct TeamData : convertableObjects {
  // A team has two keys. GetTeamByUniqueIdRequestExtraData asks by this one, while a teamId in
  // other records means the name below, so the two must not be swapped.
  std::string _id;   // as invitation links carry it
  std::string name;  // elsewhere called its teamId
  std::int64_t totalPoints = 0;
  DateTime updateDate;
  std::string teamLogoId, description;
  // Members and chat are held by value, so copying a team copies both lists in full.
  std::vector<TeamMember> members;
  std::vector<TeamChatMessageData> chat;
  std::string inviteLink;
  int personalPointsRewardToUnlockRewards = 0, seasonCounter = 0;
  BOOST_DESCRIBE_CLASS(TeamData, (convertableObjects),
                       (_id, name, totalPoints, updateDate, teamLogoId, description, members, chat, inviteLink,
                        personalPointsRewardToUnlockRewards, seasonCounter),
                       (), ())
};

// A step of the team-work pass.
struct PassReward {
  bool isPremium = false;
  int pointsReward = 0;  // the team's points that reach it
  // The ids and the prizes themselves are separate fields, and nothing here keeps them in step.
  std::vector<int> availablePrizeIds;
  int id = 0;
  bool isLocked = false, isCollected = false;
  Prizes availablePrizes;
  BOOST_DESCRIBE_CLASS(PassReward, (),
                       (isPremium, pointsReward, availablePrizeIds, id, isLocked, isCollected, availablePrizes), (), ())
};

// The player's own standing.
struct UserTeamData {
  // An int that belongs to the user, whereas TeamData::_id is a string that belongs to a team.
  int _id = 0;
  // A plain string here, though TeamsLoginData has an optional, so having no team can show only as
  // empty text.
  std::string teamId;
  DateTime updateDate;
  bool isPremium = false;
  std::vector<PassReward> passRewards;
  int penaltyHoursOnLeaveTeam = 0;
  Shared<Vora::FeatureStore::StoreObject> premiumPassStoreItem;
  // A date that is set may already have passed, so compare it with the current time before holding
  // the player back.
  std::optional<DateTime> penaltyEndDate;
  BOOST_DESCRIBE_CLASS(UserTeamData, (),
                       (_id, teamId, updateDate, isPremium, passRewards, penaltyHoursOnLeaveTeam, premiumPassStoreItem,
                        penaltyEndDate),
                       (), ())
};

// ---- The ticket

struct TeamsTaskData : convertableObjects {
  // Since id gives only the kind, it does not pick out a single task. Use uniqueTaskId for that,
  // as the requests do.
  int id = 0, iconVar = 0;  // its kind
  bool enable = false;
  std::string title, text, category;
  int timeOut = 0, pointsReward = 0, taskDurationMinutes = 0;
  bool showLeft = false;
  int uniqueTaskId = 0, betMultiple = 0;
  int difficulty = 0;  // its line: 1, 2 or 3
  std::string activityLogID;
  DateTime startDate, endDate;
  int startedTaskUserId = 0, completedTaskUserId = 0;  // 0: nobody
  int reward = 0;
  // Both start at 0, so a share of progress worked out from them needs a check for a num of 0
  // before dividing.
  std::int64_t numLeft = 0, num = 0;
  bool isComplete = false, isPremium = false, isCollected = false;
  int multipleTime = 0;
  std::vector<int> availablePrizeIds;
  Prizes availablePrizesData;
  BOOST_DESCRIBE_CLASS(TeamsTaskData, (convertableObjects),
                       (id, iconVar, enable, title, text, category, timeOut, pointsReward, taskDurationMinutes,
                        showLeft, uniqueTaskId, betMultiple, difficulty, activityLogID, startDate, endDate,
                        startedTaskUserId, completedTaskUserId, reward, numLeft, num, isComplete, isPremium,
                        isCollected, multipleTime, availablePrizeIds, availablePrizesData),
                       (), ())
};

// The ticket as the whole team sees it. PersonalTeamChallenges uses the same task type for the
// tasks of one player.
struct AllTeamChallengesForUI {
  DateTime endDate;
  std::vector<TeamsTaskData> tasksList;
  int completedTimes = 0;
  // Compare this number to learn whether a ticket that comes in is still the one at hand or a new
  // one.
  int createdCounter = 0;  // the ticket's number
  bool isPremium = false, isTeamChallenges = false;
  DateTime seasonStartDate, seasonEndDate;
  // One value for each of the three lines of difficulty, beside the pointsReward that each task
  // has of its own.
  int tasksListEasyPointsReward = 0, tasksListMediumPointsReward = 0, tasksListHardPointsReward = 0;
  Shared<Vora::FeatureStore::StoreObject> premiumStoreItem;
  BOOST_DESCRIBE_CLASS(AllTeamChallengesForUI, (),
                       (endDate, tasksList, completedTimes, createdCounter, isPremium, isTeamChallenges,
                        seasonStartDate, seasonEndDate, tasksListEasyPointsReward, tasksListMediumPointsReward,
                        tasksListHardPointsReward, premiumStoreItem),
                       (), ())
};

struct PersonalTeamChallenges {
  // Check that the list is not empty before taking its first task.
  std::vector<TeamsTaskData> tasksList;  // the first is the one that runs
  std::string teamName;
  DateTime startDate, endDate;
  int createdCounter = 0, seasonCounter = 0;
  bool isPersonalTeamChallenges = false, completedAll = false;
  std::string activityLogID;
  DateTime seasonStartDate, seasonEndDate;
  BOOST_DESCRIBE_CLASS(PersonalTeamChallenges, (),
                       (tasksList, teamName, startDate, endDate, createdCounter, seasonCounter,
                        isPersonalTeamChallenges, completedAll, activityLogID, seasonStartDate, seasonEndDate),
                       (), ())
};

// ---- The arena

struct Player {
  // A row gives the user by id only, so a name or picture has to be looked up among the members.
  int rank = 0, userId = 0;
  std::int64_t points = 0;
  Prizes availablePrizes;
  BOOST_DESCRIBE_CLASS(Player, (), (rank, userId, points, availablePrizes), (), ())
};

struct TeamRankingData {
  int rank = 0;
  // This is the team's name in the sense noted at TeamData, so a row can be shown without loading
  // the team.
  std::string teamId;
  std::int64_t points = 0;
  std::string teamLogoId;
  Prizes availablePrizes;
  BOOST_DESCRIBE_CLASS(TeamRankingData, (), (rank, teamId, points, teamLogoId, availablePrizes), (), ())
};

struct RankingData {
  // The own team's rank and points stand apart from topTeamsRanking, so they can be shown even if
  // the team is not in that list.
  int teamRank = 0, teamPoints = 0;
  std::vector<Player> playersWithRewards;
  std::vector<TeamRankingData> topTeamsRanking;
  BOOST_DESCRIBE_CLASS(RankingData, (), (teamRank, teamPoints, playersWithRewards, topTeamsRanking), (), ())
};

struct CheckSeasonRewardResponseData : convertableObjects {
  Prizes availablePrizes;
  std::vector<int> availablePrizeIds;
  int teamRank = 0, playerRank = 0, teamPoints = 0, playerPoints = 0, seasonCounterToCollectRewardNow = 0;
  // Starts as false, so a record that was never filled offers nothing to collect.
  bool isPossibleToCollect = false;
  std::string teamId;
  std::vector<Player> playersWithRewards;
  BOOST_DESCRIBE_CLASS(CheckSeasonRewardResponseData, (convertableObjects),
                       (availablePrizes, availablePrizeIds, teamRank, playerRank, teamPoints, playerPoints,
                        seasonCounterToCollectRewardNow, isPossibleToCollect, teamId, playersWithRewards),
                       (), ())
};

// ---- What the login says

struct WaitingSeasonRewardsLoginData : CheckSeasonRewardResponseData {
  // Adds nothing to its base, so code that takes the answer to a season check can take what the
  // login says as well.
  BOOST_DESCRIBE_CLASS(WaitingSeasonRewardsLoginData, (CheckSeasonRewardResponseData), (), (), ())
};

struct TaskIdToGameIds {
  int id = 0;
  std::vector<int> gameIds;
  BOOST_DESCRIBE_CLASS(TaskIdToGameIds, (), (id, gameIds), (), ())
};

struct TeamsClientData {
  // A list of pairs and not a map, so finding the games for a task means a search by id, and
  // nothing here rules out that an id occurs twice or not at all.
  std::vector<TaskIdToGameIds> taskIdToRecommendedGameIds;
  BOOST_DESCRIBE_CLASS(TeamsClientData, (), (taskIdToRecommendedGameIds), (), ())
};

struct TeamsLoginData : convertableObjects {
  // Test the optional itself, since an empty text inside it would still count as set.
  std::optional<std::string> teamId;  // none: the player has no team
  bool isActive = false;
  Shared<TeamsClientData> clientData;
  // Each of the three can be absent on its own, so check the very one that is read.
  std::optional<DateTime> seasonStartDate, seasonEndDate, endDateDisplayRanking;
  // The record inside has its own isPossibleToCollect, so look at that as well as at whether this
  // is set.
  Shared<WaitingSeasonRewardsLoginData> waitingSeasonReward;
  // Kept apart from teamId because a team that the player waits to join is not one they belong to.
  std::string awaitingToJoinTeamId;
  int maximumMembers = 0;
  // UserTeamData has a field of the same name; here the date is at hand from the login on, before
  // any team data is asked for.
  std::optional<DateTime> penaltyEndDate;
  BOOST_DESCRIBE_CLASS(TeamsLoginData, (convertableObjects),
                       (teamId, isActive, clientData, seasonStartDate, seasonEndDate, endDateDisplayRanking,
                        waitingSeasonReward, awaitingToJoinTeamId, maximumMembers, penaltyEndDate),
                       (), ())
};

}  // namespace Teams
