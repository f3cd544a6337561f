/*
 * Binds a row of prepared buttons to the lounge's collection rooms, so that a press opens a room
 * through the LoungeManager. InitCollectionRoomsPortal does the binding once and gathers the bound
 * buttons in slidesList. Updating and toggling then work on that list alone, so before the binding
 * no button is touched. Each button remembers the number and the lock of its room, and keeps
 * itself from being pressed while that room is locked.
 */
#include "features/lounge/scene/CollectionRoomsPortal.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/lounge/scene/LoungeManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(CollectionRoomPortalItem);
REGISTER_COMPONENT(CollectionRoomsPortal);

// May run again for the same button: the old press handler goes first, so one press opens one
// room.
void CollectionRoomPortalItem::BindData(const Ref<LoungeManager>& manager, const Room& room,
                                        const std::shared_ptr<Material>& lockedLook) {
  UpdateData(room, lockedLook);
  button->OnPress.RemoveAll();
  button->OnPress.Add(this, [this, manager] {
    // roomIndex is read when the press animation ends, not when the handler is bound, so a later
    // UpdateData is respected.
    After(Utils::DoPressAnimation(button), this, [this, manager] { manager->openCollectionRoom(roomIndex); });
  });
}

void CollectionRoomPortalItem::UpdateData(const Room& room, const std::shared_ptr<Material>& lockedLook) {
  roomIndex = room.RoomIndex;
  _isLocked = room.IsLocked;
  txt->Set(room.IsCompleted ? "" : Format("{0}/{1}", room.CurrentItems, room.TotalItems));
  // Has to follow the new _isLocked, which ToggleButton reads.
  ToggleButton(true);
  button->Get<Image>()->material = _isLocked ? lockedLook : nullptr;
  completedObj->SetActive(room.IsCompleted);
  // Without a lockedObj the count stays visible, even on a locked room.
  if (!lockedObj) return;
  lockedObj->SetActive(_isLocked);
  txt->GetObject().SetActive(!_isLocked);
}

void CollectionRoomsPortal::InitCollectionRoomsPortal(const Ref<LoungeManager>& manager,
                                                      const LoungeDataManager::Rooms& rooms) {
  auto& buttons = CollectionRoomPortalItemArray;
  // The exchange stands last, so a call with no rooms or no buttons does not use up the one
  // binding.
  if (rooms.empty() || buttons.empty() || std::exchange(isInit, true)) return;
  for (auto& room : rooms) {
    if (room.RoomIndex >= std::ssize(buttons)) {
      log::Error("CollectionRoomsPortal: Error binding collection room number {0}", room.RoomIndex);
      continue;
    }
    slidesList.push_back(buttons[room.RoomIndex]);
    slidesList.back()->BindData(manager, room, blackWhiteMat);
  }
  // With six buttons and rooms 0 to 3, buttons 4 and 5 are destroyed. This counts on rooms that
  // come in order from 0, as does the later look-up by RoomIndex.
  for (size_t spare = slidesList.size(); spare < buttons.size(); ++spare) buttons[spare]->GetObject().Destroy();
  if (sliderParent) sliderParent->staticInit = static_cast<int>(slidesList.size());
}

void CollectionRoomsPortal::UpdateCollectionRoomsPortal(const LoungeDataManager::Rooms& rooms) {
  for (auto& room : rooms) {
    if (room.RoomIndex < std::ssize(slidesList))
      slidesList[room.RoomIndex]->UpdateData(room, blackWhiteMat);
    else
      log::Error("CollectionRoomsPortal: Error setting slider for collection room number {0}", room.RoomIndex);
  }
}

void CollectionRoomsPortal::TogglePortalButtons(bool state) {
  for (auto& slide : slidesList) slide->ToggleButton(state);
}
