/*
 * Registers the eleven record types for machine features, from progress bars to win line counts;
 * the header says what their fields hold.
 */
#include "records/slots/MachineFeatureRecords.h"

namespace objectLogic {

REGISTER_RECORD(ProgressBar);
REGISTER_RECORD(UnderwaterProgressBar);
REGISTER_RECORD(FuPotBonusGame);
REGISTER_RECORD(SpreadSymbolData);
REGISTER_RECORD(HotZoneData);
REGISTER_RECORD(RoyalMatchSymbolLocationData);
REGISTER_RECORD(ReplacedRowsObject);
REGISTER_RECORD(BeltData);
REGISTER_RECORD(BeltResult);
REGISTER_RECORD(LongSymbol);
REGISTER_RECORD(WinLineTypeCalculation);

}  // namespace objectLogic
