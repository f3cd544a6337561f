/*
 * Turns on the free-spins wrapper and a win multiplier of 2, and restores the zoom before the base
 * class cleans up.
 */
#include "slots/machines/1138/SlotGame_1138.h"

#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"

REGISTER_COMPONENT(SlotGame_1138);

void SlotGame_1138::OnFreeSpinsStart(int, bool) {
  FreeSpinsWrapper->SetActive(true);
  slot->SetWinMultiplier(2);
}

void SlotGame_1138::OnDestroySlot() {
  _zoom.Restore();
  ReSpinMachine::OnDestroySlot();
}
