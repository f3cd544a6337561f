// The inbox's messages, and the tickets of customer support.
#pragma once

#include "records/inbox/GiftRecords.h"
#include "records/inbox/Message.h"

namespace objectLogic {
// CommentData just points to these through Shared, so a declaration is enough. Code that reads a
// prize needs the full definition.
struct AvailablePrizesData;
}

namespace Features::NewInbox {

// Stands for a ticket.
struct ZendeskMessage : objectLogic::Message {
  int zendeskTicketId = 0;
  std::string status;
  // Compares exact lowercase words, and anything else counts as open. "solved" gives false, while
  // "pending", "Closed" and a status that was never filled give true.
  bool IsOpen() const { return status != "closed" && status != "solved"; }
  BOOST_DESCRIBE_CLASS(ZendeskMessage, (objectLogic::Message), (zendeskTicketId, status), (), ())
};

struct InboxData : convertableObjects {
  // Plain messages; the tickets have a list of their own below, because they need the ticket's id
  // and status as well.
  std::vector<Shared<objectLogic::Message>> voraMessages, inboxMessages;
  std::vector<Shared<ZendeskMessage>> zendeskMessages;
  bool isPremium = false;         // may open tickets at any rank
  // The default 0 lies below the first rank, so it names no rank at all.
  int vipRankPremiumSupport = 0;  // counted from 1
  BOOST_DESCRIBE_CLASS(InboxData, (convertableObjects),
                       (voraMessages, inboxMessages, zendeskMessages, isPremium, vipRankPremiumSupport), (), ())
};

// The two halves are separate pointers, and either can be absent without the other; test each by
// itself.
struct GetInboxResponseData : convertableObjects {
  Shared<FriendsAndGiftsData> friendsAndGifts;
  Shared<InboxData> inboxData;
  BOOST_DESCRIBE_CLASS(GetInboxResponseData, (convertableObjects), (friendsAndGifts, inboxData), (), ())
};

// ---- Messages

struct MessageToRead : convertableObjects {
  // Text, like Message::id. Message also has an int called messageId, which does not fit here
  // without conversion.
  std::string messageId, gameId;
  BOOST_DESCRIBE_CLASS(MessageToRead, (convertableObjects), (messageId, gameId), (), ())
};

struct MessageToDelete : convertableObjects {
  std::string messageId;
  BOOST_DESCRIBE_CLASS(MessageToDelete, (convertableObjects), (messageId), (), ())
};

struct SetMessageDisplayedRequestExtraData : convertableObjects {
  std::string id;
  BOOST_DESCRIBE_CLASS(SetMessageDisplayedRequestExtraData, (convertableObjects), (id), (), ())
};

struct SetMessageDisplayedResponseData : convertableObjects {
  bool isSuccess = false;
  BOOST_DESCRIBE_CLASS(SetMessageDisplayedResponseData, (convertableObjects), (isSuccess), (), ())
};

// ---- A ticket's thread

struct BasicImageData {
  // The underscores here, and in created_at below, belong to the described names. Changing them to
  // the style of the other records would change what the description exposes.
  std::string file_name, url, content_url, mapped_content_url, content_type;
  std::int64_t id = 0;
  int width = 0, height = 0, size = 0;
  BOOST_DESCRIBE_CLASS(BasicImageData, (),
                       (file_name, url, content_url, mapped_content_url, content_type, id, width, height, size), (), ())
};

struct ImageAttachment : BasicImageData {
  // Thumbnails are of the base type, which has no thumbnails itself, so the nesting ends after one
  // level.
  std::vector<BasicImageData> thumbnails;
  BOOST_DESCRIBE_CLASS(ImageAttachment, (BasicImageData), (thumbnails), (), ())
};

struct CommentData {
  std::int64_t id = 0;
  std::string type, body;
  bool isMyself = false, isCollected = false;
  std::vector<ImageAttachment> attachments;
  // Held by pointer because the type is only declared above, whereas attachments are stored by
  // value and copied with the comment.
  std::vector<Shared<objectLogic::AvailablePrizesData>> availablePrizes;
  DateTime created_at;
  BOOST_DESCRIBE_CLASS(CommentData, (),
                       (id, type, body, isMyself, isCollected, attachments, availablePrizes, created_at), (), ())
};

struct TicketData {
  std::int64_t id = 0;
  BOOST_DESCRIBE_CLASS(TicketData, (), (id), (), ())
};

struct GetZendeskTicketCommentsRequestExtraData : convertableObjects {
  int zendeskTicketId = 0;
  BOOST_DESCRIBE_CLASS(GetZendeskTicketCommentsRequestExtraData, (convertableObjects), (zendeskTicketId), (), ())
};

struct GetZendeskTicketCommentsResponseData : convertableObjects {
  Shared<TicketData> ticket;
  std::vector<CommentData> comments;
  // There is no isSuccess in this record, so this pointer is what tells success from failure.
  Shared<ZendeskMessage> message;  // a post without it has failed
  BOOST_DESCRIBE_CLASS(GetZendeskTicketCommentsResponseData, (convertableObjects), (ticket, comments, message), (), ())
};

struct CollectZendeskTicketCommentRewardsRequestExtraData : convertableObjects {
  std::string messageId;
  // As wide as CommentData::id, so a comment's id fits without loss.
  std::int64_t commentId = 0;
  BOOST_DESCRIBE_CLASS(CollectZendeskTicketCommentRewardsRequestExtraData, (convertableObjects), (messageId, commentId),
                       (), ())
};

struct CollectZendeskTicketCommentRewardsResponseData : convertableObjects {
  // An absent entry is skipped when the money is summed up. The order matters: the last entry with
  // a balance sets the total.
  std::vector<Shared<objectLogic::Message>> messageRewards;
  bool isSuccess = false;
  BOOST_DESCRIBE_CLASS(CollectZendeskTicketCommentRewardsResponseData, (convertableObjects),
                       (messageRewards, isSuccess), (), ())
};

// A post takes its "applicationInfo" from one of these.
using DataObjectForFormData = convertableObjects;

struct NewReplyFromSupport : convertableObjects {
  int ticketId = 0;
  BOOST_DESCRIBE_CLASS(NewReplyFromSupport, (convertableObjects), (ticketId), (), ())
};

}  // namespace Features::NewInbox
