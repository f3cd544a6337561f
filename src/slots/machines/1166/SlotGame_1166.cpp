#include "slots/machines/1166/SlotGame_1166.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"

REGISTER_COMPONENT(SlotGame_1166);

void SlotGame_1166::OnReelLand(int reelIndex) {
  SlotCallbacks::OnReelLand(reelIndex);
  if (!AreFull(1, reelIndex)) return;
  if (slot->GetSlotState() == SlotState::spinning) SlotSounds::Play(Format("jp_special_win_{0}", reelIndex));
  AnticipateAfter(reelIndex);
}

// Free spins that are won during free spins find the sky glowing already.
void SlotGame_1166::OnFreeSpinsStart(int number, bool) {
  if (slot->freeSpinsTotalNumber == number) bgAnimator->SetTrigger("In");
}
