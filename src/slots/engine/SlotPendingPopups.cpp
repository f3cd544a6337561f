/*
 * Sorts pop-ups by whether the current spin has been shown: held in a list before that, passed to
 * PopupManager afterwards. HoldUntilShown closes the gate; ShowPopups opens it and empties the
 * list. What leads out of the machine waits in a second list until ShowLastPopups.
 */
#include "slots/engine/SlotPendingPopups.h"

#include "ui/Neighbours.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

PopupPtr SlotPendingPopups::MakePopup(std::string name, Ref<Object> prefab, SlotsPopupPriority priority, AnyData data) {
  return Popup::New()
      ->WithName(std::move(name))
      ->WithPopupManagerType(PopupManagerType::Slots)
      ->WithPrefab(std::move(prefab))
      ->WithData(std::move(data))
      ->WithPriority(priority)
      ->WithNotification(PopupShowNotification::All);
}

void SlotPendingPopups::AddPopup(PopupPtr popup) {
  SetAsker(popup, Asker::Machine);
  if (_isSpinShown)
    PopupManager::addPopup(std::move(popup));
  else
    _pendingPopups.push_back(std::move(popup));
}

void SlotPendingPopups::AddNextPopup(PopupPtr popup) {
  SetAsker(popup, Asker::Machine);
  if (_isSpinShown)
    PopupManager::addNext(std::move(popup), false);
  else
    _pendingPopups.insert(_pendingPopups.begin(), std::move(popup));
}

void SlotPendingPopups::AddAndShowPopup(PopupPtr popup) {
  AddPopup(std::move(popup));
  ShowPopups();
}

void SlotPendingPopups::ShowPopups() {
  _isSpinShown = true;
  // With A, B and C held, the loop calls addNext for C, B, A, so that the earlier ones go in front
  // of the later.
  auto held = std::exchange(_pendingPopups, {});
  for (auto popup = held.rbegin(); popup != held.rend(); ++popup) PopupManager::addNext(*popup, false);
  bool isBeingLeft = _here.IsOver() && neighbours::isSpinOn();  // the reels land behind the curtain
  if (!isBeingLeft) PopupManager::showPopups();
}

bool SlotPendingPopups::ShowLastPopups() {
  // Taken out first, so that one added while these are shown waits for the next call.
  auto last = std::exchange(_lastPopups, {});
  for (auto& popup : last) PopupManager::AddAndShowPopup(popup);
  return !last.empty();
}

void SlotPendingPopups::RemoveAllSlotPopups() {
  _pendingPopups.clear();
  _lastPopups.clear();
  _isSpinShown = true;
  _here = {};
}
