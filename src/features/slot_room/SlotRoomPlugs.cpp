// How the slot room joins the game.
#include "features/pets/machine/PetsRoomSwitch.h"
#include "features/slot_room/SlotRoomController.h"
#include "slots/engine/Neighbours.h"

// Both listeners look up the room at each call and do nothing while there is none, so plugging
// does not depend on a room existing.
void PlugSlotRoom() {
  Vora::Pets::PetsRoomSwitch::OnSwitched.Add([](bool isPetUp) {
    if (SlotRoomController::Instance) SlotRoomController::Instance->ShowPlayers(!isPetUp);
  });
  neighbours::updateBubbleClubs.Plug([](auto& notice) {
    if (SlotRoomController::Instance) SlotRoomController::Instance->UpdateBubbleClubs(notice);
  });
}
