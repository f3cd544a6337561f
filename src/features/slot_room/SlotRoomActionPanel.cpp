/*
 * Runs the menu of a player's place, where like and poke are locked for five minutes after their
 * last use. A choice runs the matching method of the SlotBubble above it and closes the menu half
 * a second later.
 */
#include "features/slot_room/SlotRoomActionPanel.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "features/slot_room/SlotBubble.h"
#include "features/slot_room/SlotRoomController.h"

REGISTER_COMPONENT(SlotRoomActionPanel);

void SlotRoomActionPanel::Open() {
  _roomController->MakeRoomForPanelOf(*GetInParents<SlotBubble>());
  auto longAgo = Clock::Utc() - std::chrono::minutes(5);
  ForbidenLike->SetActive(LastLike > longAgo);
  _like->SetInteractable(LastLike <= longAgo);
  ForbidenPoke->SetActive(LastPoke > longAgo);
  _poke->SetInteractable(LastPoke <= longAgo);
  // A hiding still planned by Close would switch the reopened choices off.
  _closing.Kill();
  _choices->GetObject().SetActive(true);
  // An End that was not yet used up could make the menu leave as soon as it starts.
  _choices->Get<Animator>()->ResetTrigger("End");
  _choices->Get<Animator>()->SetTrigger("Start");
  isOpen = true;
}

void SlotRoomActionPanel::Close() {
  if (!std::exchange(isOpen, false)) return;
  auto animator = _choices->Get<Animator>();
  animator->SetTrigger("End");
  _closing.Kill();
  _closing = After(animator->ClipLength("Leave"), this, [this] { _choices->GetObject().SetActive(false); });
}

void SlotRoomActionPanel::OnLike() {
  Choose(_like, &SlotBubble::Like);
}

void SlotRoomActionPanel::OnPoke() {
  Choose(_poke, &SlotBubble::Poke);
}

void SlotRoomActionPanel::OnProfile() {
  Choose(_profile, &SlotBubble::ShowProfile);
}

void SlotRoomActionPanel::Choose(const Ref<Button>& area, void (SlotBubble::*action)()) {
  // Ignores taps while an earlier choice waits to close or the menu is leaving, so one opening
  // sends one action.
  if (_closing) return;
  area->Get<Animator>()->SetTrigger("Press");
  std::invoke(action, *GetInParents<SlotBubble>());
  _closing = After(0.5, this, {this, &SlotRoomActionPanel::Close});
}
