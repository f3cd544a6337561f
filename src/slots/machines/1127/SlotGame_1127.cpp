/*
 * In free spins the walk to the reel starts before the base class handles the spin.
 */
#include "slots/machines/1127/SlotGame_1127.h"

#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"

REGISTER_COMPONENT(SlotGame_1127);

void SlotGame_1127::OnSpinBegin(const SlotWinDataPtr& data) {
  if (slot->mode == SlotMode::freeSpins) WalkToNamedReel();
  WildReelMachine::OnSpinBegin(data);
}
