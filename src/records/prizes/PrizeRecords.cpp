/*
 * Registers the wheel wedge and the prize record that may point to one.
 */
#include "records/prizes/PrizeRecords.h"

#include "records/prizes/AvailablePrizes.h"

namespace objectLogic {

REGISTER_RECORD(WheelData);
REGISTER_RECORD(AvailablePrizesData);

}  // namespace objectLogic
