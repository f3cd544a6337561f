/*
 * Starts the music of the free spins, then fires the first spin once nothing covers the machine.
 */
#include "slots/machines/1135/SlotGame_1135.h"

#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/popups/Uncovered.h"

REGISTER_COMPONENT(SlotGame_1135);

void SlotGame_1135::OnFreeSpinsStart(int, bool) {
  SlotSounds::Play(SOUNDS_NAMES::freeSpinsBg);
  Start(this, SpinOnceSeen());
}

Routine SlotGame_1135::SpinOnceSeen() {
  co_await Uncovered();
  // The mode is tested after the wait, since it may have changed by then.
  if (slot->mode == SlotMode::freeSpins) slot->FireSpin();
}
