// Brings the pets room into a machine, and turns it up and away: by its buttons, for a trick or a perk, for a treat,
// and at once for a pet that is awake. What else shares its corner follows OnSwitched.
#pragma once

#include "core/VoraMonoton.h"
#include "features/pets/machine/PetsRoomController.h"

namespace Vora::Pets {

class PetsRoomSwitch : public VoraMonoton<PetsRoomSwitch> {
 public:
  static inline Event<bool> OnSwitched;  // true: the pets room is up

  static void AddToMachine();  // where one is open and the player has a pet
  static bool IsUp() { return Instance && Instance->_petsRoomController->GetObject().IsActive(); }
  void TogglePanel();  // to the pets room
  Ref<PetsRoomController> GetPetRoomController() const { return _petsRoomController; }

 protected:
  void OnStart() override;

 private:
  void OnPetRewardActivated();
  void OnToggleComplete();
  void ShowRoom(bool isShown);

  Ref<VoraButton> _togglePanelButton, _leaveRoomButton;
  Ref<PetsRoomController> _petsRoomController;
  bool _isToggleFromClick = false;
  BOOST_DESCRIBE_CLASS(PetsRoomSwitch, (Component), (), (), (_togglePanelButton, _leaveRoomButton, _petsRoomController))
};

}  // namespace Vora::Pets
