// The slot tournaments: the one that runs in a machine, and the list of all. Lengths of time are milliseconds.
#pragma once

#include "engine/basics/Clock.h"
#include "records/convertableObjects.h"

namespace objectLogic {

struct TournamentInitRequest : convertableObjects {
  explicit TournamentInitRequest(int gameID = 0) : gameID(gameID) {}
  int gameID;
  BOOST_DESCRIBE_CLASS(TournamentInitRequest, (convertableObjects), (gameID), (), ())
};

struct TournamentPlayer {
  static constexpr int Unranked = -1;  // as rank and score

  std::string id;  // the player's guid
  std::string name, socketID, image;
  int rank = 0;
  std::int64_t score = 0;
  bool isBot = false;
  std::int64_t bets = 0;
  BOOST_DESCRIBE_CLASS(TournamentPlayer, (), (id, name, socketID, image, rank, score, isBot, bets), (), ())
};

struct TournamentPlayerPrize {
  int rankStart = 0;
  int rankEnd = 0;         // -1: the last row has no bound
  std::int64_t prize = 0;  // for each of these ranks
  BOOST_DESCRIBE_CLASS(TournamentPlayerPrize, (), (rankStart, rankEnd, prize), (), ())
};

struct TournamentResponse : convertableObjects {
  std::int64_t elapsedTime = 0, duration = 0;
  int currPlayerIndex = 0;  // -1: the player has no rank yet
  int activePlayerLength = 0;
  std::optional<std::vector<TournamentPlayer>> players;  // none: no tournament is running
  std::vector<TournamentPlayer> topPlayers;
  std::int64_t prize = 0;  // the pool
  std::vector<TournamentPlayerPrize> prizes;
  int fromLevel = 0, toLevel = 0;
  bool isWildTournament = false;
  std::int64_t T_player_cm_factor = 0, scoreFactor = 0;  // in a wild one, so many coins make so many points
  double arrivedAt = engine::Clock::Steady();            // from then on its time has passed further
  BOOST_DESCRIBE_CLASS(TournamentResponse, (convertableObjects),
                       (elapsedTime, duration, currPlayerIndex, activePlayerLength, players, topPlayers, prize, prizes,
                        fromLevel, toLevel, isWildTournament, T_player_cm_factor, scoreFactor),
                       (), ())
};

// ---- The list ----

struct GameID {
  int gameID = 0, fromLevel = 0;
  int unlock = 0;  // the level from which it can be played
  BOOST_DESCRIBE_CLASS(GameID, (), (gameID, fromLevel, unlock), (), ())
};

struct TournamentsHall {
  std::string id, name;
  std::vector<GameID> gameIDs;  // the first is its picture
  int fromLevel = 0, toLevel = 0;
  std::int64_t elapsedTime = 0, duration = 0;
  int players = 0;
  std::int64_t prize = 0;
  BOOST_DESCRIBE_CLASS(TournamentsHall, (),
                       (id, name, gameIDs, fromLevel, toLevel, elapsedTime, duration, players, prize), (), ())
};

struct TournamentsHallResponse : convertableObjects {
  std::vector<Shared<TournamentsHall>> TournamentsHallList;
  std::vector<int> unlocks;
  BOOST_DESCRIBE_CLASS(TournamentsHallResponse, (convertableObjects), (TournamentsHallList, unlocks), (), ())
};

}  // namespace objectLogic
