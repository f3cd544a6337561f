#include "ui/AwaitedPopups.h"

#include "core/ComesByItself.h"
#include "ui/Neighbours.h"

namespace {

std::set<std::weak_ptr<Popup>, std::owner_less<>> awaited;

}  // namespace

void Await(const PopupPtr& popup) {
  awaited.insert(popup);
}

void StopAwaiting(const PopupPtr& popup) {
  awaited.erase(popup);
}

bool IsAwaited(const PopupPtr& popup) {
  std::erase_if(awaited, [](auto& each) { return each.expired(); });
  return neighbours::doesPlayerWait() && !ComesByItself::Holds() && (awaited.empty() || awaited.contains(popup));
}
