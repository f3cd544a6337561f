/*
 * Registers the records of switches, segment, experiments, tournament group and test delays, none
 * with required fields.
 */
#include "records/player/PlayerSwitches.h"

namespace objectLogic {

REGISTER_RECORD(EnableBySwitch);
REGISTER_RECORD(Segment);
REGISTER_RECORD(Experiment);
REGISTER_RECORD(Group);
REGISTER_RECORD(DataForTestSpinCacheMobile);
REGISTER_RECORD(MobileUIData);
REGISTER_RECORD(DailyUI);

}  // namespace objectLogic
