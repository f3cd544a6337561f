// The second half of a spin: the reels land, the wins are shown, the pop-ups have their turn, and the next spin may
// come.
#include "slots/engine/Slot.h"

#include "core/log.h"
#include "engine/basics/Random.h"
#include "kit/PlayerWaits.h"
#include "network/SocketAnswers.h"
#include "records/slots/BonusGameRecords.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Neighbours.h"
#include "slots/engine/SlotCompute.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/SlotWins.h"
#include "slots/engine/SpinHold.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

using objectLogic::Cell;

namespace {

constexpr float SpreadSeconds = 1.3f;
constexpr double InAMoment = 0.001;  // with the next frame
constexpr int FewBets = 8;           // with fewer left, coins are offered
constexpr SetsType SpecialKinds[] = {SetsType::scatter, SetsType::bonus, SetsType::wild, SetsType::jackpot};

template <class Places>
std::vector<Cell> CellsOf(const Slot& slot, const Places& places) {
  std::vector<Cell> cells;
  for (auto& place : places)
    if (slot.SymbolAt(place.col, place.row)) cells.push_back(place.At());
  return cells;
}

// Of one that all players feed, the answer has only the sum.
std::vector<Cell> CellsOfJackpot(const Slot& slot, const objectLogic::WinningLine* line) {
  if (line) return CellsOf(slot, line->list);
  std::vector<Cell> cells;
  if (!slot.SpinResponse || !slot.SpinResponse->isJackpotWin) return cells;
  for (auto& [key, reel] : slot.reels)
    for (int row = 0; row < slot.reelViewHeight(); ++row)
      if (slot.SymbolAt(key, row)->symbolIndex == slot.JackpotSymbolIndex) cells.push_back({row, key});
  return cells;
}

// The end of the last one's dance ends the wait for them all.
void AnimateSpecialSymbols(Slot& slot, const std::vector<Cell>& cells) {
  if (cells.empty()) return slot.SpecialSymbolAnimEnd();
  for (auto& cell : cells) slot.ReelAt(cell.reel)->AnimateSymbol(cell.row, &cell == &cells.back(), true, false);
}

// Of a coin that an earlier visit has left on the reels.
std::int64_t AmountAsLeft(const objectLogic::SlotsInitGameResponse& settings, Cell cell) {
  if (settings.isBonusGame)
    for (auto& coin : settings.isBonusGame->winTable)
      if (coin && coin->At() == cell) return coin->totalWin;
  return 0;
}

// Of what lands at once one is heard, the last in the alphabet: it promises most. None where the promise is kept at
// once, with a fanfare.
void RingHope(const std::string& sound) {
  static std::string hope;
  static Job ringing;
  hope = std::max(hope, sound);
  if (ringing) return;
  ringing = After(InAMoment, nullptr, [] {
    std::string heard = std::exchange(hope, {});
    if (Slot::instance && Slot::instance->GetSlotState() != SlotState::showingSpecialSymbols) SlotSounds::Play(heard);
  });
}

// Reel sounds are heard on between two automatic spins, but not once nobody spins. The next one begins without an
// answer.
Routine EndReelSoundsWithAutoSpin(Ref<Slot> slot) {
  auto answer = slot->SpinResponse;
  co_await Until([=] { return slot->SpinMode != SlotSpinMode::autoSpin || slot->SpinResponse != answer; });
  if (slot->SpinResponse == answer) slot->StopReelSounds(true);
}

}  // namespace

// ---- Landing

const ScatterConfig& Slot::ConfigOf(SetsType kind) const {
  if (kind == SetsType::scatter) return FreeSpinsConfig;
  if (kind == SetsType::bonus) return BonusGameConfig;
  return kind == SetsType::jackpot ? JackpotGameConfig : WildGameConfig;
}

int& Slot::CountOf(SetsType kind) {
  if (kind == SetsType::scatter) return freeSpinsSymbolsCount;
  if (kind == SetsType::bonus) return bonusGameSymbolsCount;
  return kind == SetsType::jackpot ? jackpotSymbolsCount : wildSymbolsCount;
}

