// Whether a bet can win keys, and how much it weighs. Only for the widgets: the server decides what a spin wins.
#pragma once

#include "records/slots/BetWeights.h"
#include "ui/widgets/UiProgressFillAmount.h"

namespace Features::MiniGame {

struct BetQualification {
  enum class Flaw { None, NoList, OnlyZero, NoRound };  // of what the server has named; each widget has its own answer

  bool isQualified = false;
  float bar = 0;  // above 1 for a bet beyond the highest that is listed
  Flaw flaw = Flaw::None;

  bool IsTooLow() const { return !isQualified && flaw == Flaw::None; }
  void ShowIn(UiProgressFillAmount& fill) const;
};

// Of the machine on screen; without one it does not qualify.
BetQualification QualifyBet(int round);

BetQualification IsBetQualifiedBySettings(std::vector<std::int64_t> qualifiedBets, std::int64_t bet);
BetQualification IsBetQualifiedByWeight(const std::vector<objectLogic::MiniGameBetsByRange>& rounds, int round,
                                        std::int64_t bet);

std::string NoBetsInRound(int round);  // for the log

}  // namespace Features::MiniGame
