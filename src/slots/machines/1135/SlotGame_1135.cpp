#include "slots/machines/1135/SlotGame_1135.h"

#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"

REGISTER_COMPONENT(SlotGame_1135);

void SlotGame_1135::OnFreeSpinsStart(int, bool) {
  slot->FireSpin();
  SlotSounds::Play(SOUNDS_NAMES::freeSpinsBg);
}
