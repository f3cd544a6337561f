/*
 * Gives a reel its own anticipation frame, copied from the slot's prefab when first needed and
 * then just switched on and off. ReelFactory builds such reels, and a machine overrides AddReel to
 * have its own type built.
 */
#include "slots/machines/common/AnticipatingReel.h"

#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"

REGISTER_COMPONENT(AnticipatingReel);
REGISTER_COMPONENT(ReelFactory);

Ref<Object> AnticipatingReel::StartAnticipation(bool) {
  if (!_anticipatorObject) {
    // Without a prefab the event isn't raised either.
    if (!slot->ReelAnticipationPrefab) return nullptr;
    _anticipatorObject = Object::Copy(slot->ReelAnticipationPrefab, slot->GetObject());
    _anticipatorObject->place.SetLocalPosition(
        {GetIndexPosition(0).x + slot->reelAntPadX, slot->reelAntPosY + slot->ReelAnticipationOffsetY});
  }
  OnStartAnticipationEvent(reelIndex);
  _anticipatorObject->SetActive(true);
  return _anticipatorObject;
}

void AnticipatingReel::StopAnticipation() {
  if (!_anticipatorObject || !_anticipatorObject->IsActiveInScene()) return;
  _anticipatorObject->SetActive(false);
  StopAnticipationSound();
}

// The reel fills itself as soon as it is shown, and has to know its number by then.
Ref<SlotReel> ReelFactory::CreateSlotReel(Slot& slot, int reelIndex) {
  auto object = Object::Make("Reel" + std::to_string(reelIndex), slot.GetObject(), false);
  auto reel = AddReel(*object);
  // The object's name counts from 0 and the reel from 1: index 2 makes "Reel2" with reelIndex 3.
  reel->reelIndex = reelIndex + 1;
  object->SetActive(true);
  return reel;
}

Ref<SlotReel> ReelFactory::AddReel(Object& object) {
  return object.Add<AnticipatingReel>();
}
