#include "ui/MakeWay.h"

#include "engine/motion/Job.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

namespace {

std::set<std::weak_ptr<Popup>, std::owner_less<>> passing;
bool isMakingWay = false;
Job tappedOneComes;

void LetTappedOneCome() {
  tappedOneComes = After(1, nullptr, [] {
    if (neighbours::doesPlayerWait()) LetTappedOneCome();
  });
}

}  // namespace

PopupPtr Passing(PopupPtr popup) {
  std::erase_if(passing, [](auto& each) { return each.expired(); });
  passing.insert(popup);
  return popup;
}

void KeepFromPassing(const PopupPtr& popup) {
  passing.erase(popup);
}

bool IsPassing(const PopupPtr& popup) {
  return passing.contains(popup);
}

void MakeWayForTapped() {
  LetTappedOneCome();
  isMakingWay = true;
  PopupManager::removeAllPopupAndCloseCurrent();
  isMakingWay = false;
}

bool IsMakingWay() {
  return isMakingWay;
}

bool IsTappedOneComing() {
  return tappedOneComes.IsPending();
}
