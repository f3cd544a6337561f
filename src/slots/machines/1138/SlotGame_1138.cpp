#include "slots/machines/1138/SlotGame_1138.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(SlotGame_1138);

void SlotGame_1138::OnDestroySlot() {
  _zoom.Restore();
  ReSpinMachine::OnDestroySlot();
}
