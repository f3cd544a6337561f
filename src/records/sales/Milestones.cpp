/*
 * Registers the milestone, the three lists of milestone sales, and the wrapper for saved ones.
 */
#include "records/sales/Milestones.h"

namespace objectLogic {

REGISTER_RECORD(MilestoneData);
REGISTER_RECORD(ManagerMilestoneSales);
REGISTER_RECORD(SavedMileStonesWrapper);

}  // namespace objectLogic
