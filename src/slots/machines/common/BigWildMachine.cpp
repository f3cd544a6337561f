/*
 * Lays a copy of BigWildSymbol over the reels for the free spins and takes it away afterwards. The
 * slot's instatiedRandomBigSymbols ties the steps together: AddWild enters the wild with its
 * cells, StandingWild finds it at the front, and DropWildAway empties the list. WildReelMachine
 * reads the reel from tableIndexWild, and moves a wild that already stands instead of adding
 * another.
 */
#include "slots/machines/common/BigWildMachine.h"

#include "engine/content/Describe.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"

REGISTER_COMPONENT(BigWildMachine);

// The pointer leads into the slot's list and is good only until that list changes.
BigRandomSymbol* BigWildMachine::StandingWild() const {
  auto& wilds = slot->instatiedRandomBigSymbols;
  return wilds.empty() || !wilds.front().randObject ? nullptr : &wilds.front();
}

Ref<Object> BigWildMachine::AddWild(float x, Grid<int> cells, bool notRemoveOnSpin) {
  auto wild = Object::Copy(BigWildSymbol, GetObject());
  wild->place.SetLocalX(x);
  for (auto& part : wild->GetAllInChildren<Graphic>(true)) part->ownClip = slot->SymbolsMask->Get<Clip>();
  slot->instatiedRandomBigSymbols.push_back(
      {.randObject = wild, .position = std::move(cells), .notRemoveOnSpin = notRemoveOnSpin});
  return wild;
}

// The wild covers nothing from now on, though it is still seen to fall.
void BigWildMachine::DropWildAway(float toY) {
  if (!StandingWild()) return;
  // This reference is taken before the list is cleared, since the tween still needs the object.
  auto wild = StandingWild()->randObject;
  slot->instatiedRandomBigSymbols.clear();
  Tween::MoveLocalY(wild, toY, 1).Delay(0.5).OnDone([wild] { wild->Destroy(); });
}

// ---- Whole reels

void WildReelMachine::OnFreeSpinsStart(int, bool fromStart) {
  // The reel from the settings steps in only at the start, and only when no usable one is named
  // yet.
  if (fromStart && !NamedReel()) slot->tableIndexWild = slot->Settings->tableIndexWild;
  if (StandingWild()) return WalkToNamedReel();  // more were won
  auto reelKey = NamedReel();
  if (!reelKey) return;
  float x = slot->ReelAt(*reelKey)->GetIndexPosition(0).x;
  Tween::MoveLocalY(AddWild(x, createBigSymbolPositions(*reelKey), _manner.notRemoveOnSpin), 0, 1);
  SlotSounds::Play(SOUNDS_NAMES::spreadedWild);
}

void WildReelMachine::OnSpinBegin(const SlotWinDataPtr&) {
  if (slot->mode == SlotMode::freeSpins) return;
  DropWildAway(_manner.dropsTo);
  slot->tableIndexWild = std::vector<int>();
}

void WildReelMachine::WalkToNamedReel() {
  auto reelKey = NamedReel();
  auto* wild = StandingWild();
  if (!reelKey || !wild) return;
  wild->position = createBigSymbolPositions(*reelKey);
  Tween::MoveLocalX(wild->randObject, slot->ReelAt(*reelKey)->GetIndexPosition(0).x, 0.5).Delay(0.5);
}

std::optional<int> WildReelMachine::NamedReel() const {
  auto& named = slot->tableIndexWild;
  if (!named || named->empty() || !slot->ReelAt(named->front())) return {};
  return named->front();
}

Grid<int> WildReelMachine::createBigSymbolPositions(int reelKey) const {
  constexpr int Rows = 3;
  Grid<int> cells(Rows * _manner.reels, 2);
  for (int cell = 0; cell < Rows * _manner.reels; ++cell) {
    // Each line holds a row and a reel. With reelKey 1 and two reels there are six lines, and cell
    // 4 becomes row 1 of reel 2.
    cells(cell, 0) = cell % Rows;
    cells(cell, 1) = reelKey + cell / Rows;
  }
  return cells;
}
