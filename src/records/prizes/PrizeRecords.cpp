#include "records/prizes/PrizeRecords.h"

namespace objectLogic {

REGISTER_RECORD(WheelData);
REGISTER_RECORD(AvailablePrizesData);

}  // namespace objectLogic
