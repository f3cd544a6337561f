/*
 * Marks requests as passing or staying in two sets of weak pointers, so that a mark doesn't keep a
 * request alive. A tap clears the pop-ups while isMakingWay is set, which PopupManager reads to
 * drop only passing requests from its main queue. Meanwhile a job stays pending until the tapped
 * one has come.
 */
#include "ui/MakeWay.h"

#include "engine/motion/Job.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

namespace {

using Popups = std::set<std::weak_ptr<Popup>, std::owner_less<>>;
Popups passing, staying;
bool isMakingWay = false;
Job tappedOneComes;

// Looks again each second for as long as the player waits, starting the job anew each time.
void LetTappedOneCome() {
  tappedOneComes = After(1, nullptr, [] {
    if (neighbours::doesPlayerWait()) LetTappedOneCome();
  });
}

void Add(const PopupPtr& popup, Popups& requests) {
  std::erase_if(requests, [](auto& each) { return each.expired(); });
  requests.insert(popup);
}

}  // namespace

PopupPtr Passing(PopupPtr popup) {
  Add(popup, passing);
  return popup;
}

void KeepFromPassing(const PopupPtr& popup) {
  passing.erase(popup);
}

bool IsPassing(const PopupPtr& popup) {
  return passing.contains(popup);
}

void KeepInTheWay(const PopupPtr& popup) {
  Add(popup, staying);
}

bool StaysInTheWay(const PopupPtr& popup) {
  return isMakingWay && staying.contains(popup);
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
