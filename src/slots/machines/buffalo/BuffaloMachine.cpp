/*
 * Spreads the reels that are filled with one symbol and fits this show into the end of a spin. A
 * win goes through OnShowWin, which puts the ordinary show off for a second if a reel has spread.
 * A spin without line wins may still hold a jackpot: OnSpinDoneNoWins then spreads all reels and
 * leaves the rest to ShowJackpot. StampedeMachine adds a shaking panel, and remembers in spinShake
 * that a sound has to be stopped at the next spin.
 */
#include "slots/machines/buffalo/BuffaloMachine.h"

#include "engine/content/Describe.h"
#include "records/slots/JackpotRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/controls/slotController.h"
#include "slots/machines/common/GuardWinHook.h"

REGISTER_COMPONENT(BuffaloMachine);
REGISTER_COMPONENT(StampedeMachine);

namespace {

// Stops at the first row that the grid lacks, so a short column is judged by the cells it has, and
// one without cells passes as full.
bool IsFullOf(int symbol, const Grid<int>& grid, int reelKey, std::size_t rows) {
  for (std::size_t row = 0; row < rows && grid.Has(row, reelKey); ++row)
    if (grid(row, reelKey) != symbol) return false;
  return true;
}

}  // namespace

void BuffaloMachine::OnInitializing() {
  SlotSounds::Play("pre_logo");
  After(1, this, [] { SlotSounds::Play("flare"); });
  After(1.25, this, [] { SlotSounds::Play("logo"); });
}

bool BuffaloMachine::AreFull(int firstReelIndex, int lastReelIndex) const {
  if (slot->suppliedResult.IsEmpty()) return false;
  // Reels are counted from 1 here and grid columns from 0: AreFull(2, 4) looks at the columns 1, 2
  // and 3.
  for (int key = firstReelIndex - 1; key < lastReelIndex; ++key)
    if (!IsFullOf(BUFFALO_SYMBOL, slot->suppliedResult, key, slot->reelViewHeight())) return false;
  return true;
}

void BuffaloMachine::AnticipateAfter(int reelIndex) {
  // ReelAt counts from 0, so the number of the reel that has landed is already the key of the next
  // one: 3 gives the fourth reel. Behind the last there is none.
  if (auto next = slot->ReelAt(reelIndex)) next->SetAnticipation(false, true);
}

void BuffaloMachine::OnSpinDone(std::int64_t, std::int64_t) {
  slot->UseCustomTableIndex = 0;
}

void BuffaloMachine::OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) {
  if (!answer || !CheckForSpreadedAnimations(*answer)) return SlotCallbacks::OnShowWin(win, answer);
  SlotSounds::Play("flare");
  // The win and the answer are captured as copies, because the caller's references may be gone a
  // second later.
  After(1, this, [this, win, answer] {
    Stampede();
    SlotCallbacks::OnShowWin(win, answer);
  });
}

bool BuffaloMachine::CheckForSpreadedAnimations(const objectLogic::SpinResponse& answer) {
  if (answer.totalWin <= 0 && !answer.isJackpotWin && !answer.personalJackpotClassicWin && !answer.isBigWin)
    return false;
  const Grid<int>& grid = answer.ShownGrid();
  bool hasSpread = false;
  for (auto& [key, reel] : slot->reels) {
    // The test of row 0 keeps out reels that the grid has no column for, which IsFullOf would call
    // full.
    if (!grid.Has(0, key) || !IsFullOf(BUFFALO_SYMBOL, grid, key, grid.Rows())) continue;
    reel->ShowSpreadedSymbol(false, _animatesSpread);
    hasSpread = true;
  }
  return hasSpread;
}

void BuffaloMachine::Stampede() {
  SlotSounds::Play("stampede");
}

void BuffaloMachine::OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) {
  GuardWinHook(slot->gameId, [&] { SlotCallbacks::OnAllWinsComputed(win, timesBet); });
}

bool BuffaloMachine::HasWonJackpot() const {
  auto& answer = slot->SpinResponse;
  return answer && answer->personalJackpotClassicWin && answer->personalJackpotClassicWin->IsWin();
}

void BuffaloMachine::OnSpinDoneNoWins() {
  if (!HasWonJackpot()) return SlotCallbacks::OnSpinDoneNoWins();
  slot->setState(SlotState::showingSpecialSymbols);
  slotController::ClearWin();
  for (auto& [key, reel] : slot->reels) reel->ShowSpreadedSymbol(false, _animatesSpread);
  // Only the default end of the spin waits two seconds; ShowJackpot below runs at once, while the
  // reels have just spread.
  After(2, this, [this] { SlotCallbacks::OnSpinDoneNoWins(); });
  ShowJackpot();
}

// ---- StampedeMachine

void StampedeMachine::OnSpinBegin(const SlotWinDataPtr&) {
  // The exchange clears the flag, so one stampede is stopped once.
  if (std::exchange(spinShake, false)) SlotSounds::Stop("stampede");
}

void StampedeMachine::OnSuppliedResults() {
  slot->SpinResponse->nextTableIndex = 0;
}

// The first reel may hold anything.
void StampedeMachine::OnReelLand(int reelIndex) {
  SlotCallbacks::OnReelLand(reelIndex);
  // With reels 2 to 4 full, the landing of reel 4 makes reel 5 anticipate; when that is full too,
  // the panel shakes.
  if (reelIndex < 3 || !AreFull(2, reelIndex)) return;
  AnticipateAfter(reelIndex);
  if (reelIndex != 5) return;
  // Ends an earlier shake while its handle is still held; after the assignment it could no longer
  // be killed from here.
  _shake.Kill();
  _shake = Tween::ShakePosition(shakePanelObj, {0.1f, 0.1f}, 100, 37, 90, false);
  SlotSounds::Play("shake");
}

void StampedeMachine::Stampede() {
  spinShake = true;
  BuffaloMachine::Stampede();
}

void StampedeMachine::OnSpinDoneNoWins() {
  // With a jackpot the shake goes on until OnJackpotEnded.
  if (!HasWonJackpot()) _shake.Kill();
  BuffaloMachine::OnSpinDoneNoWins();
}

// Reads the answer and its jackpot without a test, so it may be called only after HasWonJackpot
// has said yes.
void StampedeMachine::ShowJackpot() {
  SlotSounds::Play("flare");
  After(1, this, {this, &StampedeMachine::Stampede});
  slot->SpinResponse->personalJackpotClassicWin->aWinningLine.clear();
  ShowWinner(true);
}

void StampedeMachine::OnJackpotEnded() {
  _shake.Kill();
  ShowWinner(false);
}

void StampedeMachine::ShowWinner(bool isShown) {
  JackpotWinnerText->SetActive(isShown);
  JackpotAmountText->SetActive(!isShown);
}
