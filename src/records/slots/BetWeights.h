// Which bets count for the features that ride on spins, and how much.
#pragma once

#include "core/Names.h"
#include "engine/records/Record.h"

namespace objectLogic {

// How full a feature's bar is at the two ends of a range of bets.
struct RangeFill {
  float mobileFromPercent = 0, mobileToPercent = 0;
  BOOST_DESCRIBE_CLASS(RangeFill, (), (mobileFromPercent, mobileToPercent), (), ())
};

struct BetsByRange {
  int roundIndex = 0;
  std::int64_t betFrom = 0;
  std::int64_t betTo = 0;  // -1: no end
  Shared<RangeFill> clientData;
  BOOST_DESCRIBE_CLASS(BetsByRange, (), (roundIndex, betFrom, betTo, clientData), (), ())
};

struct MiniGameBetsByRange {
  int roundIndex = 0;
  std::vector<BetsByRange> betsByRange;
  BOOST_DESCRIBE_CLASS(MiniGameBetsByRange, (), (roundIndex, betsByRange), (), ())
};

// Part of a machine's game data and of every spin. What is empty or 0 has not changed.
struct BetWeights {
  std::vector<BetsByRange> slotHuntBetsByRange;
  std::vector<MiniGameBetsByRange> miniGameBetsByRange;
  std::vector<BetsByRange> collectionModelBetsByRange, albumBetsByRange;
  std::int64_t celebLeagueQulifiedBet = 0, chaseChallengesQualifiedBet = 0, teamChallengesQualifiedBet = 0,
               miniGameChallengesQualifiedBet = 0;
  std::optional<std::int64_t> questChallengesQualifiedBet;
  std::vector<std::int64_t> albumsQulifiedBets;  // ascending
  BOOST_DESCRIBE_CLASS(BetWeights, (),
                       (slotHuntBetsByRange, miniGameBetsByRange, collectionModelBetsByRange, albumBetsByRange,
                        celebLeagueQulifiedBet, chaseChallengesQualifiedBet, teamChallengesQualifiedBet,
                        miniGameChallengesQualifiedBet, questChallengesQualifiedBet, albumsQulifiedBets),
                       (), ())
};

}  // namespace objectLogic
