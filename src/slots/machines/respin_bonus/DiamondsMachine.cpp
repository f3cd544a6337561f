/*
 * Plays the count of added diamonds from 0 to 100 as one sequence: wait, grow, count, shrink, then
 * report back through onDone.
 */
#include "slots/machines/respin_bonus/DiamondsMachine.h"

#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"

REGISTER_COMPONENT(DiamondsMachine);

void DiamondsMachine::ShowDiamonds(double delay, double countSeconds, Action<> onDone) {
  constexpr int Diamonds = 100;
  // Held until the sequence ends; only its OnDone clears it.
  slot->waitingForAnimations = true;
  FreeSpinsWrapper->SetActive(true);
  AddedDiamondsCounter->Set("0");
  auto count = [this](std::int64_t added) { AddedDiamondsCounter->Set(std::to_string(added)); };
  Sequence(this)
      .Wait(delay)
      .Append(Tween::Scale(AddedDiamondsSprite, 1.3f, 0.5))
      .Call([] { SlotSounds::Play("thunders"); })
      .Append(Tween::Number(this, 0, Diamonds, countSeconds, count))
      .Append(Tween::Scale(AddedDiamondsSprite, 0, 0.5))
      .OnDone([this, onDone] {
        FreeSpinsWrapper->SetActive(false);
        // Cleared before onDone, so what that starts finds the slot no longer waiting.
        slot->waitingForAnimations = false;
        onDone();
      });
}