void Slot::StopNextReel(int reelIndex) {
  if (auto next = ReelAt(reelIndex)) next->StopSpinning();
}

void Slot::symbolLanded(SetsType kind, const Ref<Object>& symbol, int reelIndex) {
  int count = kind == SetsType::normal ? -1 : ++CountOf(kind);
  // A special symbol is heard as long as enough of its kind can still come. In re-spins only what is new clinks.
  bool isNew = !ReelAt(objectLogic::ReelKeyOf(reelIndex))->heldRows.contains(symbol->Get<SlotSymbol>()->rowIndex);
  bool isCoin = IsInBonusMode() && kind != SetsType::wild;
  bool raisesHope = count + ConfigOf(kind).CountReelsFrom(reelIndex) > ConfigOf(kind).MinValue;
  if (count > 0 && isNew && (isCoin || raisesHope))
    RingHope(isCoin ? "coin_landed"
                    : Format(kind == SetsType::jackpot ? "jp_special_win_{0}" : "special_win_{0}", std::min(count, 3)));
  OnSpecialSymbolLanded(kind, symbol, count);
}

void Slot::OnReelDoneSpinning(int reelIndex) {
  try {
    OnReelLand(reelIndex);
    ++numberOfReelsStopped;
    Anticipate(reelIndex);
    if (numberOfReelsStopped == std::ssize(reels)) OnAllReelsStopped(reelIndex);
  } catch (const std::exception& error) {
    LogFailure(fmt::format("{0} - reel -> {1}, ex -> {2}", "OnReelDoneSpinning", reelIndex, ExceptionText(error)));
  }
}

void Slot::Anticipate(int reelKey) {
  auto reel = ReelAt(reelKey);
  if (!reel) return;
  for (SetsType kind : SpecialKinds) {
    if (kind == SetsType::jackpot && ignoreAnticipation()) continue;
    auto& rule = ConfigOf(kind);
    if (CountOf(kind) >= rule.MinValue && rule.TakesPart(reelKey)) return reel->SetAnticipation(false, false);
  }
}

void Slot::OnAllReelsStopped(int reelIndex) {
  numberOfReelsStopped = 0;
  _lastWait.Kill();
  if (endFreeSpinsNoWins) EndFreeSpins();
  try {
    calculateWins();
  } catch (const std::exception& error) {
    LogFailure(fmt::format("{0} calculateWins == reels.Count - reel -> {1}, ex -> {2}", "OnReelDoneSpinning", reelIndex,
                           ExceptionText(error)));
    EndFailedSpin();
  }
}

void Slot::calculateWins() {
  useSuppliedResult = false;
  ShowWinTime = 0;
  SlotWinSpin win = refs.compute->calculateAllLinesWins();
  for (SetsType kind : SpecialKinds) CountOf(kind) = 0;
  StopReelSounds(false);
  Start(this, EndReelSoundsWithAutoSpin(this));
  if (_hasSpinFailed) return EndFailedSpin();

  auto answer = SpinResponse;
  win.totalWonStr = answer->totalWinStr;
  socketAPI::TellHeldNews();
  OnSpinDone(win.totalWonAdjusted, refs.credits->totalBet());
  if (win.totalWonAdjusted < 1 && win.totalWonStr.empty()) {
    if (SpinResponse) ShowBalanceAfterLoss();
    return OnSpinDoneNoWins.HasListeners() ? OnSpinDoneNoWins() : CheckForSpecialFeaturesEndOfSpin();
  }
  return OnShowWin.HasListeners() ? OnShowWin(win, answer) : showWins(win);
}

// Nothing goes on by itself below the pop-up that tells of it.
void Slot::EndFailedSpin() {
  setState(SlotState::ready);
  if (!PopupManager::IsPopupDisplaying(SPIN_ERROR_POPUP)) SlotPendingPopups::Instance().ShowPopups();
}

// ---- Wins

void Slot::showWins(const SlotWinSpin& win) {
  if (checkForSpreadedSymbols()) ShowWinTime = SpreadSeconds;
  OnShowMultiplier();
  After(ShowWinTime, this, [this, win] {
    std::int64_t bet = refs.credits->totalBet();
    OnAllWinsComputed(win, bet == 0 ? 0 : win.totalWonAdjusted / bet);
    showWinsOnly(win);
  });
}

