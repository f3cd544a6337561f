/*
 * Adds logo sounds to the base machine's intro, two at 0.5 s and one at 2.7 s, and leaves the
 * scatters' win animation to CoinGame.
 */
#include "slots/machines/1147/SlotGame_1147.h"

#include "engine/content/Describe.h"
#include "slots/engine/SlotSounds.h"
#include "slots/machines/respin_bonus/CoinGame.h"

REGISTER_COMPONENT(SlotGame_1147);

void SlotGame_1147::OnPlayIntroSounds() {
  ReSpinMachine::OnPlayIntroSounds();
  After(0.5, this, [] {
    SlotSounds::Play("logo");
    SlotSounds::Play("logo_1");
  });
  After(2.7, this, [] { SlotSounds::Play("logo_2"); });
}

void SlotGame_1147::OnShowFreeSpinsSymbolsWin() {
  CoinGame::AnimateScatters();
}
