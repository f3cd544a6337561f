/*
 * Lets owed pop-ups outlive a tap that clears the screen. MakeWayForTapped copies them from the
 * main queue before everything is removed, and BringBack asks for them again once the player no
 * longer waits. Marks are weak pointers and don't keep a request alive.
 */
#include "ui/OwedPopups.h"

#include "core/OfLogin.h"
#include "engine/motion/Job.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

namespace {

using Popups = std::vector<PopupPtr>;

std::set<std::weak_ptr<Popup>, std::owner_less<>> marked;
bool isMakingWay = false;

void BringBack(const Popups& owed) {
  After(1, nullptr, {PresentLogin::Get(), [owed] {
                       if (neighbours::doesPlayerWait()) return BringBack(owed);
                       for (auto& popup : owed) PopupManager::addGlobalPopup(popup);
                     }});
}

}  // namespace

PopupPtr Owed(PopupPtr popup) {
  std::erase_if(marked, [](auto& each) { return each.expired(); });
  marked.insert(popup);
  return popup;
}

bool IsOwed(const PopupPtr& popup) {
  // The queue may hold empty entries, and those are never owed.
  return popup && (marked.contains(popup) || neighbours::isYetToBeSeen(popup->PopupName));
}

void MakeWayForTapped() {
  Popups owed;
  std::ranges::copy_if(PopupManager::PopupQueue(), std::back_inserter(owed), &IsOwed);
  isMakingWay = true;
  PopupManager::removeAllPopupAndCloseCurrent();
  isMakingWay = false;
  if (!owed.empty()) BringBack(owed);
}

bool IsMakingWay() {
  return isMakingWay;
}
