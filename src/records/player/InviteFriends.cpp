/*
 * Registers the invitation answer and the reward states it holds.
 */
#include "records/player/InviteFriends.h"

namespace objectLogic {

REGISTER_RECORD(RewardState);
REGISTER_RECORD(InviteFriendsResponse);

}  // namespace objectLogic
