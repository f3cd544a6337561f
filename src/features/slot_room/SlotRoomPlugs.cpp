#include "features/slot_room/SlotRoomPlugs.h"

#include "features/slot_room/SlotRoomController.h"
#include "slots/engine/Neighbours.h"

void PlugSlotRoom() {
  neighbours::updateBubbleClubs.Plug([](auto& notice) {
    if (SlotRoomController::Instance) SlotRoomController::Instance->UpdateBubbleClubs(notice);
  });
}
