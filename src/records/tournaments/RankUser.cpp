/*
 * Registers the player entry that the champion records point to and list.
 */
#include "records/tournaments/RankUser.h"

#include "engine/records/Record.h"

namespace objectLogic {

REGISTER_RECORD(RankUser);

}  // namespace objectLogic
