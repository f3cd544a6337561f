// Whether a bet can win keys, and how much it weighs. Only for the widgets: the server decides what a spin wins.
#pragma once

#include "records/slots/BetWeights.h"

namespace Features::MiniGame {

struct BetQualification {
  bool isQualified = false;
  float bar = 0;  // above 1 for a bet beyond the highest that is listed
};

// Of the machine on screen; without one it does not qualify. None: the server has named no bets for this round.
std::optional<BetQualification> QualifyBet(int round);

std::optional<BetQualification> IsBetQualifiedBySettings(std::vector<std::int64_t> qualifiedBets, std::int64_t bet);
std::optional<BetQualification> IsBetQualifiedByWeight(const std::vector<objectLogic::MiniGameBetsByRange>& rounds,
                                                       int round, std::int64_t bet);

}  // namespace Features::MiniGame
