// The squads event as the server describes it. Lengths of time are milliseconds from the moment of the record.
#pragma once

#include "records/missions/ChallengeData.h"

namespace Features::Squads::BaseData {

using Prizes = std::vector<Shared<objectLogic::AvailablePrizesData>>;

// The strings are sent as they stand, so each must match the server's spelling exactly.
class SquadsServerApiCommand {
 public:
  static constexpr const char* GET_SQUAD_CHALLENGES_DATA = "squads/get_squad_challenges_data";
  static constexpr const char* COLLECT_SQUAD_REWARDS = "squads/collect_squad_rewards";
  static constexpr const char* SQUADS_GET_SQUAD_RANKINGS = "squads/get_squad_rankings";
  // The same command as the first one, but without the "squads/" prefix; the two are not
  // interchangeable.
  static constexpr const char* SOCKET_GET_SQUAD_CHALLENGES_DATA = "get_squad_challenges_data";
  static constexpr const char* SEND_SQUAD_POINTS = "send_squad_points";
  static constexpr const char* UPDATE_SQUAD_TASK_PROGRESS = "update_squad_task_progress";
};

// Both SquadsData and SquadChallengesData point to one of these, so a change here reaches both.
struct ClientData : convertableObjects {
  std::string eventName;
  // With three names the ids are 0, 1 and 2. An id of 0 is therefore a real squad and cannot stand
  // for "none", and an id has to be checked against the size before it is used as an index.
  std::vector<std::string> squadsNames;   // a squad's id is its place here
  // In seconds, unlike the millisecond lengths in the other records: a minute and a half is 90
  // here and 90000 there.
  float widgetIntervalTimeInSeconds = 0;  // 0: the widget never opens by the clock
  // Boost.Describe knows only the members listed here, so a field left out stays hidden from code
  // that walks the record.
  BOOST_DESCRIBE_CLASS(ClientData, (convertableObjects), (eventName, squadsNames, widgetIntervalTimeInSeconds), (), ())
};

// What the login says.
struct SquadsData : convertableObjects {
  Shared<ClientData> clientData;
  bool isSquadChallengesActive = false, isUserEligibleForRewards = false;
  // Being relative, it goes stale: 60000 read ten seconds after the record was made means that 50
  // seconds are left.
  std::int64_t endTimeViewRanks = 0;  // how long the final ranks may still be seen
  std::int64_t timeToStart = 0;       // of an event that is announced
  BOOST_DESCRIBE_CLASS(SquadsData, (convertableObjects),
                       (clientData, isSquadChallengesActive, isUserEligibleForRewards, endTimeViewRanks, timeToStart),
                       (), ())
};

// Stands alone as a record and also travels inside SquadsCompleteRankingData.
struct SquadChallengesData : convertableObjects {
  std::int64_t endTimeViewRanks = 0;
  bool isSquadChallenges = false, isUserEligibleForRewards = false;
  // May be empty, so check before taking the first.
  std::vector<objectLogic::ChallengeData> tasksList;  // the first is shown
  // A point in time, while endTime below is a length that counts from the record.
  DateTime endDate;
  std::int64_t endTime = 0, pointsReward = 0;
  bool collectedReward = false;
  int squadCounter = 0;
  std::int64_t minimalPointsRewardForBasicPrize = 0;
  int squadId = 0;
  bool isCreatedSquadsChallenges = false;  // the player has just been put into a squad
  int squadRank = 0;
  // The default 0 is not the same as -1, so a record without this field does not read as "not
  // qualified".
  int playerRank = 0;  // -1: not qualified
  Shared<ClientData> clientData;
  // Optional, which keeps a missing value apart from a distance of 0.
  std::optional<std::int64_t> pointsToNextRank;
  BOOST_DESCRIBE_CLASS(SquadChallengesData, (convertableObjects),
                       (endTimeViewRanks, isSquadChallenges, isUserEligibleForRewards, tasksList, endDate, endTime,
                        pointsReward, collectedReward, squadCounter, minimalPointsRewardForBasicPrize, squadId,
                        isCreatedSquadsChallenges, squadRank, playerRank, clientData, pointsToNextRank),
                       (), ())
};

// Shares the ranks, the squad and the end of the event with SquadChallengesData under the same
// names and types, but has no tasks.
struct SquadPointsData : convertableObjects {
  std::int64_t endTime = 0;
  DateTime endDate;
  std::int64_t pointsWin = 0;
  int squadCounter = 0, playerRank = 0;
  std::int64_t pointsTotal = 0;
  std::optional<std::int64_t> pointsToNextRank;
  int squadRank = 0, squadId = 0;
  BOOST_DESCRIBE_CLASS(SquadPointsData, (convertableObjects),
                       (endTime, endDate, pointsWin, squadCounter, playerRank, pointsTotal, pointsToNextRank, squadRank,
                        squadId),
                       (), ())
};

struct CollectSquadPointsData : convertableObjects {
  int playerRank = 0, squadRank = 0;
  std::int64_t totalWin = 0, squadPoints = 0, playerPoints = 0;
  std::int64_t voraCoins = 0;  // the balance afterwards
  int squadId = 0;
  // The first goes with voraCoins into the registered balance; the second does not, as the win
  // there is taken from totalWin alone.
  std::string voraCoinsStr, totalWinStr;
  Prizes availablePrizesData;
  BOOST_DESCRIBE_CLASS(CollectSquadPointsData, (convertableObjects),
                       (playerRank, squadRank, totalWin, squadPoints, playerPoints, voraCoins, squadId, voraCoinsStr,
                        totalWinStr, availablePrizesData),
                       (), ())
};

struct SquadsPlayerRankingData {
  std::string name, avatar, img;
  Json frameLevel;
  std::int64_t pointsReward = 0;
  int playerRank = 0;
  // An absent status is distinct from "NONE".
  std::optional<std::string> rankStatus;  // "NONE", "UP", "SAME" or "DOWN"
  // Testing the optional itself only tells whether a value came; a present false would pass, so
  // the value has to be read too.
  std::optional<bool> isCurrentPlayer;
  int coinsMulti = 0;
  std::vector<int> availablePrizeIds;
  std::int64_t voraCoins = 0;  // their prize
  Prizes availablePrizesData;
  BOOST_DESCRIBE_CLASS(SquadsPlayerRankingData, (),
                       (name, avatar, img, frameLevel, pointsReward, playerRank, rankStatus, isCurrentPlayer,
                        coinsMulti, availablePrizeIds, voraCoins, availablePrizesData),
                       (), ())
};

// One squad with its players; ranking holds them by value, so copying this record copies the whole
// list.
struct SquadsRankingData {
  int squadId = 0, squadRank = 0;
  std::int64_t squadPoints = 0, grandPrize = 0;
  std::vector<SquadsPlayerRankingData> ranking;
  Prizes availablePrizesDataForWinner;
  BOOST_DESCRIBE_CLASS(SquadsRankingData, (),
                       (squadId, squadRank, squadPoints, grandPrize, ranking, availablePrizesDataForWinner), (), ())
};

// The outermost ranking record: squadRanking leads to the squads, and the ranking of each leads to
// its players.
struct SquadsCompleteRankingData : convertableObjects {
  Shared<SquadChallengesData> squadChallenges;
  std::int64_t grandPrize = 0;
  std::optional<DateTime> updateDate;
  std::vector<SquadsRankingData> squadRanking;
  BOOST_DESCRIBE_CLASS(SquadsCompleteRankingData, (convertableObjects),
                       (squadChallenges, grandPrize, updateDate, squadRanking), (), ())
};

}  // namespace Features::Squads::BaseData
