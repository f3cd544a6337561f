/*
 * Decides whether the machine may spin, from a list of components that hold it and from the
 * pop-ups still waiting. HoldSpins and ReleaseSpins keep the list and lock or unlock the machine,
 * while the remaining functions only answer questions about the present state.
 */
#include "slots/engine/SpinHold.h"

#include "network/Neighbours.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "ui/PopupManager.h"

namespace {

std::vector<Ref<Component>> holders;

// Some wait unseen until something has flashed.
bool IsPopupSeen() {
  auto shown = PopupManager::currentShownPopup;
  // A shown pop-up without a FadeGroup counts as seen; one with it counts only once its alpha is
  // above 0.
  auto look = shown && shown->script ? shown->script->Get<FadeGroup>() : nullptr;
  return PopupManager::CheckForExitingPopupsCount() > 0 && (!look || look->Alpha() > 0);
}

}  // namespace

void HoldSpins(Component* holder) {
  // Listed before the machine is looked for, so the hold counts even when none is open. Holding
  // twice adds two entries, but one release erases both.
  holders.emplace_back(holder);
  if (!Slot::instance) return;
  Slot::instance->StopAnyOtherFireSpin();
  Slot::instance->SetDisable();
}

// Pop-ups that the spin has won keep the machine locked until they have had their turn.
void ReleaseSpins(Component* holder) {
  // A holder that isn't listed changes nothing, and the machine stays locked while another one
  // still holds it.
  if (std::erase(holders, Ref<Component>(holder)) == 0 || AreSpinsHeld()) return;
  if (Slot::instance && SlotPendingPopups::Instance().PendingPopupCount() == 0) Slot::instance->SetEnable();
}

bool AreSpinsHeld() {
  std::erase_if(holders, [](const Ref<Component>& holder) { return !holder; });
  return !holders.empty();
}

bool IsMachineBeingLeft() {
  auto& scenes = VoraSceneManager::Instance;
  return (Slot::instance && Slot::instance->isLoginEnding) || (scenes && scenes->IsLoadingScreenActive());
}

bool HasMoreToTell() {
  int waiting = PopupManager::CheckForPopupsCount() + SlotPendingPopups::Instance().PendingPopupCount();
  return (Slot::instance && Slot::instance->disableSpin) || AreSpinsHeld() || waiting > 0;
}

bool IsAboutToTell() {
  auto machine = Slot::instance;
  if (!machine || neighbours::areReelsTurning() || AreSpinsHeld() || IsPopupSeen()) return false;
  return HasMoreToTell() || PopupManager::currentShownPopup;
}
