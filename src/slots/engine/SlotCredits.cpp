/*
 * Keeps the bet as an index into the Slot's bet table and derives every amount from that index and
 * the number of lines. Choices of the player go through SetBetIndex, which also writes them to
 * playerSettings; choices of the game change the index alone, so they don't replace what the
 * player is remembered by. setCreditsAndBets reads those settings back to find the starting bet. A
 * borrowed bet is laid over this until ReturnBet.
 */
#include "slots/engine/SlotCredits.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/player/BalanceRecords.h"
#include "records/slots/GameDataRecords.h"
#include "services/BigNumberService.h"
#include "services/playerSettings.h"
#include "slots/engine/BetWeightService.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/controls/slotController.h"

REGISTER_COMPONENT(SlotCredits);

namespace {

bool RemembersBetOfEachMachine() {
  return GameState::user && GameState::user->enableBySwitch && GameState::user->enableBySwitch->EnableBetMemory;
}

}  // namespace

void SlotCredits::OnCreated() {
  slot = Get<Slot>();
}

// ---- What is chosen

int SlotCredits::CountBets() const {
  return static_cast<int>(slot->betsPerLine.size());
}

// An index past the end gives the last bet, and an empty table gives 0. A bet of 2.5 counts as 3,
// so totals are built from the rounded bet.
std::int64_t SlotCredits::getBetByIndex(int index) const {
  if (index < 0) return -1;
  if (CountBets() == 0) return 0;
  return static_cast<std::int64_t>(std::ceil(slot->betsPerLine[std::min(index, CountBets() - 1)].value));
}

double SlotCredits::getCurrentBetOption() const {
  return CountBets() == 0 ? 0 : slot->betsPerLine[std::clamp(betPerLineIndex, 0, CountBets() - 1)].value;
}

std::int64_t SlotCredits::totalCredits() const {
  return GameState::user && GameState::user->winnings ? GameState::user->winnings->voraCoins : 0;
}

// As it is played: a bet with a fraction is rounded up.
std::optional<int> SlotCredits::FirstReaching(double betPerLine) const {
  // With bets of 0.5, 1.5 and 3, asking for 2 finds index 1, since 1.5 is played as 2. Comparing
  // the raw values would miss it and land on 3.
  for (int index = 0; index < CountBets(); ++index)
    if (static_cast<double>(getBetByIndex(index)) >= betPerLine) return index;
  return {};
}

int SlotCredits::getMaxBetIndex() const {
  std::int64_t limit = slot->GetMaxBetBySlot();
  int highest = -1;
  for (int index = 0; index < CountBets(); ++index) {
    auto& bet = slot->betsPerLine[index];
    if (!bet.canBet) continue;
    // Stopping here relies on a table in rising order. A limit below 1 means none. If no bet
    // qualifies the result is -1, which SetBetIndex turns into the first bet.
    if (limit >= 1 && bet.value > static_cast<double>(limit)) break;
    highest = index;
  }
  return highest;
}

void SlotCredits::ShowTotalBet() const {
  if (slotController::instance) slotController::instance->UpdateTotalBetText(ToText(totalBet(), "N0"));
}

// ---- The player's choices

bool SlotCredits::incBetPerLine() {
  Step(true);
  return betPerLineIndex == CountBets() - 1;
}

void SlotCredits::decBetPerLine() {
  Step(false);
}

void SlotCredits::Step(bool up) {
  SlotState state = slot->GetSlotState();
  // Wins on show are cut short so that the bet can change at once. In any other state but ready,
  // the step is ignored and only the text is refreshed.
  if (state == SlotState::playingwins || state == SlotState::playingAllwins) slot->setState(SlotState::ready);
  // An index beyond the table is pulled back first: with 5 bets and index 7, a step down gives 3,
  // where 6 would only be clamped to 4.
  if (slot->GetSlotState() == SlotState::ready) SetBetIndex(std::min(betPerLineIndex, CountBets() - 1) + (up ? 1 : -1));
  ShowTotalBet();
}

void SlotCredits::SetBetIndex(int index) {
  if (CountBets() == 0) return;
  playerSettings::BetIndex = betPerLineIndex = std::clamp(index, 0, CountBets() - 1);
  if (RemembersBetOfEachMachine()) playerSettings::RemeberedLastBetSlotDictionary[slot->gameId] = getCurrentBetOption();
}

// ---- The game's choices

