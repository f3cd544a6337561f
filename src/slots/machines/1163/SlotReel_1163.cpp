/*
 * Ends an anticipation by destroying its glow object and stopping its sound; without a glow it
 * does nothing.
 */
#include "slots/machines/1163/SlotReel_1163.h"

#include "engine/content/Describe.h"
#include "slots/engine/SlotSounds.h"

REGISTER_COMPONENT(SlotReel_1163);
REGISTER_COMPONENT(SlotOverrides_1163);

void SlotReel_1163::StopAnticipation() {
  if (!_anticipatorObject) return;
  std::exchange(_anticipatorObject, nullptr)->Destroy();
  SlotSounds::Stop("reel_ant");
}
