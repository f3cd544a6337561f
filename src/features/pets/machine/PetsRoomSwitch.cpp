/*
 * Puts one pets room into the machine's scene and switches between it and its toggle button. Each
 * way up goes through TogglePanel, which shows the room and reports completion after the length of
 * the switch clip; leaving calls ShowRoom directly and reports only OnSwitched.
 */
#include "features/pets/machine/PetsRoomSwitch.h"

#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "features/pets/PetsService.h"
#include "records/AssetBundleControllerType.h"
#include "slots/engine/Slot.h"

namespace Vora::Pets {

REGISTER_COMPONENT(PetsRoomSwitch);

void PetsRoomSwitch::AddToMachine() {
  if (Instance || !Slot::instance || !Service().IsActive() || !Service().SelectedPet) return;
  Object::Copy(Resources::LoadTemplate("Pets/Room"), Slot::instance->GetObject().GetScene()->Root());
  Prefetch(PackageType::PETS_TRICK_PERK);
}

void PetsRoomSwitch::OnStart() {
  Events().PetPerkActivatedEvent.AddListener({this, &PetsRoomSwitch::OnPetRewardActivated});
  Events().PetTrickActivatedEvent.AddListener({this, &PetsRoomSwitch::OnPetRewardActivated});
  _togglePanelButton->OnPress.Add(this, [this] {
    // Read when the switch completes: after a click the pet does not act energized. A treat leaves
    // the flag as it was.
    _isToggleFromClick = true;
    TogglePanel();
  });
  _leaveRoomButton->OnPress.Add(this, [this] { ShowRoom(false); });
  if (Service().SelectedPetState() != PetEnergyState::Sleepy) TogglePanel();
}

void PetsRoomSwitch::OnPetRewardActivated() {
  _isToggleFromClick = false;
  TogglePanel();
}

void PetsRoomSwitch::TogglePanel() {
  ShowRoom(true);
  // Also runs when the room is already up, because the activation popups wait for the completed
  // event.
  After(Get<Animator>()->ClipLength("SlotsRoom_To_PetsRoom"), this, {this, &PetsRoomSwitch::OnToggleComplete});
}

void PetsRoomSwitch::ShowRoom(bool isShown) {
  // Keeps a repeated call from triggering the animation and OnSwitched a second time.
  if (_petsRoomController->GetObject().IsActive() == isShown) return;
  _petsRoomController->GetObject().SetActive(isShown);
  _togglePanelButton->GetObject().SetActive(!isShown);
  Get<Animator>()->SetTrigger(isShown ? "PetsRoom" : "SlotsRoom");
  OnSwitched(isShown);
}

void PetsRoomSwitch::OnToggleComplete() {
  if (Events().PetRoomToggleCompletedEvent.HasListeners()) Events().PetRoomToggleCompletedEvent.Invoke();
  if (!_isToggleFromClick) _petsRoomController->SetPetEnergized();
}

}  // namespace Vora::Pets
