#include "records/bonuses/TimedBonusRecords.h"

namespace objectLogic {

REGISTER_RECORD(BonusRequest);
REGISTER_RECORD(HourlyBonusResponse);
REGISTER_RECORD(HourlyBonus);

}  // namespace objectLogic
