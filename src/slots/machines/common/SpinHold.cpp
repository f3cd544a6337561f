#include "slots/machines/common/SpinHold.h"

#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"

namespace {

void StopNextSpin() {
  if (!Slot::instance) return;
  Slot::instance->StopAnyOtherFireSpin();
  Slot::instance->SetDisable();
}

}  // namespace

// The end of the pop-up queue frees the machine, whichever pop-up has ended. This listener comes after the machine's.
void HoldSpins(Component* holder) {
  PopupManager::OnPopupSlotsEnd.AddOnly(holder, [] { StopNextSpin(); });
  StopNextSpin();
}

void ReleaseSpins(Component* holder) {
  PopupManager::OnPopupSlotsEnd.RemoveAllOf(holder);
  if (Slot::instance) Slot::instance->SetEnable();
}
