/*
 * Shows diamonds being added as free spins begin. OnFreeSpinsStart picks the amount and raises the
 * slot's waitingForAnimations; the next OnSpinBegin sees both and starts the show, and StrikeReels
 * lowers the flag at its end, so later spins pass by.
 */
#include "slots/machines/1130/SlotGame_1130.h"

#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"

REGISTER_COMPONENT(SlotGame_1130);

void SlotGame_1130::OnFreeSpinsStart(int number, bool fromStart) {
  if (fromStart || !slot->SpinResponse) return;  // they were won on an earlier visit
  slot->waitingForAnimations = true;
  // 8 spins give 150, 12 give 100 and any other number 200.
  diamondsToAdd = diamonds[number == 8 ? 1 : number == 12 ? 0 : 2];
}

void SlotGame_1130::OnSpinBegin(const SlotWinDataPtr&) {
  if (!slot->waitingForAnimations || diamondsToAdd <= 0) return;
  FreeSpinsWrapper->SetActive(true);
  Tween::Fade(LightningBg, 0.7f, 0.3);
  Tween::Fade(AddedBg, 1, 0.3);
  SlotSounds::Play("thunders");
  Tween::Number(this, 0, diamondsToAdd, 4,
                [this](std::int64_t added) { AddedDiamondsCounter->Set(std::to_string(added)); });
  Start(this, StrikeReels());
}

Routine SlotGame_1130::StrikeReels() {
  // Each of the five reels is struck once for a second, so the strikes outlast the four-second
  // counter.
  std::array order{0, 1, 2, 3, 4};
  Random::Shuffle(order);
  for (int reelKey : order) {
    Lightning->place.SetLocalPosition({slot->ReelAt(reelKey)->GetIndexPosition(0).x, 0});
    Lightning->SetActive(true);
    co_await Seconds(1);
    Lightning->SetActive(false);
  }
  Tween::Fade(LightningBg, 0, 0.3);
  slot->waitingForAnimations = false;
}

void SlotGame_1130::OnFreeSpinsEnd() {
  Tween::Fade(AddedBg, 0, 0.3);
  FreeSpinsWrapper->SetActive(false);
  AddedDiamondsCounter->Set("");
}
