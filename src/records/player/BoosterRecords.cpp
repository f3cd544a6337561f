/*
 * Registers the records of boosters and small promotions, none with required fields.
 */
#include "records/player/BoosterRecords.h"

namespace objectLogic {

REGISTER_RECORD(VoraPower);
REGISTER_RECORD(MaxBetRush);
REGISTER_RECORD(Wof);
REGISTER_RECORD(ManagerBooster);
REGISTER_RECORD(ManagerCollectCoins);
REGISTER_RECORD(Names);

}  // namespace objectLogic
