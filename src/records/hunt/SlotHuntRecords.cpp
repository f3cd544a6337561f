/*
 * Registers the records of the slot hunt, from the login data to the request for a machine's
 * rewards.
 */
#include "records/hunt/SlotHuntRecords.h"

namespace objectLogic {

REGISTER_RECORD(ItemCollectibleSlotData);
REGISTER_RECORD(SlotHuntClientData);
REGISTER_RECORD(SlotHuntLoginData);
REGISTER_RECORD(SlotHuntAvailableRewardData);
REGISTER_RECORD(SlotHuntGetRewardListForSlotRequest);
REGISTER_RECORD(SlotHuntGetRewardListForSlotResponse);

}  // namespace objectLogic
