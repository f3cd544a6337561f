/*
 * Registers both pop-ups; the retrigger one refreshes the free-spin count and closes by itself 1.5
 * seconds after the base has set it up.
 */
#include "slots/machines/1167/Popups1167.h"

#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"

REGISTER_COMPONENT(LinkedBonusStartPopup1167);
REGISTER_COMPONENT(FreeSpinsRetrigger_1167);

void FreeSpinsRetrigger_1167::initPopup(const AnyData& data) {
  FreeSpins::initPopup(data);
  After(1.5, this, [this] {
    Slot::instance->updateFreeSpinsNumber(Slot::instance->freeSpinsLeftSpins);
    DestroyPopup();
  });
}