void Slot::showWinsOnly(const SlotWinSpin&) {
  if (SpinMode == SlotSpinMode::autoSpin || mode == SlotMode::freeSpins || playAlwaysAllWins)
    setState(SlotState::playingAllwins);
  else
    setState(disableSpin ? SlotState::playingwinsWithDisable : SlotState::playingwins);
}

bool Slot::checkForSpreadedSymbols() {
  if (!SpinResponse || PreventSpreadSymbol || spreadedSymbolNumber <= 0) return false;
  bool hasSpread = false;
  for (auto& line : SpinResponse->winningLine) {
    for (auto& cell : line.list) {
      auto reel = cell.value == spreadedSymbolNumber ? ReelAt(cell.col) : nullptr;
      if (!reel ||
          (PreventSpreadSymbolOnWildColumn && tableIndexWild && std::ranges::count(*tableIndexWild, cell.col) > 0))
        continue;
      reel->ShowSpreadedSymbol(true, false);
      hasSpread = true;
    }
  }
  if (hasSpread) SlotSounds::Play(SOUNDS_NAMES::spreadedWild);
  return hasSpread;
}

std::int64_t Slot::GetAmountForSymbol(int row, int reelKey) const {
  if (OnGetAmountForSymbol.HasListeners()) {
    std::int64_t amount = 0;
    OnGetAmountForSymbol(row, reelKey, amount);
    return amount;
  }
  if (progressBarFillingSymbolAmount > 0) return progressBarFillingSymbolAmount;
  if (!SpinResponse) return AmountAsLeft(*Settings, {row, reelKey});
  if (auto& bonus = SpinResponse->reSpinBonusGame)
    for (auto& coin : bonus->winTable)
      if (coin.At() == Cell{row, reelKey}) return coin.totalWin;
  auto& amounts = SpinResponse->respinCoinsMultipleArray;
  return amounts.empty() ? 0 : amounts[Random::Int(0, std::ssize(amounts) - 1)];  // the last is never shown by chance
}

// ---- The end of the spin

void Slot::CheckForSpecialFeaturesEndOfSpin() {
  auto answer = SpinResponse;
  if (answer && answer->progressBar && answer->progressBar->isComplete && OnProgressBarCompleted.HasListeners()) {
    setState(SlotState::showingSpecialSymbols);
    refs.wins->reset();
    OnProgressBarCompleted();
  } else if (auto jackpot = CellsOfJackpot(*this, CheckForJackpotWinLine()); !jackpot.empty()) {
    setState(SlotState::showingSpecialSymbols);
    refs.wins->reset();
    OnStopSymbolsAnim();
    SlotSounds::Play(SOUNDS_NAMES::jackpotSymbolWinAnim);
    AnimateSpecialSymbols(*this, jackpot);
  } else {
    CheckForSpecialSymbolsAnim();
  }
  bool bringsMore = answer && (answer->isFreeSpinsWin != 0 || answer->freeSpinsNumber > 0 || answer->isBonusGameWin);
  bool isLoss = answer && answer->totalWin == 0 && !bringsMore;
  if (isLoss && answer->iMoneyCurrent >= 0 && answer->iMoneyCurrent / FewBets < refs.credits->totalBet())
    neighbours::showAlmostOutOfCoins();
}

void Slot::CheckForSpecialSymbolsAnim() {
  if (SpinResponse) {
    if (!SpinResponse->bonusGameCombo.empty()) return ShowTriggerSymbols(OnAnimatingBonusSymbol);
    if (!SpinResponse->freeSpinsCombo.empty()) return ShowTriggerSymbols(OnShowFreeSpinsSymbolsWin);
    bool isOver = SlotPendingPopups::Instance().IsSpinShown();  // it was its jackpot's pop-up that has closed
    if (!isOver && OnReachedEndOfSpin.HasListeners()) return OnReachedEndOfSpin();
  }
  setState(SlotState::ready);
  SlotPendingPopups::Instance().ShowPopups();  // the queue goes on to ContinueSlotPostPopups, also when it is empty
}

