// The celebrity league of the high rollers' lounge: a daily and a weekly one, with missions and a hall of fame.
// What is called a time here is what is left, in milliseconds.
#pragma once

#include "engine/records/Json.h"
#include "records/convertableObjects.h"

namespace objectLogic {

// Holds the messages of the celebrity league and the pieces they are built from. Both state
// responses carry whole leagues as CelebLeague, which joins the rows of players to an Info with
// its prizes, hall of fame and last winner; the panel data brings only ids, points, ranks and
// times. Types derived from convertableObjects are messages, the others travel inside them. Each
// type ends with a Boost.Describe list, and a member missing there is invisible to code that works
// by reflection. AvailablePrizesData and TasksList are only declared, so code that looks inside
// them needs their full definitions.
struct AvailablePrizesData;
struct TasksList;

// ---- Standings ----

struct CelebLeagueStateRequest : convertableObjects {
  // The two flags are independent, and a default request has both off.
  bool isRoomFirstEnter = false, checkIfExist = false;
  CelebLeagueStateRequest() = default;
  // Two bools in a row can be swapped without a word from the compiler: (true, false) sets only
  // isRoomFirstEnter.
  CelebLeagueStateRequest(bool isRoomFirstEnter, bool checkIfExist)
      : isRoomFirstEnter(isRoomFirstEnter), checkIfExist(checkIfExist) {}
  // The lists are the bases, then the public, protected and private members. A new public field
  // belongs in the second one.
  BOOST_DESCRIBE_CLASS(CelebLeagueStateRequest, (convertableObjects), (isRoomFirstEnter, checkIfExist), (), ())
};

// Also the base of CelebLeaguePlayer, so a field added here turns up in every row of the standings
// too.
struct PreviousWeekWinner {
  std::string name;
  int guid = 0;
  std::string img;  // an address, or the name of a built-in avatar
  std::int64_t points = 0;
  std::string country;
  int vip = 0;
  DateTime updateDate;
  int previousDayRank = 0;
  BOOST_DESCRIBE_CLASS(PreviousWeekWinner, (), (name, guid, img, points, country, vip, updateDate, previousDayRank), (),
                       ())
};

// Describes only its own two fields. The inherited ones are reached through the base list, so code
// that walks the description has to ask for inherited members as well.
struct CelebLeaguePlayer : PreviousWeekWinner {
  // Kept as Json, while HallOfFameUser holds its frameLevel as a string, so the two can't be read
  // in the same way.
  Json frameLevel;
  int rank = 0;
  BOOST_DESCRIBE_CLASS(CelebLeaguePlayer, (PreviousWeekWinner), (frameLevel, rank), (), ())
};

// The daily league fills from, to and voraCoins; the weekly one rankStart, rankEnd and voracoins.
struct Prize {
  int from = 0, to = 0, multiple = 0;
  std::int64_t voraCoins = 0;
  Shared<AvailablePrizesData> availablePrize;
  // A weekly prize with rankStart 1 and rankEnd 3 leaves from and to at 0, so code that reads the
  // wrong pair sees zeros and no error.
  int rankStart = 0, rankEnd = 0;
  // Differs from voraCoins only in the case of one letter, yet both are members of their own.
  // Merging them would lose the amount of one of the leagues.
  std::int64_t voracoins = 0;
  BOOST_DESCRIBE_CLASS(Prize, (), (from, to, multiple, voraCoins, availablePrize, rankStart, rankEnd, voracoins), (),
                       ())
};

// The description takes its names from the members, so changing these to the style of the other
// records would also change the names that reflection sees.
struct HallOfFameUser {
  int league_counter = 0;
  std::string league_type, league_name;
  int id = 0;
  std::int64_t max_cp = 0, total_wins = 0, current_repetitive_wins = 0, max_repetitive_wins = 0, total_wins_cp = 0;
  DateTime update_date;
  std::string name, country, img;
  int vip = 0;
  std::string frameLevel;
  BOOST_DESCRIBE_CLASS(HallOfFameUser, (),
                       (league_counter, league_type, league_name, id, max_cp, total_wins, current_repetitive_wins,
                        max_repetitive_wins, total_wins_cp, update_date, name, country, img, vip, frameLevel),
                       (), ())
};

// Each leader is a pointer of its own and has to be tested by itself before use; one being there
// says nothing about the other two.
struct HallOfFame {
  Shared<HallOfFameUser> maxCPLeader, totalWinsLeader, maxRepetitiveWinsLeader;
  BOOST_DESCRIBE_CLASS(HallOfFame, (), (maxCPLeader, totalWinsLeader, maxRepetitiveWinsLeader), (), ())
};

struct Info {
  DateTime startDate, endDate;
  std::string name, id, uniqID;
  std::vector<Shared<Prize>> prizes;
  int prizePool = 0;
  std::string collectCoinsImgPath, status;
  int weeklyLeagueCounter = 0;
  // Holds only for the moment it was filled in: 3,600,000 means one hour from then, so a countdown
  // has to remember when it started. endDate is a point in time and doesn't age.
  std::int64_t endTime = 0;
  int startCoinsMultiple = 0, finalCoinsMultiple = 0;
  // A single amount, apart from the table in prizes, which has an entry for each range of ranks.
  std::int64_t prize = 0;
  Shared<HallOfFame> hallOfFame;
  bool isSpecialCelebLeagueUnlock = false;
  Shared<PreviousWeekWinner> previousWeekWinner;
  BOOST_DESCRIBE_CLASS(Info, (),
                       (startDate, endDate, name, id, uniqID, prizes, prizePool, collectCoinsImgPath, status,
                        weeklyLeagueCounter, endTime, startCoinsMultiple, finalCoinsMultiple, prize, hallOfFame,
                        isSpecialCelebLeagueUnlock, previousWeekWinner),
                       (), ())
};

// The daily and the weekly alias below name this same type. The compiler can't notice one being
// passed for the other, and functions can't be overloaded on them.
struct CelebLeague {
  std::vector<Shared<CelebLeaguePlayer>> top100;
  // A list, so make sure that it isn't empty before taking the first row.
  std::vector<Shared<CelebLeaguePlayer>> myself;  // the player's own row comes first
  Shared<Info> info;
  BOOST_DESCRIBE_CLASS(CelebLeague, (), (top100, myself, info), (), ())
};
using DailyCelebLeague = CelebLeague;
using WeeklyCelebLeague = CelebLeague;

struct CelebLeagueStateDailyResponse : convertableObjects {
  int code = 0;  // with any other the answer doesn't count
  // The two leagues are separate pointers, so test the one you need even when code is right.
  Shared<DailyCelebLeague> dailyCelebLeague;
  Shared<WeeklyCelebLeague> weeklyCelebLeague;
  bool isCurrentWeekData = false, isExist = false;
  BOOST_DESCRIBE_CLASS(CelebLeagueStateDailyResponse, (convertableObjects),
                       (code, dailyCelebLeague, weeklyCelebLeague, isCurrentWeekData, isExist), (), ())
};

// Its id and slot take the place of the base's.
struct CelebLeagueStateWeeklyResponse : convertableObjects {
  Shared<WeeklyCelebLeague> weeklyCelebLeague;
  bool isCurrentWeekData = false;
  // Data members aren't virtual: code that holds only a reference to convertableObjects doesn't
  // reach this field or socketDelegateEnum.
  std::string RequestID;
  int socketDelegateEnum = 0;
  BOOST_DESCRIBE_CLASS(CelebLeagueStateWeeklyResponse, (convertableObjects),
                       (weeklyCelebLeague, isCurrentWeekData, RequestID, socketDelegateEnum), (), ())
};

// Pushed when the player has earned points.
struct HighRollersGameplayPanelData : convertableObjects {
  std::string activeDailyCelebLeagueId, activeWeeklyCelebLeagueId;
  std::int64_t totalPointsDaily = 0, totalPointsWeekly = 0;
  int rankDaily = 0, rankWeekly = 0;
  // An int is enough for these: a week is 604,800,000 milliseconds, and the limit of 2,147,483,647
  // is reached after almost 25 days.
  int weeklyEndTime = 0, dailyEndTime = 0;
  BOOST_DESCRIBE_CLASS(HighRollersGameplayPanelData, (convertableObjects),
                       (activeDailyCelebLeagueId, activeWeeklyCelebLeagueId, totalPointsDaily, totalPointsWeekly,
                        rankDaily, rankWeekly, weeklyEndTime, dailyEndTime),
                       (), ())
};

// How a league has ended for the player, who has not collected that yet.
struct CelebLeaguePendingRewards : convertableObjects {
  int rank = 0;
  // Only an announcement as far as the balance goes, since no money is registered for this record
  // as it is for CelebPrivilegeTakReward.
  std::int64_t totalWin = 0;
  // Two flags instead of one kind, so the type itself allows neither or both to be set.
  bool weeklyReward = false, dailyReward = false;
  std::int64_t points = 0;
  std::string activityLogID, uniqID;
  BOOST_DESCRIBE_CLASS(CelebLeaguePendingRewards, (convertableObjects),
                       (rank, totalWin, weeklyReward, dailyReward, points, activityLogID, uniqID), (), ())
};

// ---- Missions ----

struct CelebChallengesData : convertableObjects {
  std::vector<Shared<TasksList>> tasksList;
  bool completedAll = false;
  std::string activityLogID;
  bool isCelebChallenges = false;
  std::string celebLeagueDailyId, celebLeagueWeeklyId;
  DateTime endDate, weeklyEndDate;
  // 64 bits here but an int for weeklyEndTime; both count milliseconds that are left.
  std::int64_t endTime = 0;
  int weeklyEndTime = 0;
  int weeklyPointsReward = 0, dailyPointsReward = 0;
  BOOST_DESCRIBE_CLASS(CelebChallengesData, (convertableObjects),
                       (tasksList, completedAll, activityLogID, isCelebChallenges, celebLeagueDailyId,
                        celebLeagueWeeklyId, endDate, weeklyEndDate, endTime, weeklyEndTime, weeklyPointsReward,
                        dailyPointsReward),
                       (), ())
};

struct CelebExtraChallengesData : convertableObjects {
  std::vector<Shared<TasksList>> tasksList;
  bool completedAll = false, isCelebExtraChallenges = false;
  DateTime endWaitingDate;  // when the next one comes
  // A remainder, where endWaitingDate is a point in time: 90,000 is a minute and a half still to
  // wait.
  int endWaitingTime = 0;
  BOOST_DESCRIBE_CLASS(CelebExtraChallengesData, (convertableObjects),
                       (tasksList, completedAll, isCelebExtraChallenges, endWaitingDate, endWaitingTime), (), ())
};

// The answer to collecting an extra challenge.
struct CelebPrivilegeTakReward : convertableObjects {
  // The registered money takes totalWin as what was won and currentVoraCoins, with voraCoinsStr,
  // as the total. voraCoins and totalWinStr have no part in it, so a change to them doesn't move
  // the balance.
  std::int64_t totalWin = 0, voraCoins = 0, currentVoraCoins = 0;
  std::string voraCoinsStr;  // the new balance
  std::string totalWinStr;
  int endWaitingTime = 0;
  BOOST_DESCRIBE_CLASS(CelebPrivilegeTakReward, (convertableObjects),
                       (totalWin, voraCoins, currentVoraCoins, voraCoinsStr, totalWinStr, endWaitingTime), (), ())
};

}  // namespace objectLogic
