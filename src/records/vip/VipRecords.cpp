/*
 * Registers the player's own VIP rank, its profile form and the answer carrying it.
 */
#include "records/vip/VipRecords.h"

namespace objectLogic {

REGISTER_RECORD(VipStatus);
REGISTER_RECORD(VIPinfo);
REGISTER_RECORD(CurrentVipRank);
REGISTER_RECORD(VipRoot);

}  // namespace objectLogic