void Slot::ShowTriggerSymbols(const Event<>& show) {
  setState(SlotState::showingSpecialSymbols);
  refs.wins->reset();
  OnStopSymbolsAnim();
  show();
}

void Slot::OnAnimBonusSymbols() {
  if (!SpinResponse) return;
  setState(SlotState::showingSpecialSymbols);
  AnimateSpecialSymbols(*this, CellsOf(*this, SpinResponse->bonusGameCombo));
  SlotSounds::Play(SOUNDS_NAMES::bonusSymbolWinAnim);
}

void Slot::AnimateFreeSpinsSymbols() {
  if (!SpinResponse) return;
  setState(SlotState::showingSpecialSymbols);
  AnimateSpecialSymbols(*this, CellsOf(*this, SpinResponse->freeSpinsCombo));
  SlotSounds::Play(SOUNDS_NAMES::scatterSymbolWinAnim);
}

// Only once a jackpot's symbols have danced, a machine does what it has to do at the end of a spin.
void Slot::SpecialSymbolAnimEnd() {
  auto* jackpot = CheckForJackpotWinLine();
  bool isJackpotToCome = jackpot && !jackpot->list.empty() && !SlotPendingPopups::Instance().IsSpinShown();
  if (isJackpotToCome && OnReachedEndOfSpin.HasListeners()) return OnReachedEndOfSpin();
  if (SpinResponse && !SpinResponse->hugeSymbolUI) SlotPendingPopups::Instance().ShowPopups();
}

// The queue tells of its end whenever any pop-up comes or goes, also in the middle of a spin.
bool Slot::IsSpinUnderWay() const {
  if (AreSpinsHeld() || !SlotPendingPopups::Instance().IsSpinShown()) return true;
  if (!Jobs::FindByTag(END_OF_SPIN_JOB).empty()) return true;
  return state == SlotState::spinning || state == SlotState::snapping || PopupManager::currentShownPopup ||
         (disableSpin && SlotPendingPopups::Instance().PendingPopupCount() > 0);
}

bool Slot::IsAtRest() const {
  return MayStartSpin() && !disableSpin && mode == SlotMode::none && SpinMode == SlotSpinMode::none &&
         !IsSpinUnderWay();
}

void Slot::ContinueSlotPostPopups() {
  if (!_isOpen || IsSpinUnderWay()) return;
  if (!IsInBonusMode()) {
    ShowAllWins();
    UpdateJackpots();  // a meter that fell earlier would tell what the reels bring
  }
  if (!IgnoreBetOptionsChange && mode == SlotMode::none) checkForBetOptionsChange();  // else it keeps its bet
  disableSpin = false;
  if (mode == SlotMode::freeSpins && !IsFreeSpins()) return;  // their summary ends them
  if (mode == SlotMode::none && SlotPendingPopups::Instance().ShowLastPopups()) return;

  if (mode == SlotMode::freeSpins || SpinMode == SlotSpinMode::autoSpin) {
    StopAnyOtherFireSpin();
    setState(SlotState::ready);
    double pause = Hurried(autoSpinInterval);
    Every({.every = pause, .first = pause}, this, {this, &Slot::FireNextSpin}).Tag(FIRE_SPIN_JOB);
  } else if (state != SlotState::disabled) {
    setState(playAlwaysAllWins ? SlotState::playingAllwins : SlotState::playingwins);
  }
}

// The player may have ended auto-spin meanwhile. Under a pop-up, an advert or a cover nobody would see what is bet, so
// it waits; also while another machine is fetched, which may fail.
void Slot::FireNextSpin() {
  bool goesOn = mode == SlotMode::freeSpins || SpinMode == SlotSpinMode::autoSpin;
  bool isCovered = PopupManager::CheckForExitingPopupsCount() > 0 || neighbours::isOnTheWay() || PlayerWaits::DoesAny();
  if (goesOn && !IsInBonusMode() && isCovered) return;
  StopAnyOtherFireSpin();
  if (goesOn) FireSpin();
}
