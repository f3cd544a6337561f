#include "slots/engine/SpinHold.h"

#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"

namespace {

std::vector<Ref<Component>> holders;

}  // namespace

void HoldSpins(Component* holder) {
  holders.emplace_back(holder);
  if (!Slot::instance) return;
  Slot::instance->StopAnyOtherFireSpin();
  Slot::instance->SetDisable();
}

// Pop-ups that the spin has won keep the machine locked until they have had their turn.
void ReleaseSpins(Component* holder) {
  if (std::erase(holders, Ref<Component>(holder)) == 0 || AreSpinsHeld()) return;
  if (Slot::instance && SlotPendingPopups::Instance().PendingPopupCount() == 0) Slot::instance->SetEnable();
}

bool AreSpinsHeld() {
  std::erase_if(holders, [](const Ref<Component>& holder) { return !holder; });
  return !holders.empty();
}
