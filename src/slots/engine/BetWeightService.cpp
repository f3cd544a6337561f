/*
 * Subscribes to the machine's events once a logged-in user has the bets_groups switch, and copies
 * the bet data out of what they bring. Machine settings and spin responses both pass through Take,
 * where the later one replaces the earlier field by field.
 */
#include "slots/engine/BetWeightService.h"

#include "core/StartState.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"

namespace {

bool IsSwitchOn(bool objectLogic::EnableBySwitch::*which) {
  return GameState::user && GameState::user->enableBySwitch && (*GameState::user->enableBySwitch).*which;
}

// An empty list means that nothing was said, so a spin without album bets does not wipe those from
// the machine's settings.
template <class T>
void TakeIfTold(OfLogin<std::vector<T>>& kept, const std::vector<T>& told) {
  if (!told.empty()) kept = told;
}

void TakeIfTold(OfLogin<std::int64_t>& kept, std::int64_t told) {
  if (told > 0) kept = told;
}

}  // namespace

void BetWeightService::Initialize() {
  StartState::OnUserLoginComplete.AddSingle({this, &BetWeightService::InitializePostLogin});
}

void BetWeightService::InitializePostLogin() {
  // While the switch is off nothing is marked as done, so a later login can still subscribe. Once
  // it is done, another login does not add the listeners again.
  if (IsInitialized || !IsSwitchOn(&Switches::bets_groups)) return;
  Slot::OnSlotObjectsReady.Add(this, &BetWeightService::OnSlotObjectsReady);
  Slot::OnSuppliedResults.Add(this, &BetWeightService::OnSuppliedResults);
  IsInitialized = true;
}

bool BetWeightService::IsOn(bool Switches::*which) const {
  return IsInitialized && IsSwitchOn(which);
}

void BetWeightService::OnSlotObjectsReady() {
  if (Slot::instance && Slot::instance->Settings) Take(*Slot::instance->Settings);
}

void BetWeightService::OnSuppliedResults() {
  if (Slot::instance && Slot::instance->SpinResponse) Take(*Slot::instance->SpinResponse);
}

void BetWeightService::Take(const objectLogic::BetWeights& news) {
  TakeIfTold(_slotHuntBetsByRange, news.slotHuntBetsByRange);
  TakeIfTold(_miniGameBetsByRange, news.miniGameBetsByRange);
  TakeIfTold(_albumBetsByRange, news.albumBetsByRange);
  TakeIfTold(_collectionModelBetsByRange, news.collectionModelBetsByRange);
  TakeIfTold(_albumQualifiedBets, news.albumsQulifiedBets);
  TakeIfTold(_celebLeagueQualifiedBet, news.celebLeagueQulifiedBet);
  TakeIfTold(_chaseChallengesQualifiedBet, news.chaseChallengesQualifiedBet);
  TakeIfTold(_teamChallengesQualifiedBet, news.teamChallengesQualifiedBet);
  TakeIfTold(_miniGameChallengesQualifiedBet, news.miniGameChallengesQualifiedBet);
  // An absent value becomes 0, which TakeIfTold passes over.
  TakeIfTold(_questChallengesQualifiedBet, news.questChallengesQualifiedBet.value_or(0));
}
