/*
 * Holds one action back until no pop-up is left. Each pop-up that closes makes the listener call
 * for the next, and the last one sets the action free.
 */
#include "slots/machines/common/PopupGate.h"

#include "ui/PopupManager.h"

bool PopupGate::CheckForPopups() {
  return PopupManager::CheckForPopupsCount() > 0 || PopupManager::currentShownPopup;
}

bool PopupGate::IsAnyShown() {
  return PopupManager::CheckForExitingPopupsCount() > 0;
}

Until PopupGate::NoneShown() {
  return Until([] { return !IsAnyShown(); });
}

Until PopupGate::OnlyOneShown() {
  return Until([] { return PopupManager::CheckForExitingPopupsCount() <= 1; });
}

void PopupGate::CheckForPopupsPreCallback(Action<> action) {
  _waiting = std::move(action);
  if (!CheckForPopups()) return OnPopupDestroyed();
  PopupManager::Instance->OnPopupDestroyed.AddOnly(this, &PopupGate::OnPopupDestroyed);
  PopupManager::CheckForPopups();
}

void PopupGate::OnPopupDestroyed() {
  if (CheckForPopups()) return PopupManager::CheckForPopups();  // the next one, also in the middle of a spin
  PopupManager::Instance->OnPopupDestroyed.Remove(this, &PopupGate::OnPopupDestroyed);
  // Emptied before it runs, so the action can itself wait at this gate again without its new entry
  // being wiped.
  std::exchange(_waiting, {})();
}
