/*
 * Adds a logo sound, landing effects and a dark overlay to the shared respin machine, and passes
 * the end of animations on to the jackpot popup. Most callbacks run the base first and then add
 * their effect. The second component only forwards animation events: the end of the appearance
 * starts the amount, and the end of the outro closes the popup.
 */
#include "slots/machines/1137/SlotGame_1137.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/machines/respin_bonus/CoinGame.h"

REGISTER_COMPONENT(SlotGame_1137);

REGISTER_COMPONENT(SlotGameAnimationEvent_1137);

void SlotGame_1137::OnPlayIntroSounds() {
  ReSpinMachine::OnPlayIntroSounds();
  After(0.5, this, [] { SlotSounds::Play(LOGO_SOUND); });
}

void SlotGame_1137::OnReelLand(int reelIndex) {
  ReSpinMachine::OnReelLand(reelIndex);
  int key = objectLogic::ReelKeyOf(reelIndex);
  // The landing effect is mere decoration: if a lookup throws, the error is logged and the spin
  // goes on, the base having already handled the landing.
  try {
    for (int row = 0; row < slot->reelViewHeight(); ++row) {
      int symbol = objectLogic::SymbolAt(slot->suppliedResult, {row, key});
      if (symbol == STOP_REELNUM_WILD || symbol == STOP_REELNUM_SCATTER)
        slot->ReelAt(key)->AnimateSymbol(row, false, false, false, STOP_TRIGGER);
    }
  } catch (const std::exception& error) {
    log::Error("OnReelLand 1137 effect failed - {0}", error.what());
  }
}

void SlotGame_1137::OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) {
  // Darkens the background before the base takes over the win.
  enableDisableBlackOverlay(true);
  ReSpinMachine::OnAllWinsComputed(win, timesBet);
}

void SlotGame_1137::OnShowFreeSpinsSymbolsWin() {
  // Replaces the base's handling, which is not called here.
  CoinGame::AnimateScatters();
}

void SlotGame_1137::enableDisableBlackOverlay(bool state) {
  // The overlay is optional, and without one this does nothing.
  if (blackOverlay) blackOverlay->SetActive(state);
}

void SlotGameAnimationEvent_1137::OnFinishedAppearAnimation() {
  if (jackpot) jackpot->AnimAmount();
}

void SlotGameAnimationEvent_1137::OnFinishedOutroAnimation() {
  if (jackpot) jackpot->DestroyPopup();
}
