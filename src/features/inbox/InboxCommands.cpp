/*
 * Builds the inbox's requests and opens its popup. A command's constructor picks the endpoint and
 * fills the body, which the InboxCommand base attaches when the request is made.
 * OpenNewInboxCommand sets up the popup and asks for its data; OnData tidies the answer and
 * provides it, while Refuse logs and fails the opening. The free functions at the end keep the
 * player's message list, the badges and the server in step.
 */
#include "features/inbox/InboxCommands.h"

#include "core/OfLogin.h"
#include "core/log.h"
#include "features/inbox/Neighbours.h"
#include "kit/AskUntilAnswered.h"
#include "network/Neighbours.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "player/balance/header.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "ui/PopupTurns.h"

namespace Features::NewInbox {

GetInboxDataCommand::GetInboxDataCommand() : InboxCommand(httpAPICommand::NEW_INBOX_GET_INBOX) {}

GetGiftsDataCommand::GetGiftsDataCommand() : InboxCommand(httpAPICommand::FIX_AND_GET_GIFTS_DATA) {}

// This command derives straight from HttpCommand, so it names its endpoint by an override and has
// no _body to fill.
std::string GetInboxMessagesCommand::EndPoint() const {
  return httpAPICommand::GET_NEW_INBOX_MESSAGES;
}

// The two collecting commands pass requestType::Cached, while the other InboxCommands here take
// the Regular default.
CollectGiftCommand::CollectGiftCommand(std::vector<CollectedGift> gifts)
    : InboxCommand(httpAPICommand::NEW_INBOX_COLLECT_GIFT, http::requestType::Cached) {
  _body->giftsData = std::move(gifts);
}

DeleteFriendCommand::DeleteFriendCommand(int userGuid) : InboxCommand(httpAPICommand::DELETE_FRIEND) {
  _body->userGuid = userGuid;
}

// Its CanBeSendTwice is true: telling the server again that the same message was displayed says
// nothing new.
SetMessageDisplayedCommand::SetMessageDisplayedCommand(std::string id)
    : InboxCommand(httpAPICommand::SET_MESSAGE_DISPLAYED) {
  _body->id = std::move(id);
}

GetZendeskTicketCommentsCommand::GetZendeskTicketCommentsCommand(int ticketId)
    : InboxCommand(httpAPICommand::GET_ZENDESK_TICKET_COMMENTS) {
  _body->zendeskTicketId = ticketId;
}

CollectZendeskTicketCommentRewardsCommand::CollectZendeskTicketCommentRewardsCommand(std::string messageId,
                                                                                     std::int64_t commentId)
    : InboxCommand(httpAPICommand::COLLECT_ZENDESK_TICKET_COMMENT_REWARDS, http::requestType::Cached) {
  _body->messageId = std::move(messageId);
  _body->commentId = commentId;
}

SendGiftCommand::SendGiftCommand(std::vector<int> destUserIds) : InboxCommand(httpAPICommand::NEW_INBOX_SEND_GIFT) {
  // The sender is read when the command is built, not when it is sent, so a user must be present
  // by then.
  _body->creatorId = GameState::user->guid;
  _body->destUserIds = std::move(destUserIds);
}

void OpenNewInboxCommand::InternalExecute() {
  constexpr const char* Name = "NEW_INBOX";
  // Both guards return before anything is downloaded or asked, so a repeated command costs no
  // request.
  if (IsOpening(Name)) return log::Warning("OpenNewInboxCommand: Already Opening New Inbox Popup");
  if (IsUpOrComing(Name, _wait == Wait::AfterTap))
    return log::Warning("OpenNewInboxCommand: New Inbox Popup Already in Popup Manager");
  // The opening is set up before the request goes out, so that Provide or Fail has an opening to
  // act on when the answer arrives.
  OpenWhenProvided({.package = AssetBundleControllerType::NEW_INBOX,
                    .templateName = "InboxPopup",
                    .request = Passing(Popup::New()
                                           ->WithName(Name)
                                           ->WithParent(_parentObject ? _parentObject : neighbours::mainCanvas())
                                           ->WithNotification(PopupShowNotification::All)),
                    .wait = _wait,
                    .failureTexts = {"OpenNewInboxCommand: Couldn't find prefab named 'InboxPopup' in asset bundle!",
                                     "OpenNewInboxCommand: Failed To Download Bundle"}});
  // This local lives until the method returns, so it covers the Execute call below. It must stay a
  // named variable declared before the request; a temporary would end at once.
  NobodyWaits unseen(_wait == Wait::Unseen);
  New<GetInboxDataCommand>()
      ->WithResponseHandler({this, &OpenNewInboxCommand::OnData})
      .WithErrorHandler({this, [this] { Refuse("Received Response Error On Get Inbox Data Request"); }})
      .Execute();
}

// An answer without inboxData fails the opening, but missing friends are replaced by an empty
// record, so the popup's screens get both parts non-null.
void OpenNewInboxCommand::OnData(std::shared_ptr<GetInboxResponseData> answer) {
  if (!answer->inboxData) return Refuse("Received Gifts Data Is Null");
  if (!answer->friendsAndGifts) answer->friendsAndGifts = Shared<FriendsAndGiftsData>::New();  // who has no friends
  // Comparing with an empty pointer drops the null entries. Later code, such as the date lookup in
  // SortNewestFirst, reads through each entry without a check.
  std::erase(answer->inboxData->voraMessages, Shared<objectLogic::Message>());
  std::erase(answer->inboxData->zendeskMessages, Shared<ZendeskMessage>());
  std::erase(answer->friendsAndGifts->friendsWithGiftsData, Shared<FriendWithGifts>());
  Provide(answer);
}

void OpenNewInboxCommand::Refuse(const std::string& reason) {
  log::Error("OpenNewInboxCommand: " + reason);
  Fail();
}

// The vector is copied first, so the inbox keeps its two separate lists: 3 game messages and 2
// support messages give the player a list of 5. The event comes last because its listeners should
// find the new list.
void ShareMessages(const InboxData& inbox) {
  auto all = inbox.voraMessages;
  all.insert(all.end(), inbox.zendeskMessages.begin(), inbox.zendeskMessages.end());
  GameState::user->ReplaceMessages(std::move(all));
  header::OnUpdateMessagesEvent();
}

// The two flags are independent: atOnce chooses how the popup is queued, and isTappedFor whether
// the command waits as AfterTap or Unseen.
void OpenInbox(bool atOnce, bool isTappedFor) {
  if (neighbours::isAlbumOverInbox()) return;
  New<OpenNewInboxCommand>()
      ->WithPopupOpenState(atOnce ? SHOW_POPUP_STATE::ADD_AND_SHOW : SHOW_POPUP_STATE::ADD_POPUP)
      .WithShowLoadingScreen(isTappedFor)
      .Execute();
}

void CountMessages() {
  // The handler captures nothing, so it depends on no screen staying alive. An answer without
  // inboxData leaves the old list in place and is not asked for again, because onFailed is wired
  // to the error handler alone.
  auto take = [](std::shared_ptr<GetInboxResponseData> answer) {
    if (answer->inboxData) ShareMessages(*answer->inboxData);
  };
  AskUntilAnswered([take](Action<> onFailed) {
    New<GetInboxDataCommand>()->WithResponseHandler(take).WithErrorHandler(onFailed).Execute();
  });
}

void TellDisplayed(const std::string& id) {
  // The id is captured by copy, since the action can run again after the caller's string has gone.
  // It is tied to the present login and not to a component, so it does not hang on the popup
  // staying open.
  AskUntilAnswered({PresentLogin::Get(), [id](Action<> onFailed) {
                      New<SetMessageDisplayedCommand>(id)->WithErrorHandler(onFailed).Execute();
                    }});
}

// The message given and the one in the player's list may be different objects, so both are marked,
// the second by its id. The server learns of it only through TellDisplayed.
void MarkDisplayed(objectLogic::Message& message) {
  message.isDisplayed = true;
  GameState::user->UpdateMessageDisplayedByID(message.id, true);
  header::OnUpdateMessagesEvent();
}

}  // namespace Features::NewInbox
