/*
 * Registers the request for a pop-up's rewards, the answer, and the single reward inside it.
 */
#include "records/prizes/RewardRecords.h"

namespace objectLogic {

REGISTER_RECORD(RewardRequest);
REGISTER_RECORD(MessageReward);
REGISTER_RECORD(RewardResponse);

}  // namespace objectLogic
