/*
 * Registers the records that resume a bonus game or free spins.
 */
#include "records/slots/SlotResumeRecords.h"

namespace objectLogic {

REGISTER_RECORD(IsBonusGame);
REGISTER_RECORD(SpecialFreeSpins);
REGISTER_RECORD(IsFreeSpins);

}  // namespace objectLogic
