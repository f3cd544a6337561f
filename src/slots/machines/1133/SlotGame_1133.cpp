/*
 * Moves a big wild over the reels in free spins and shakes the view at large wins. When the
 * results arrive, the reels are held until the slab has reached its place. The slab stays between
 * free spins, so that the next one can slide it on, and falls away at the first spin in another
 * mode.
 */
#include "slots/machines/1133/SlotGame_1133.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"

REGISTER_COMPONENT(SlotGame_1133);

// ---- The slab

void SlotGame_1133::OnSpinBegin(const SlotWinDataPtr&) {
  winBetRatio = 0;
  if (slot->mode == SlotMode::freeSpins || !StandingWild()) return;
  DropWildAway(StandingWild()->randObject->place.LocalPosition().y - 20);
  // The multiplier goes together with the slab, so neither carries over into ordinary spins.
  slot->SetWinMultiplier(0);
}

void SlotGame_1133::OnSuppliedResults() {
  auto& wilds = slot->SpinResponse->randomWildsBig;
  if (slot->mode != SlotMode::freeSpins || wilds.empty()) return;
  // In the first row of cells, column 0 is the position on the reel and column 1 is the reel: {1,
  // 3} means position 1 on reel 3.
  const Grid<int>& cells = wilds.front();
  auto reel = cells.Has(0, 1) ? slot->ReelAt(cells(0, 1)) : nullptr;
  if (!reel) return;
  MoveWild(cells, reel->GetIndexPosition(cells(0, 0))).OnStart([] { SlotSounds::Play("stone_moving"); }).OnDone([this] {
    HoldReels(false);
  });
  HoldReels(true);
}

Tween SlotGame_1133::MoveWild(const Grid<int>& cells, Vec2 target) {
  // A slab that is already there slides after half a second. A new one is placed at the target's
  // x, so only its height has to move. Both take 1 second in all.
  if (auto* standing = StandingWild()) {
    standing->position = cells;
    return Tween::MoveLocal(standing->randObject, target, 0.5).Delay(0.5);
  }
  auto wild = AddWild(target.x, cells, true);
  return Tween::MoveLocalY(wild, target.y, 1).OnDone([wild] {
    wild->GetInChildren<Animator>()->SetTrigger("playanim");
  });
}

void SlotGame_1133::HoldReels(bool isHeld) {
  slot->waitingForResult = isHeld;
  BigWildBlackBg->SetActive(isHeld);
}

// ---- The view

void SlotGame_1133::OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) {
  // Kept because OnShowWinMultiplier is given no figures of its own.
  winBetRatio = timesBet;
  SlotCallbacks::OnAllWinsComputed(win, timesBet);
}

void SlotGame_1133::OnShowWinMultiplier() {
  // A win of exactly 5 times the bet does not shake the view; 6 times does.
  if (winBetRatio > 5) _zoom.Leap();
}

void SlotGame_1133::OnDestroySlot() {
  _zoom.Restore();
  SlotCallbacks::OnDestroySlot();
}
