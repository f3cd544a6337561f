/*
 * Adds sounds and landing animations to the sticky machine: one sound as a spin begins, one for
 * each reel that lands, and more for special symbols.
 */
#include "slots/machines/1156/SlotGame_1156.h"

#include "engine/content/Describe.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"

REGISTER_COMPONENT(SlotGame_1156);

void SlotGame_1156::OnSpinBegin(const SlotWinDataPtr& data) {
  StickyMachine::OnSpinBegin(data);
  SlotSounds::Play("SpinBegin");
}

void SlotGame_1156::OnReelLand(int reelIndex) {
  // Reels from index 4 on share "ReelStop4".
  SlotSounds::Play("ReelStop" + std::to_string(std::min(reelIndex, 4)));
}

void SlotGame_1156::OnSpecialSymbolLanded(SetsType, const Ref<Object>& symbolObject, int count) {
  auto symbol = symbolObject ? symbolObject->Get<SlotSymbol>() : nullptr;
  int index = symbol ? symbol->symbolIndex : 0;
  // A missing symbol counts as index 0 and leaves here too, which the use of symbol below relies
  // on.
  if (index != WILD_SYMBOL && index != JACKPOT_SYMBOL && index != SCATTER_SYMBOL) return;
  if (index == JACKPOT_SYMBOL) SlotSounds::Play("JackpotLanded");
  if (index == SCATTER_SYMBOL && count > 2) After(0.1, this, [] { SlotSounds::Play("special_win_3"); });
  if (auto animator = symbol->Get<Animator>()) animator->SetTrigger(index == SCATTER_SYMBOL ? "playwin" : "Stop");
}
