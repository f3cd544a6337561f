/*
 * Registers the icon entry and the list that holds such entries, inside the nested namespace where
 * both are declared.
 */
#include "records/prizes/TaskIcons.h"

#include "engine/records/Record.h"

namespace objectLogic::TaskIconsDynamicDataObjects {

REGISTER_RECORD(DynamicTaskIcon);
REGISTER_RECORD(ManagerUnityTaskIcons);

}  // namespace objectLogic::TaskIconsDynamicDataObjects
