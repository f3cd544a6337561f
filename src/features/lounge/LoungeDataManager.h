// The collection rooms as the server last told of them.
#pragma once

#include "core/OfLogin.h"
#include "core/VoraMonoton.h"
#include "records/PlayState.h"
#include "records/lounge/LoungeRecords.h"

class LoungeDataManager : public VoraMonoton<LoungeDataManager> {
 public:
  struct CollectionRoomData {
    std::string CollectionName;
    int RoomIndex = 0, CurrentItems = 0, TotalItems = 0;
    std::int64_t TotalWinPrize = 0;
    bool IsCurrent = false, IsCompleted = false;
    bool IsLocked = false;  // the player has not come to it yet
    objectLogic::AnswerOrder PaidBy;
  };
  using Rooms = std::vector<CollectionRoomData>;

  static inline bool& IsInLounge = PlayState::isInLounge;  // the way back from the machine leads to the lounge

  void UpdateCollections(const std::vector<objectLogic::Collection>& collections);
  std::optional<CollectionRoomData> GetCollectionRoomData(int room) const;
  const Rooms& GetAllCollectionRoomData() const { return collectionRoomsDataArray; }
  int GetCurrentCollectionIndex() const { return currentCollectionIndex; }
  int GetStartItemIndex(int room) const;  // in one list of the items of all rooms

 private:
  OfLogin<Rooms> collectionRoomsDataArray;
  OfLogin<int> currentCollectionIndex;
  BOOST_DESCRIBE_CLASS(LoungeDataManager, (Component), (), (), ())
};
