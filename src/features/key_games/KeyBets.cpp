/*
 * Judges a bet against what the server lists for key games and turns it into a bar, where 1 is
 * full. QualifyBet takes the total bet of the slot and picks the source: the ranges of the round
 * when weights are in use, else the slot's plain list. Without a slot, its settings or its
 * credits, the result is the default, unqualified one.
 */
#include "features/key_games/KeyBets.h"

#include "engine/basics/Format.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/BetWeightService.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"

namespace Features::MiniGame {
namespace {

using Flaw = BetQualification::Flaw;

constexpr std::int64_t OpenEnded = -1;

float Share(std::int64_t bet, std::int64_t from, std::int64_t to) {
  return static_cast<float>((static_cast<double>(bet) - from) / (static_cast<double>(to) - from));
}

// A range includes its start but not its end. With 100 to 1000 at 10 to 40 percent, 550 is halfway
// and gives 0.25. An open-ended range has no width to interpolate over, so its starting percent
// holds for all bets from there on. A bet in no range gives 0.
float BarInRanges(const std::vector<objectLogic::BetsByRange>& ranges, std::int64_t bet) {
  for (auto& range : ranges) {
    if (!range.clientData || bet < range.betFrom) continue;
    float from = range.clientData->mobileFromPercent, to = range.clientData->mobileToPercent;
    if (range.betTo == OpenEnded) return from / 100;
    if (bet < range.betTo) return std::lerp(from, to, Share(bet, range.betFrom, range.betTo)) / 100;
  }
  return 0;
}

}  // namespace

void BetQualification::ShowIn(UiProgressFillAmount& fill) const {
  fill.UpdateProgressBar(bar);
  // Capped first, since converting a float too large for an int is undefined, and a huge bet over
  // a short list could give one. A bar of 1.2 rounds up to 2.
  fill.UpdateIndcators(static_cast<int>(std::ceil(std::min(bar, 1000.f))));
}

std::string NoBetsInRound(int round) {
  return Format("no bets are named for round {0}", round);
}

BetQualification QualifyBet(int round) {
  auto& slot = Slot::instance;
  if (!slot || !slot->Settings || !slot->refs.credits) return {};
  std::int64_t bet = slot->refs.credits->totalBet();
  if (auto& weights = BetWeightService::Instance(); weights.UseMiniGameBetsWeight())
    return IsBetQualifiedByWeight(weights.GetMiniGameBetsRange(), round, bet);
  return IsBetQualifiedBySettings(slot->Settings->qualifiedForMiniGamesKeys, bet);
}

BetQualification IsBetQualifiedBySettings(std::vector<std::int64_t> qualifiedBets, std::int64_t bet) {
  if (qualifiedBets.empty()) return {.flaw = Flaw::NoList};
  // Sorts a copy: the list comes by value, so the slot's settings keep their order.
  std::ranges::sort(qualifiedBets);
  // The condition serves as the index: a leading 0 is skipped if more follows, so {0, 100, 500,
  // 1000} starts at 100.
  std::int64_t least = qualifiedBets[qualifiedBets.front() == 0 && qualifiedBets.size() > 1];
  std::int64_t most = qualifiedBets.back();
  if (bet < least) return {};
  // A single bet leaves no width to divide by, so reaching it fills the bar.
  return {true, most > least ? Share(bet, least, most) : 1, most == 0 ? Flaw::OnlyZero : Flaw::None};
}

BetQualification IsBetQualifiedByWeight(const std::vector<objectLogic::MiniGameBetsByRange>& rounds, int round,
                                        std::int64_t bet) {
  if (rounds.empty()) return {};
  auto entry = std::ranges::find(rounds, round, &objectLogic::MiniGameBetsByRange::roundIndex);
  if (entry == rounds.end()) return {.flaw = Flaw::NoRound};
  if (entry->betsByRange.empty()) return {};
  // The ranges are not sorted here, so the lowest has to come first.
  return {bet >= entry->betsByRange.front().betFrom, BarInRanges(entry->betsByRange, bet)};
}

}  // namespace Features::MiniGame
