/*
 * Announces the bonus with its sounds, and at a press swaps itself for the bottles. The bottles
 * are copied from a template before the popup fades and slides away, and the popup destroys itself
 * at the end of the slide.
 */
#include "slots/machines/1135/BonusGame_1135.h"

#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/popups/Fanfares.h"
#include "slots/machines/common/DrawnBonus.h"

namespace UIlogic {

REGISTER_COMPONENT(BonusGame_1135);

void BonusGame_1135::initPopup(const AnyData&) {
  DrawnBonus::LeaveBonusMode();
  SlotSounds::Play(SOUNDS_NAMES::freeSpinsBg);
  SlotSounds::Play(SOUNDS_NAMES::freeSpinsStartPopup);
  fanfares::CheerAfterFanfare(this);
  SlotSounds::Play(SOUNDS_NAMES::freeSpinsIntro);
}

void BonusGame_1135::OnStartPressed() {
  // A second press during the exit would copy a second set of bottles.
  if (_exit.IsActive()) return;
  Object::Copy(FreeSpinsMultiplierObj, Slot::instance->GetObject());  // seen as the darkness lifts
  Tween::Fade(GetObject().GetOrAdd<FadeGroup>(), 0, 0.5);
  _exit = Tween::MoveLocalBy(Bg, {0, 1500}, 0.5).Ease(Ease::OutBack).OnDone({this, &BonusGame_1135::DestroyPopup});
}

}  // namespace UIlogic
