// The league of stars: leagues follow one another, tasks earn points, and each league ends with a result to collect.
// The server speaks one of two protocols with a player (the switch leagueOfStarsNewServerAPI).
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

// Holds the league's messages for both protocols, which share no league types. In the new one the
// login brings dates, and LeagueOfStarsData joins the tasks with the ranking; in the old one a
// LeagueOfStarResponse brings players, info and design at once. Similar fields differ in type
// between the two, such as a uniqID that is a number in one and a text in the other, so code that
// serves both has to convert. Every type lists its members for Boost.Describe, and a new field has
// to be added there too.
struct AvailablePrizesData;
struct ClientData;
struct Message;

// ---- The new protocol, over HTTP ----

struct LeagueOfStarsLoginData {
  DateTime endDate;
  DateTime endDisplayDurationHours;  // a date, despite its name: until then the side button stays
  Shared<ClientData> clientData;
  BOOST_DESCRIBE_CLASS(LeagueOfStarsLoginData, (), (endDate, endDisplayDurationHours, clientData), (), ())
};

struct LeagueOfStarsTask {
  int id = 0, iconVar = 0;
  bool enable = false;
  std::string title, text, category;
  int timeOut = 0, pointsReward = 0;
  bool showLeft = false;
  std::string activityLogID;
  std::int64_t reward = 0, numLeft = 0, num = 0;
  bool isComplete = false;
  // Optional, so that a value that wasn't given can be told from a real 0.
  std::optional<int> rank, rewardPoints, minimalPrice, count;
  // Not optional like the four above. A test for an envelope has to compare with -1, since 0
  // doesn't mean none.
  int envelopeTypeId = -1;  // -1: none

  // Whether rewardPoints is present decides, not its size. With pointsReward 50, a missing
  // rewardPoints gives 50, one of 80 gives 80 and one of 0 gives 0.
  int Points() const { return rewardPoints.value_or(pointsReward); }

  BOOST_DESCRIBE_CLASS(LeagueOfStarsTask, (),
                       (id, iconVar, enable, title, text, category, timeOut, pointsReward, showLeft, activityLogID,
                        reward, numLeft, num, isComplete, rank, rewardPoints, minimalPrice, count, envelopeTypeId),
                       (), ())
};

struct LeagueChallengesData : convertableObjects {
  int leagueCounter = 0;
  std::vector<Shared<LeagueOfStarsTask>> tasksList;
  DateTime startDate, endDate;
  // LeagueOfStarsTask has a rank and a pointsReward too; those belong to one task, while these
  // stand beside the whole list.
  int rank = 0, pointsReward = 0, pointsRewardEarned = 0;
  bool isActive = false;
  BOOST_DESCRIBE_CLASS(LeagueChallengesData, (convertableObjects),
                       (leagueCounter, tasksList, startDate, endDate, rank, pointsReward, pointsRewardEarned, isActive),
                       (), ())
};

// A row of the leaderboard; with the login, a result that waits to be collected.
struct LeagueOfStarsRanking {
  int userId = 0;
  std::int64_t points = 0;
  // Starts at 0 and not at -1, so a test for -1 alone doesn't catch a row whose rank was never
  // filled in.
  int rank = 0;  // -1: unranked
  std::string name;
  int guid = 0;
  std::string img, country;
  int vip = 0;
  std::string frameLevel;
  DateTime updateDate;
  std::vector<Shared<AvailablePrizesData>> availablePrizes;
  int uniqID = 0;  // goes back as a text
  // Nothing here ties its length or order to availablePrizes, so don't use an index of one in the
  // other.
  std::vector<int> availablePrizesIds;
  BOOST_DESCRIBE_CLASS(LeagueOfStarsRanking, (),
                       (userId, points, rank, name, guid, img, country, vip, frameLevel, updateDate, availablePrizes,
                        uniqID, availablePrizesIds),
                       (), ())
};

struct LeagueOfStarsData : convertableObjects {
  // May be empty even when ranking has rows, so test it before reading the tasks.
  Shared<LeagueChallengesData> leagueChallengesData;
  std::vector<Shared<LeagueOfStarsRanking>> ranking;
  BOOST_DESCRIBE_CLASS(LeagueOfStarsData, (convertableObjects), (leagueChallengesData, ranking), (), ())
};

struct LeagueOfStarsRewardsResponse : convertableObjects {
  // Message is only declared in this header; code that looks into a reward needs its full
  // definition.
  std::vector<Shared<Message>> rewards;
  BOOST_DESCRIBE_CLASS(LeagueOfStarsRewardsResponse, (convertableObjects), (rewards), (), ())
};

