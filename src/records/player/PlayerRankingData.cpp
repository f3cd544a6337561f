/*
 * Registers the ranking row, so that generic record code can handle it.
 */
#include "records/player/PlayerRankingData.h"

#include "engine/records/Record.h"

namespace objectLogic {
REGISTER_RECORD(PlayerRankingData);
}  // namespace objectLogic
