/*
 * Drives the diner's lights and builds suspense around the last reel. A landing may start the
 * anticipation when the answer already holds a win, and a computed win sets off the lights and
 * lifts the multiplier symbol above the win lines. The next spin puts the symbol back in its
 * layer. In free spins the lights run on, from the start callback to the end callback.
 */
#include "slots/machines/1134/SlotGame_1134.h"

#include "engine/content/Describe.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/SlotWinLines.h"

REGISTER_COMPONENT(SlotGame_1134);

namespace {
constexpr int MiddleRow = 2;
constexpr int Empty = 12;
}  // namespace

std::vector<std::vector<int>> SlotGame_1134::SymbolsWithoutWin() const {
  // Rows 1 and 3 hold nothing but the empty symbol, so the pictures stand in rows 0, 2 and 4.
  const std::vector<int> emptyRow(4, Empty);
  return {{7, 3, 2, 9}, emptyRow, {2, 6, 2, 8}, emptyRow, {1, 3, 5, 11}};
}

void SlotGame_1134::OnInitializing() {
  LogoAnimator->SetTrigger("playLogoOnce");
}

void SlotGame_1134::OnSpinBegin(const SlotWinDataPtr&) {
  // In free spins the logo keeps the loop that RunLights started.
  if (slot->mode != SlotMode::freeSpins) LogoAnimator->SetTrigger("stopAnim");
  LastReelAnimator->SetTrigger("stopAnim");
  LowerMultiplier();
}

void SlotGame_1134::OnReelLand(int reelIndex) {
  SlotCallbacks::OnReelLand(reelIndex);
  // Sent at each landing, so the last reel's own landing ends its anticipation.
  LastReelAnimator->SetTrigger("stopAnim");
  // Landings count from 1 and ReelAt from 0. With four reels this holds at landing 3, and
  // ReelAt(3) is then the last reel, still turning.
  bool isLastNext = reelIndex + 1 == slot->numberOfReels;
  bool hasWon = slot->SpinResponse && slot->SpinResponse->totalWin > 0;
  if (!isLastNext || !hasWon || slot->GetSlotState() != SlotState::spinning || slot->isFastMode) return;
  slot->ReelAt(reelIndex)->SetAnticipation(true, false);
  LastReelAnimator->SetTrigger("playAnticipation");
}

void SlotGame_1134::OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) {
  // During free spins these lights are already running, so a win does not trigger them again.
  if (slot->mode != SlotMode::freeSpins) {
    LinesLeftAnimator->SetTrigger("playOnce");
    LinesRightAnimator->SetTrigger("playOnce");
    LogoAnimator->SetTrigger("playLogoLoop");
  }
  LastReelAnimator->SetTrigger("playBlink");
  RaiseMultiplier();
  SlotCallbacks::OnAllWinsComputed(win, timesBet);
}

void SlotGame_1134::OnFreeSpinsStart(int, bool) {
  RunLights(true);
}

void SlotGame_1134::OnFreeSpinsEnd() {
  RunLights(false);
}

void SlotGame_1134::RunLights(bool isOn) {
  LinesLeftAnimator->SetBool("playAnim", isOn);
  LinesRightAnimator->SetBool("playAnim", isOn);
  LogoAnimator->SetTrigger(isOn ? "playLogoLoop" : "stopAnim");
}

// All lines end there, and would hide by how much they are multiplied.
void SlotGame_1134::RaiseMultiplier() {
  // Must come first. If the lines lie at 10, the symbol goes to 11, and raising it twice without
  // this would record 11 as its order at rest.
  LowerMultiplier();
  auto symbol = slot->SymbolAt(slot->numberOfReels - 1, MiddleRow);
  // Leaving here is harmless to a later LowerMultiplier, as _multiplier has just been set to null.
  if (!symbol || !slot->refs.winLines) return;
  _multiplier = symbol->GetSpriteRenderer();
  _orderAtRest = std::exchange(_multiplier->layer.order, slot->refs.winLines->GetWinLineLayer() + 1);
}

void SlotGame_1134::LowerMultiplier() {
  // Takes the reference away as it restores the order, so a repeated call does nothing.
  if (auto sprite = std::exchange(_multiplier, nullptr)) sprite->layer.order = _orderAtRest;
}