// ---- The old protocol, over the socket. Durations are what is left, in milliseconds. ----

// With the login.
struct LeagueOfStars : convertableObjects {
  // The counterpart of the dates in LeagueOfStarsLoginData. These are spans and age from the
  // moment they arrive: 86,400,000 is one day from then.
  std::int64_t duration = 0, endDisplayDuration = 0;
  BOOST_DESCRIBE_CLASS(LeagueOfStars, (convertableObjects), (duration, endDisplayDuration), (), ())
};

struct LegueOfStarRequest : convertableObjects {
  bool checkIfExist = false;  // true at the start, false to open the league
  // The default argument makes this the default constructor too, so a request made without
  // arguments is one to open the league. Being explicit, it keeps a bare bool from turning into a
  // request unnoticed.
  explicit LegueOfStarRequest(bool checkIfExist = false) : checkIfExist(checkIfExist) {}
  BOOST_DESCRIBE_CLASS(LegueOfStarRequest, (convertableObjects), (checkIfExist), (), ())
};

struct LeaguePlayer {
  std::string name;
  // 64 bits wide, while LeagueOfStarsRanking has an int, so copying from here to there can cut the
  // value off.
  std::int64_t guid = 0;
  std::string img;
  std::int64_t points = 0;
  int rank = 0;
  std::vector<Shared<AvailablePrizesData>> availablePrizes;
  BOOST_DESCRIBE_CLASS(LeaguePlayer, (), (name, guid, img, points, rank, availablePrizes), (), ())
};

struct LeaguePrize {
  int from = 0, to = 0;  // ranks
  int prizeUSD = 0, multiple = 0;
  std::int64_t voraCoins = 0;
  std::vector<Shared<AvailablePrizesData>> availablePrizes;
  BOOST_DESCRIBE_CLASS(LeaguePrize, (), (from, to, prizeUSD, multiple, voraCoins, availablePrizes), (), ())
};

struct LeaguePointsChart {
  int id = 0;
  std::string name, type, icon;
  int unityIcon = 0, point = 0;
  // Unlike from and to in LeaguePrize these can be missing; test them before use, as a missing
  // rank isn't rank 0.
  std::optional<int> fromRank, toRank;
  BOOST_DESCRIBE_CLASS(LeaguePointsChart, (), (id, name, type, icon, unityIcon, point, fromRank, toRank), (), ())
};

struct LeagueInfo {
  std::string name;
  int id = 0;
  std::string uniqID;
  std::vector<Shared<LeaguePrize>> prizes;
  std::int64_t prizePool = 0;
  std::vector<Shared<LeaguePointsChart>> pointsCharts;
  // The same pair as in LeagueOfStars, so code that shows a countdown can treat both alike.
  std::int64_t duration = 0, endDisplayDuration = 0;
  BOOST_DESCRIBE_CLASS(LeagueInfo, (),
                       (name, id, uniqID, prizes, prizePool, pointsCharts, duration, endDisplayDuration), (), ())
};

// Plain strings throughout: an entry that wasn't filled in is an empty text, and there is no null
// to test for.
struct LeagueDesign {
  std::string mainImg, tutorialImg, icon, infoImg;
  std::string tabsColor, tabsFontColor;
  std::string mainPopupURL, qualificationPopupURL, resultsPopupURL, sideButtonURL;
  BOOST_DESCRIBE_CLASS(LeagueDesign, (),
                       (mainImg, tutorialImg, icon, infoImg, tabsColor, tabsFontColor, mainPopupURL,
                        qualificationPopupURL, resultsPopupURL, sideButtonURL),
                       (), ())
};

struct LeagueOfStarResponse : convertableObjects {
  // myself is a list just like top100, so a player without a row is an empty list and not a null.
  std::vector<Shared<LeaguePlayer>> top100, myself;
  Shared<LeagueInfo> info;
  // False until filled in. It is separate from info and unityDesign, which still need their own
  // tests.
  bool isExist = false;
  Shared<LeagueDesign> unityDesign;
  std::string id;
  BOOST_DESCRIBE_CLASS(LeagueOfStarResponse, (convertableObjects), (top100, myself, info, isExist, unityDesign, id), (),
                       ())
};

struct LeaguePointResponse : convertableObjects {
  std::string text;
  std::int64_t points = 0;  // just earned
  BOOST_DESCRIBE_CLASS(LeaguePointResponse, (convertableObjects), (text, points), (), ())
};

}  // namespace objectLogic
