/*
 * Registers the chest and the record that names one by id.
 */
#include "records/bonuses/RetentionChestData.h"

namespace objectLogic {

REGISTER_RECORD(RetentionChestData);
REGISTER_RECORD(CollectRetentionChestData);

}  // namespace objectLogic
