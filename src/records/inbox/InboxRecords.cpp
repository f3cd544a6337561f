/*
 * Registers the records of the inbox and of support tickets, so that each type is known to the
 * record system. Collected ticket rewards also state their money.
 */
#include "records/inbox/InboxRecords.h"

#include "records/Money.h"

namespace Features::NewInbox {

REGISTER_RECORD(ZendeskMessage);
REGISTER_RECORD(InboxData);
REGISTER_RECORD(GetInboxResponseData);
REGISTER_RECORD(MessageToRead);
REGISTER_RECORD(MessageToDelete);
REGISTER_RECORD(SetMessageDisplayedRequestExtraData);
REGISTER_RECORD(SetMessageDisplayedResponseData);
REGISTER_RECORD(BasicImageData);
REGISTER_RECORD(ImageAttachment);
REGISTER_RECORD(CommentData);
REGISTER_RECORD(TicketData);
REGISTER_RECORD(GetZendeskTicketCommentsRequestExtraData);
REGISTER_RECORD(GetZendeskTicketCommentsResponseData);
REGISTER_RECORD(CollectZendeskTicketCommentRewardsRequestExtraData);
REGISTER_RECORD(CollectZendeskTicketCommentRewardsResponseData);
// Sums up the whole list of rewards in one Money; isSuccess is not looked at here.
REGISTER_MONEY(CollectZendeskTicketCommentRewardsResponseData, MoneyOf(it.messageRewards));
REGISTER_RECORD(NewReplyFromSupport);

}  // namespace Features::NewInbox
