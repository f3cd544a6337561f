// The champion of the day: who has won most in each group of players.
#pragma once

#include "engine/basics/DateTime.h"
#include "records/convertableObjects.h"
#include "records/tournaments/RankUser.h"

namespace objectLogic {

// One group's champion of yesterday.
struct ChampionsList {
  std::string groupName;
  Shared<RankUser> user;
  int id = 0;  // of the group
  BOOST_DESCRIBE_CLASS(ChampionsList, (), (groupName, user, id), (), ())
};

struct Champions {
  std::vector<ChampionsList> championsList;
  BOOST_DESCRIBE_CLASS(Champions, (), (championsList), (), ())
};

// Today's standings of a group.
struct GroupRanks {
  Shared<RankUser> ChampionsOfTheDay;
  DateTime date;
  int id = 0;
  std::string name;
  std::vector<RankUser> players;
  BOOST_DESCRIBE_CLASS(GroupRanks, (), (ChampionsOfTheDay, date, id, name, players), (), ())
};

struct ChampionsResponse : convertableObjects {
  Shared<Champions> champions;
  int timeLeftInterval = 0;  // milliseconds to the end of the day
  Shared<GroupRanks> groupRanks;
  std::int64_t cotdTotalWin = 0;  // the prize
  BOOST_DESCRIBE_CLASS(ChampionsResponse, (convertableObjects), (champions, timeLeftInterval, groupRanks, cotdTotalWin),
                       (), ())
};

struct RanksUpdate : convertableObjects {
  Shared<RankUser> groupRank;  // the player's own entry
  std::int64_t oldUserRank = 0, pointsFromNextPlayer = 0;
  BOOST_DESCRIBE_CLASS(RanksUpdate, (convertableObjects), (groupRank, oldUserRank, pointsFromNextPlayer), (), ())
};

}  // namespace objectLogic
