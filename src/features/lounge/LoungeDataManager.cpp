/*
 * Turns the server's collections into room records and answers questions about them.
 * UpdateCollections rebuilds the whole list, and the other methods read what its last call has
 * left.
 */
#include "features/lounge/LoungeDataManager.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/lounge/LoungeHelp.h"
#include "records/design/DesignSections.h"

REGISTER_COMPONENT(LoungeDataManager);

void LoungeDataManager::UpdateCollections(const std::vector<objectLogic::Collection>& collections) {
  auto& names = LoungeHelp::Design().collectionsNames;
  collectionRoomsDataArray->clear();
  for (int index = 0; auto& collection : collections) {
    // Only the current collection counts its items. With 9 places and 4 items, a current room
    // shows 4, a completed one 9 and a locked one 0.
    int held = collection.IsCurrent ? static_cast<int>(collection.Items.size()) : 0;
    // A room beyond the design's names gets a number counted from 1, so index 3 becomes ROOM 4.
    collectionRoomsDataArray->push_back(
        {.CollectionName = index < std::ssize(names) ? names[index] : Format("ROOM {0}", index + 1),
         .RoomIndex = index,
         .CurrentItems = collection.isCompleted ? collection.maxItems : held,
         .TotalItems = collection.maxItems,
         .TotalWinPrize = collection.totalWin,
         .IsCurrent = collection.IsCurrent,
         .IsCompleted = collection.isCompleted,
         .IsLocked = !collection.IsCurrent && !collection.isCompleted});
    // If no collection is current, the former index stays.
    if (collection.IsCurrent) currentCollectionIndex = index;
    ++index;
  }
}

std::optional<LoungeDataManager::CollectionRoomData> LoungeDataManager::GetCollectionRoomData(int room) const {
  const Rooms& rooms = collectionRoomsDataArray;
  if (rooms.empty()) log::Error("LoungeDataManager: Error trying to get collection room data when the array is NULL!");
  if (room < 0 || room >= std::ssize(rooms)) return {};
  return rooms[room];
}

int LoungeDataManager::GetStartItemIndex(int room) const {
  int before = 0;
  // With rooms of 9, 9 and 12 items, room 0 starts at 0 and room 2 at 18.
  for (auto& each : GetAllCollectionRoomData())
    if (each.RoomIndex < room) before += each.TotalItems;
  return before;
}
