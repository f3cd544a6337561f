/*
 * Lets the base reel do its two checks for sticky symbols, then lifts the copies in stickySymbols;
 * the base must come first, as it may add new copies.
 */
#include "slots/machines/1164/SlotReel_1164.h"

#include "engine/content/Describe.h"
#include "slots/machines/1164/SlotGame_1164.h"

REGISTER_COMPONENT(SlotReel_1164);
REGISTER_COMPONENT(SlotOverrides_1164);

void SlotReel_1164::checkForStickySymbols() {
  SlotReel::checkForStickySymbols();
  LiftCopies();
}

void SlotReel_1164::checkForLinkedFeatureStickySymbols() {
  SlotReel::checkForLinkedFeatureStickySymbols();
  LiftCopies();
}

void SlotReel_1164::LiftCopies() {
  for (auto& [position, copy] : stickySymbols)
    if (copy) SlotGame_1164::AddSortingGroupToObject(copy);
}