void SlotCredits::setCreditsAndBets(int lines, int index, std::int64_t betPerLine) {
  std::int64_t before = totalBet();
  linesPlayed = lines < 1 ? slot->Settings->linesNum : lines;
  // The order of min and max matters for an empty table: -1 becomes 0, whereas std::clamp must not
  // be given an upper bound below the lower one.
  betPerLineIndex = std::max(std::min(ChooseStartingBet(index, betPerLine), CountBets() - 1), 0);
  // What can't be paid for any more would only bring offers of coins.
  while (betPerLine <= 0 && !canPlaceBet() && minBet() <= totalCredits()) --betPerLineIndex;
  ShowTotalBet();
  if (slotController::instance) slotController::instance->checkStampsBetIndicator(false);
  if (betPerLine > 0 && totalBet() != before) slot->BetChanged();
}

// A bet that is asked for comes first, then the player's remembered choice; the given index counts
// only while nothing is remembered.
int SlotCredits::ChooseStartingBet(int index, std::int64_t betPerLine) const {
  int serversChoice = slot->Settings->defualtBetIndex;
  if (index == -1 && betPerLine > 0) return FirstReaching(static_cast<double>(betPerLine)).value_or(serversChoice);
  if (playerSettings::BetIndex < 0) return index >= 0 ? index : serversChoice;

  auto& remembered = playerSettings::RemeberedLastBetSlotDictionary;
  auto last = remembered.find(slot->gameId);
  if (!RemembersBetOfEachMachine() || last == remembered.end() || last->second <= 0) return playerSettings::BetIndex;
  int notAbove = 0;
  // Takes the highest bet not above the remembered one, again assuming rising order: with bets of
  // 1, 2 and 5 and 4 remembered, index 1. If all are higher, the first is taken.
  for (int each = 0; each < CountBets() && slot->betsPerLine[each].value <= last->second; ++each) notAbove = each;
  return notAbove;
}

void SlotCredits::BorrowBet(int lines, std::int64_t betPerLine) {
  // Only the first borrowing saves the bet; a second one before ReturnBet would otherwise save a
  // borrowed bet as the player's own.
  if (_ownBet < 0) _ownBet = getCurrentBet();
  setCreditsAndBets(lines, -1, betPerLine);
}

bool SlotCredits::ReturnBet() {
  if (_ownBet < 0) return false;
  std::int64_t own = std::exchange(_ownBet, -1);
  // On arrival the coins may have been too few for the player's choice. Where it isn't known by machine, it is a place
  // in the table of another one, which may mean a far higher bet here.
  if (RemembersBetOfEachMachine() || playerSettings::BetIndex < 0)
    own = getBetByIndex(std::max(ChooseStartingBet(-1, 0), 0));
  setCreditsAndBets(0, -1, own);
  return true;
}

// With 20 lines and bets of 1, 2 and 5, a total of 50 gives index 2, because 40 falls short and
// 100 reaches it.
int SlotCredits::IndexReaching(std::int64_t total) const {
  int index = 0;
  while (index < CountBets() - 1 && getBetByIndex(index) * linesPlayed < total) ++index;
  return index;
}

void SlotCredits::SetTotalBet(std::int64_t total) {
  if (linesPlayed > 0) {
    betPerLineIndex = IndexReaching(total);
    ShowTotalBet();
  }
  slot->BetChanged();
}

void SlotCredits::UnlockJackpot(std::int64_t total) {
  // The price is that of the bet which would really be set, and it can exceed the total asked for.
  // The remark below quotes it too.
  const std::int64_t bet = getBetByIndex(IndexReaching(total)) * linesPlayed;
  if (bet <= totalCredits() || BigNumberService::IsQuintillionQualified()) return SetTotalBet(total);
  SlotSounds::Play("press");
  if (slotController::instance)
    slotController::instance->UpdateRemarksText("This jackpot takes a bet of " + ToText(bet, "N0"));
}

void SlotCredits::SetBetByEnvelope(int envelope) {
  auto& weights = BetWeightService::Instance();
  auto& bets = weights.UseAlbumBetsWeight() ? weights.GetAlbumQualifiedBet() : slot->Settings->albumsQulifiedBets;
  if (envelope < 0 || envelope >= std::ssize(bets)) return;
  // Stored before the search, so it stays set even when no bet in the table reaches it and the
  // chosen bet is left alone.
  EnvelopeBet = bets[envelope];
  auto index = FirstReaching(static_cast<double>(EnvelopeBet));
  if (!index) return;
  setBetIndex(*index);
  slot->BetChanged();
}

void SlotCredits::setBetIndex(int index) {
  if (index < 0 || index >= CountBets()) return;
  betPerLineIndex = index;
  ShowTotalBet();
}
