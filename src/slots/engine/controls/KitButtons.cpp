/*
 * Lets small screen buttons rest while the reels turn, and gives two of them a task: opening the
 * pay table and switching the reel speed. SlotStateButton listens to slot states while it is
 * enabled and hands each one to Follow, which FastButton replaces with a rule of its own. The
 * chosen speed lives in playerSettings and is copied to the open machine.
 */
#include "slots/engine/controls/KitButtons.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "records/slots/GameDataRecords.h"
#include "services/playerSettings.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/popups/Paytable.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(SlotStateButton);
REGISTER_COMPONENT(InfoButton);
REGISTER_COMPONENT(FastButton);

namespace {

bool AreReelsTurning(SlotState state) {
  return state == SlotState::spinning || state == SlotState::snapping;
}

}  // namespace

void SlotStateButton::OnEnabled() {
  Slot::OnSlotStateChangeTo.AddOnly(this, &SlotStateButton::Follow);
}

void SlotStateButton::OnDisabled() {
  Slot::OnSlotStateChangeTo.RemoveAllOf(this);
}

void SlotStateButton::Follow(SlotState state) {
  bool isOn = state == SlotState::ready || state == SlotState::playingwins;
  // States in neither group, such as playingAllwins, leave the button as it was.
  if (!isOn && !AreReelsTurning(state)) return;
  Get<Button>()->SetInteractable(isOn);
  if (auto& sprite = isOn ? enabledSprite : disabledSprite) Get<Image>()->SetSprite(sprite);
}

void InfoButton::OnStart() {
  Get<Button>()->OnPress.Add([] {
    // The machine is looked up at the press, not at the start, so the table belongs to the one
    // open then.
    if (Slot::instance) PopupManager::OpenPopup(UIlogic::Paytable::RequestFor(*Slot::instance));
  });
}

// ---- FastButton

void FastButton::OnCreated() {
  Slot::OnInitializing.Add(this, &FastButton::Initialize);
}

void FastButton::Initialize() {
  Get<Button>()->OnPress.AddOnly(this, &FastButton::OnClick);
  auto& settings = Slot::instance->Settings;
  bool isUsual = settings && settings->clientData && settings->clientData->enableFastSpin;
  // The player's stored choice wins, even a stored false over a machine that has fast spin
  // enabled. Only without one does the machine's own setting count.
  SetFastMode(playerSettings::FastMode.value_or(isUsual));
}

void FastButton::Follow(SlotState state) {
  // Unlike the base class, this enables the button in every state but spinning and snapping, and
  // leaves its picture alone.
  Get<Button>()->SetInteractable(!AreReelsTurning(state));
}

void FastButton::OnClick() {
  SlotSounds::Play("press");
  if (!Slot::instance) return;
  // Stored before it is applied, so the next machine's Initialize starts with the same speed.
  playerSettings::FastMode = !Slot::instance->isFastMode;
  SetFastMode(*playerSettings::FastMode);
}

void FastButton::SetFastMode(bool isFast) {
  // The speed is set before the animator is looked for, so the switch works without one.
  // Slot::instance must exist here; OnClick checks it first.
  Slot::instance->isFastMode = isFast;
  auto animator = GetInParents<Animator>();
  if (!animator) return;
  animator->SetTrigger(isFast ? "On" : "Off");
  animator->SetTrigger("Press");
}
