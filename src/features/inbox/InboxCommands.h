// The inbox's questions to the server, and the way into it.
#pragma once

#include "engine/network/Http.h"
#include "kit/OpenPopupCommand.h"
#include "network/HttpCommand.h"
#include "records/inbox/InboxRecords.h"

namespace Features::NewInbox {

// A question whose constructor fills its body.
template <class Body, class Result>
class InboxCommand : public HttpCommand<Result> {
 protected:
  explicit InboxCommand(const char* endpoint, http::requestType type = http::requestType::Regular) {
    this->WithEndpoint(endpoint).WithRequestType(type);
  }
  void ModifyHttpRequest(const typename HttpCommand<Result>::Request& request) override { request->SetData(_body); }

  std::shared_ptr<Body> _body = std::make_shared<Body>();
};

struct GetInboxDataCommand : InboxCommand<GetFriendsAndGiftsRequestExtraData, GetInboxResponseData> {
  GetInboxDataCommand();
};

struct GetGiftsDataCommand : InboxCommand<GetFriendsAndGiftsRequestExtraData, FriendsAndGiftsData> {
  GetGiftsDataCommand();
};

class GetInboxMessagesCommand : public HttpCommand<GetInboxResponseData> {
  std::string EndPoint() const override;
};

struct CollectGiftCommand : InboxCommand<CollectGiftRequestExtraData, FriendsAndGiftsData> {
  explicit CollectGiftCommand(std::vector<CollectedGift> gifts);
};

struct SendGiftCommand : InboxCommand<SendGiftRequestExtraData, FriendsAndGiftsData> {
  explicit SendGiftCommand(std::vector<int> destUserIds);
};

struct DeleteFriendCommand : InboxCommand<DeleteFriendRequestExtraData, DeleteFriendResponseData> {
  explicit DeleteFriendCommand(int userGuid);
};

struct SetMessageDisplayedCommand : InboxCommand<SetMessageDisplayedRequestExtraData, SetMessageDisplayedResponseData> {
  explicit SetMessageDisplayedCommand(std::string id);
  bool CanBeSendTwice() const override { return true; }
};

struct GetZendeskTicketCommentsCommand
    : InboxCommand<GetZendeskTicketCommentsRequestExtraData, GetZendeskTicketCommentsResponseData> {
  explicit GetZendeskTicketCommentsCommand(int ticketId);
  bool CanBeSendTwice() const override { return true; }
};

struct CollectZendeskTicketCommentRewardsCommand
    : InboxCommand<CollectZendeskTicketCommentRewardsRequestExtraData, CollectZendeskTicketCommentRewardsResponseData> {
  CollectZendeskTicketCommentRewardsCommand(std::string messageId, std::int64_t commentId);
};

class OpenNewInboxCommand : public OpenPopupCommand<OpenNewInboxCommand> {
 public:
  OpenNewInboxCommand& WithShowLoadingScreen(bool shows) { return Set(_wait, shows ? Wait::AfterTap : Wait::Unseen); }
  OpenNewInboxCommand& WithPopupOpenState(SHOW_POPUP_STATE state) { return WithShowPopupState(state); }
  OpenNewInboxCommand& WithParentObject(Ref<Object> parent) { return Set(_parentObject, std::move(parent)); }

 private:
  void InternalExecute() override;
  void OnData(std::shared_ptr<GetInboxResponseData> answer);
  void Refuse(const std::string& reason);

  Wait _wait = Wait::AfterTap;
  Ref<Object> _parentObject;  // none: the main canvas
};

void OpenInbox(bool atOnce, bool isTappedFor);  // unless the album is up

void CountMessages();  // anew, on the badges: something was sent to the inbox from elsewhere

// ---- What the tabs share

void ShareMessages(const InboxData& inbox);         // with the player's own list, and so with the badges
void MarkDisplayed(objectLogic::Message& message);  // here, in the player's own list, and on the badges
void TellDisplayed(const std::string& id);          // the server, which would show it as new once more

template <class Message>
void SortNewestFirst(std::vector<Shared<Message>>& messages) {
  std::ranges::stable_sort(messages, std::greater(), [](auto& message) { return message->date.Utc(); });
}

}  // namespace Features::NewInbox
