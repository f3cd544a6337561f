/*
 * Drives one door of the maze: closed, opened on a prize, opened on the way on, or opened on a
 * dead end. The screen binds the door to an index first, then either resets it or unlocks it.
 * UnlockItem reads the maze state to choose the outcome and hands over to one of three methods,
 * which set the prize widgets and fire an animator trigger. A played opening adds sounds and
 * delayed steps timed by clip length, while a direct one goes straight to its own trigger.
 */
#include "features/key_games/maze/MazeItemViewController.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "features/key_games/maze/MazeService.h"
#include "player/prizes/PrizeCell.h"

namespace Features::Maze {

REGISTER_COMPONENT(MazeItemViewController);

void MazeItemViewController::SetDoorIndex(int index, Action<int> onClicked, Action<int> onContinue) {
  _itemIndex = index;
  // The same door is bound again for later stages, so the old handler has to go first, or one
  // press would run both.
  _doorButtonObject->OnPress.RemoveAll();
  _doorButtonObject->OnPress.Add(this, [=] { onClicked(index); });
  _progressClaimButton->OnPress.RemoveAll();
  _progressClaimButton->OnPress.Add(this, [=] { onContinue(index); });
}

void MazeItemViewController::SetDoorButtonActiveState(bool state) {
  _doorButtonObject->SetInteractable(state);
  _doorButtonObject->GetObject().SetActive(state);
}

void MazeItemViewController::SetDoorSpriteUI(std::size_t stageNumber) {
  // An empty list would make the modulo below divide by zero.
  if (_doorSpritesUI.empty()) return;
  // The pairs repeat in a cycle: with 4 pairs, stage number 6 takes pair 2.
  auto& pair = _doorSpritesUI[stageNumber % _doorSpritesUI.size()];
  _doorLeftImage->SetSprite(pair._leftDoorSprite);
  _doorRightImage->SetSprite(pair._rightDoorSprite);
}

void MazeItemViewController::ResetDoorItem(bool shouldResetButton) {
  if (!_doorItemAnimator) return log::Error("MazeItemViewController - ResetDoorItem() - Null Door Animator");
  SetDoorButtonActiveState(shouldResetButton);
  SetDoorItemEmpty();
  _progressClaimButton->GetObject().SetActive(false);
  _doorItemAnimator->SetTrigger(RESET_TRIGGER);
}

void MazeItemViewController::UnlockItem(const MazeStateData& state, Opening opening) {
  if (!_doorItemAnimator) return log::Error("MazeItemViewController - UnlockItem() - Null Door Animator");
  if (opening == Opening::Played) MazeService::PlayMazeSound(_doorOpensAnticipationEffect);
  // A played opening prefers the prize in the answer and falls back on the door's own item. A
  // direct one reads just the door's item, because several opened doors may be drawn from one
  // state.
  auto held = opening == Opening::Played ? state.availablePrize : nullptr;
  if (auto& doors = state.usersStageData->items; !held && _itemIndex < std::ssize(doors))
    held = doors[_itemIndex].itemData;

  SetDoorButtonActiveState(false);
  // Map parts are what tell the way on from a prize, and the continue button belongs to the way on
  // alone.
  _progressClaimButton->GetObject().SetActive(held && held->amountOfMapParts > 0);
  if (!held) return OpenOnDeadEnd(opening);
  held->amountOfMapParts > 0 ? OpenOnTheWay(state, opening) : OpenOnPrize(held, opening);
}

void MazeItemViewController::OpenOnPrize(const Shared<objectLogic::AvailablePrizesData>& prize, Opening opening) {
  SetDoorItemAvailablePrize(prize);
  if (opening == Opening::Direct) return _doorItemAnimator->SetTrigger(DIRECT_PRIZE_TRIGGER);
  _doorItemAnimator->SetTrigger(PRIZE_TRIGGER);
  MazeService::PlayMazeSound(_prizeDoorEffect);
  // The claim waits until the clip has run and a little longer. The index is copied now, since the
  // door may be bound to another one by then.
  After(_doorItemAnimator->ClipLength(PRIZE_DOOR_OPENS_ANIMATION_NAME) + 1, this,
        [this, index = _itemIndex] { Service().ClaimIndexRelatedRemainingRewards(_prizeImage->GetObject(), index); });
}

void MazeItemViewController::OpenOnTheWay(const MazeStateData& state, Opening opening) {
  // The way on shows the first of the stage's completion prizes; with none, null hides the prize
  // widgets.
  bool pays = state.stageData && !state.stageData->availablePrizesOnComplete.empty();
  SetDoorItemAvailablePrize(pays ? state.stageData->availablePrizesOnComplete.front() : nullptr);
  _progressClaimText->Set("CONTINUE");
  // A door that was already open can be continued at once, but a played one stays disabled until
  // its clip is over.
  SetDoorClaimButtonInteractableState(opening == Opening::Direct);
  if (opening == Opening::Direct) return _doorItemAnimator->SetTrigger(DIRECT_PROGRESS_TRIGGER);
  _doorItemAnimator->SetTrigger(PROGRESS_TRIGGER);
  MazeService::PlayMazeSound(_progressDoorEffect);
  After(_doorItemAnimator->ClipLength(PASS_DOOR_OPENS_ANIMATION_NAME), this,
        [this] { SetDoorClaimButtonInteractableState(true); });
}

void MazeItemViewController::OpenOnDeadEnd(Opening opening) {
  SetDoorItemEmpty();
  if (opening == Opening::Direct) return _doorItemAnimator->SetTrigger(DIRECT_BLOCKED_TRIGGER);
  _doorItemAnimator->SetTrigger(BLOCKED_TRIGGER);
  MazeService::PlayMazeSound(_blockedDoorEffect);
}

void MazeItemViewController::SetDoorItemAvailablePrize(const Shared<objectLogic::AvailablePrizesData>& prize) {
  for (Object* part : {&_prizeImage->GetObject(), &_prizeText->GetObject(), &_prizeGlow->GetObject()})
    part->SetActive(bool(prize));
  if (!prize) return;
  _prizeImage->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(prize));
  _prizeText->Set(PrizeCell::AmountOf(prize));
}

}  // namespace Features::Maze
