/*
 * Registers the gift records of both namespaces, each inside the namespace of its type so that the
 * bare name resolves. One of them, FriendsAndGiftsData, also states the money it carries.
 */
#include "records/inbox/GiftRecords.h"

#include "records/Money.h"

namespace objectLogic {

REGISTER_RECORD(Sender);
REGISTER_RECORD(TimeValidation);
REGISTER_RECORD(Gift);
REGISTER_RECORD(Friend);
REGISTER_RECORD(SendGift);
REGISTER_RECORD(GiftsFriendsResponse);

}  // namespace objectLogic

namespace Features::NewInbox {

REGISTER_RECORD(Player);
REGISTER_RECORD(GiftData);
REGISTER_RECORD(CollectGiftData);
REGISTER_RECORD(SendGiftData);
REGISTER_RECORD(FriendWithGifts);
REGISTER_RECORD(FriendsAndGiftsData);
// Gives the balance alone, as number and text; nothing is listed as won, so collected coins show
// up only through the new total.
REGISTER_MONEY(FriendsAndGiftsData, {.total = Balance::Of(it.totalVoraCoins, it.voraCoinsStr)});
REGISTER_RECORD(GetFriendsAndGiftsRequestExtraData);
REGISTER_RECORD(CollectedGift);
REGISTER_RECORD(CollectGiftRequestExtraData);
REGISTER_RECORD(SendGiftRequestExtraData);
REGISTER_RECORD(DeleteFriendRequestExtraData);
REGISTER_RECORD(DeleteFriendResponseData);

}  // namespace Features::NewInbox
