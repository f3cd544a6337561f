// The survivor tournament as the server tells it: a group of players, and the circles whose fire zones burn the last.
#pragma once

#include "engine/basics/DateTime.h"
#include "engine/records/Json.h"
#include "records/prizes/PrizeRecords.h"

namespace Vora::TournamentRoyal {

BOOST_DEFINE_ENUM_CLASS(TournamentRoyalState, Inactive, Pending, Active)

// The phase of the circle that runs.
BOOST_DEFINE_ENUM_CLASS(TournamentRoyalActiveState, None, Regular, FireWarning, FireZone)

struct TournamentRoyalCircle : objectLogic::SocketAPIerror {
  int order = 0;
  float delay = 0, fire_delay = 0, burning_time = 0;  // seconds of calm, of warning, of fire
  int burn_ranks = 0;                                 // how many burn

  // Worked out by the model.
  UtcTime CircleStartDate, CircleStartFireWarningDate, CircleStartFireZoneDate, CircleEndDate;
  int PlayersBurntAfterThisCircle = 0;

  float TotalCircleDuration() const { return delay + fire_delay + burning_time; }
  BOOST_DESCRIBE_CLASS(TournamentRoyalCircle, (objectLogic::SocketAPIerror),
                       (order, delay, fire_delay, burning_time, burn_ranks), (), ())
};

struct TournamentRoyalPlayer {
  std::string guid, name, image;
  bool isBurn = false;
  int rank = 0;
  std::int64_t score = 0;
  BOOST_DESCRIBE_CLASS(TournamentRoyalPlayer, (), (guid, name, image, isBurn, rank, score), (), ())
};

struct TournamentRoyalGroup {
  std::string io_room, TR_group_id;
  int activePlayerLength = 0;
  std::vector<TournamentRoyalPlayer> players;
  std::int64_t CMprize = 0;
  bool isTournamentRoyal = false;
  std::int64_t T_player_cm_factor = 0;  // the pay table's value
  std::vector<double> bets;
  int defualtBetIndex = 0;
  BOOST_DESCRIBE_CLASS(TournamentRoyalGroup, (),
                       (io_room, TR_group_id, activePlayerLength, players, CMprize, isTournamentRoyal,
                        T_player_cm_factor, bets, defualtBetIndex),
                       (), ())
};

struct TournamentRoyalPrize {
  int from = 0, to = 0;  // ranks, both included
  std::vector<Shared<objectLogic::AvailablePrizesData>> availablePrizes;
  BOOST_DESCRIBE_CLASS(TournamentRoyalPrize, (), (from, to, availablePrizes), (), ())
};

struct TournamentRoyalStatus : convertableObjects {
  struct Capacity {
    int current = 0, max = 0;
    BOOST_DESCRIBE_CLASS(Capacity, (), (current, max), (), ())
  };

  TournamentRoyalState status = TournamentRoyalState::Inactive;
  std::int64_t slotId = 1128;
  std::optional<DateTime> startDate;  // of the joining
  std::optional<DateTime> gameStartDate, endDate;
  std::optional<DateTime> nextActiveDate;  // when to ask again
  std::optional<std::int64_t> duration;
  std::optional<bool> isPlayerActive;  // absent is neither joined nor left out
  Shared<Capacity> playersCount;
  std::vector<TournamentRoyalCircle> circles;
  Shared<TournamentRoyalGroup> TR_group;
  std::vector<TournamentRoyalPrize> prizes;

  // Set by the model.
  std::vector<float> FakePlayerJoinRate;  // the share of the joining time after which each seat counts as taken
  bool DidEnd = false;

  bool IsPending() const { return status == TournamentRoyalState::Pending; }
  bool IsRunning() const { return status == TournamentRoyalState::Active; }
  bool HasJoined() const { return isPlayerActive == true; }
  bool IsLeftOut() const { return isPlayerActive == false; }

  int MaxPlayers() const;
  int PlayersAmount() const;  // who seem to have joined, or who are left
  std::string ToString() const;

  BOOST_DESCRIBE_CLASS(TournamentRoyalStatus, (convertableObjects),
                       (status, slotId, startDate, gameStartDate, endDate, nextActiveDate, duration, isPlayerActive,
                        playersCount, circles, TR_group, prizes),
                       (), ())
};

struct TournamentRoyalPlayerStatus : convertableObjects {
  Shared<TournamentRoyalGroup> TR_group;
  BOOST_DESCRIBE_CLASS(TournamentRoyalPlayerStatus, (convertableObjects), (TR_group), (), ())
};

// ---- On the tournament's own socket

struct TournamentRoyalJoinIO : convertableObjects {
  std::string io_room;
  BOOST_DESCRIBE_CLASS(TournamentRoyalJoinIO, (convertableObjects), (io_room), (), ())
};

struct TournamentPlayersDataIO : objectLogic::SocketAPIerror {
  Json players;  // [[id, rank, score, burnt], ...]
  BOOST_DESCRIBE_CLASS(TournamentPlayersDataIO, (objectLogic::SocketAPIerror), (players), (), ())
};

struct TournamentRoyalCircleEnded : objectLogic::SocketAPIerror {
  std::vector<std::string> burnedPlayers;
  BOOST_DESCRIBE_CLASS(TournamentRoyalCircleEnded, (objectLogic::SocketAPIerror), (burnedPlayers), (), ())
};

// The player's result as the game itself sees it. It never travels.
struct TournamentRoyalEndPayload {
  int Rank = 0;
  std::optional<TournamentRoyalPrize> Win;
};

}  // namespace Vora::TournamentRoyal
