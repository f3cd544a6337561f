#include "records/notifications/InviteRecords.h"

namespace objectLogic {

REGISTER_RECORD(InviteFriendsRequest);
REGISTER_RECORD(InviteFriends_GetResponse);
REGISTER_RECORD(InviteFriends_CollectResponse);
REGISTER_RECORD(InviteUrlCoupon);

}  // namespace objectLogic
