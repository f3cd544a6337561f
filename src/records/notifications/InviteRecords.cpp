/*
 * Registers the invitation records; what a collect answer is worth is taken from the messages it
 * granted.
 */
#include "records/notifications/InviteRecords.h"

#include "records/Money.h"

namespace objectLogic {

REGISTER_RECORD(InviteFriendsRequest);
REGISTER_RECORD(InviteFriends_GetResponse);
REGISTER_RECORD(InviteFriends_CollectResponse);
REGISTER_MONEY(InviteFriends_CollectResponse, MoneyOf(it.readMessageResult));
REGISTER_RECORD(InviteUrlCoupon);

}  // namespace objectLogic
