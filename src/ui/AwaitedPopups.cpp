/*
 * Remembers which pop-ups taps have led to, and moves a queued one forward when it is tapped for.
 */
#include "ui/AwaitedPopups.h"

#include "core/ComesByItself.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

namespace {

// Held weakly, so being awaited keeps no request alive; owner_less can still order those that have
// expired.
std::set<std::weak_ptr<Popup>, std::owner_less<>> awaited;

}  // namespace

void Await(const PopupPtr& popup) {
  awaited.insert(popup);
}

void StopAwaiting(const PopupPtr& popup) {
  awaited.erase(popup);
}

bool IsAwaited(const PopupPtr& popup) {
  // An expired entry left here would keep the set from being empty, and then no other pop-up would
  // count as awaited.
  std::erase_if(awaited, [](auto& each) { return each.expired(); });
  return neighbours::doesPlayerWait() && !ComesByItself::Holds() && (awaited.empty() || awaited.contains(popup));
}

bool IsUpOrComing(const std::string& name, bool isTappedFor) {
  if (PopupManager::CheckForPopupCountByName(name) == 0) return false;
  auto& queue = PopupManager::PopupQueue();
  auto waiting = std::ranges::find_if(queue, [&](auto& each) { return each->PopupName == name; });
  if (!isTappedFor || waiting == queue.end() || PopupManager::IsPopupDisplaying(name)) return true;
  // This copy keeps the request alive while it is out of the queue.
  PopupPtr popup = *waiting;
  PopupManager::RemoveFromQueues(popup);
  PopupManager::AddAndShowNextPopup(popup);
  return true;
}
