#include "records/lounge/LoungeRecords.h"

namespace objectLogic {

REGISTER_RECORD(RoomBonus);
REGISTER_RECORD(RoomLoungeData);
REGISTER_RECORD(RoomBonusData);
REGISTER_RECORD(Item);
REGISTER_RECORD(Collection);
REGISTER_RECORD(ModelCollectionsItem);
REGISTER_RECORD(ModelCollectionsItemsData);
REGISTER_RECORD(LoungeSlotData);

}  // namespace objectLogic
