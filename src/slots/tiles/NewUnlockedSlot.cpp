/*
 * Fills the pop-up from the unlock's data and starts its animation, or reports the reason and
 * removes the pop-up when the data is of no use. The buttons share one way out: the press
 * animation of the tapped button, then ClosePopup with its outro.
 */
#include "slots/tiles/NewUnlockedSlot.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/design/MachineCatalogue.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "ui/Utils.h"

namespace UIlogic {

REGISTER_COMPONENT(NewUnlockedSlot);

void NewUnlockedSlot::initPopup(const AnyData& data) {
  auto unlocked = data.As<objectLogic::UnlocksInformation>();
  if (!unlocked) return GiveUp("Could Not Show Level Up New Slots Popup");
  if (unlocked->slotsGameId.empty()) return GiveUp("popupData.slotsGameId Is Null Or Empty");
  _slotIconSprite->SetSprite(LobbySlotIcons::GetSlotIconSprite("icon_" + unlocked->slotsGameId));
  _levelText->Set(std::to_string(unlocked->level));
  machineName->Set(unlocked->name);
  // Comes last, so that picture, level and name are in place when the animation starts.
  _popupAnimator->SetTrigger(START);
}

void NewUnlockedSlot::GiveUp(const std::string& reason) {
  log::Error("NewUnlockedSlot: initPopup() - " + reason);
  // Goes without the outro, since the intro was never triggered.
  DestroyPopup();
}

void NewUnlockedSlot::CloseBy(const Ref<Button>& button) {
  _closeButton->SetInteractable(false);
  _playNowButton->SetInteractable(false);
  // ClosePopup runs after the press animation, so the tap is seen before the outro begins.
  After(Utils::DoPressAnimation(button), this, {this, &NewUnlockedSlot::ClosePopup});
}

}  // namespace UIlogic
