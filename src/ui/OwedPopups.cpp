#include "ui/OwedPopups.h"

#include "core/OfLogin.h"
#include "engine/motion/Job.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

namespace {

using Popups = std::vector<PopupPtr>;

std::set<std::weak_ptr<Popup>, std::owner_less<>> marked;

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

void MakeWayForTapped() {
  Popups owed;
  for (auto& popup : PopupManager::PopupQueue())
    if (popup && marked.contains(popup)) owed.push_back(popup);
  PopupManager::removeAllPopupAndCloseCurrent();
  if (!owed.empty()) BringBack(owed);
}
