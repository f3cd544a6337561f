/*
 * Shows one page of the details panel at a time and fills it with a ticket's thread. A thread is
 * either asked for by ticket or handed over ready; both ways end in
 * OnGetZendeskTicketDataReceived, which builds one item per comment. Each change of page raises
 * _pagesShown, and late threads and the timer of the sent page compare it with the number they
 * started with, so they do not replace what the player has opened since. Items from support also
 * hold pictures and prizes; a picture's preview is loaded when its item starts, the full one when
 * it is viewed.
 */
#include "features/inbox/SupportThread.h"

#include "engine/content/Describe.h"
#include "engine/platform/Device.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/StayPressed.h"
#include "features/inbox/InboxCommands.h"
#include "features/inbox/InboxPopup.h"
#include "network/FetchFile.h"
#include "screens/ConnectionPopups.h"

namespace Features::NewInbox {

REGISTER_COMPONENT(LargeImageView);
REGISTER_COMPONENT(ViewedImageAttachmentItem);
REGISTER_COMPONENT(SupportThreadMessageItem);
REGISTER_COMPONENT(SupportThreadClientMessageItem);
REGISTER_COMPONENT(SupportThreadSupportMessageItem);
REGISTER_COMPONENT(SupportScreenDetailsPanel);

// ---- Pages

void SupportScreenDetailsPanel::ShowPage(const Ref<Object>& page) {
  ++_pagesShown;
  // No page hides them all and marks the thread as lost; OnEnabled then asks for it again.
  _isLost = !page;
  for (auto& each : {_zendeskMessageLoader, _incomingMessageObject, _sendMessageObject, _newMessageObject,
                     _premiumLockedObject, _messageSentObject})
    each->SetActive(each == page);
}

// The first thread is asked for while the player is still on another tab.
void SupportScreenDetailsPanel::OnEnabled() {
  _isLost ? SetDetailsPanelForThread(_message) : ShowLastAnswer();
}

void SupportScreenDetailsPanel::SetSendMessageScreen(bool withTitle) {
  ShowPage(_sendMessageObject);
  _sendMessageScreenTitleInputObject->SetActive(withTitle);
}

void SupportScreenDetailsPanel::SetMessageSentScreen(const Thread& thread) {
  ShowPage(_messageSentObject);
  // If the sent page was the 7th shown and the player opens a ticket, the count is 8 and the timer
  // does nothing.
  After(3, this, [this, thread, shown = _pagesShown] {
    if (shown == _pagesShown) SetDetailsPanelForThread(thread);
  });
}

void SupportScreenDetailsPanel::SetDetailsPanelForThread(const Shared<ZendeskMessage>& ticket) {
  _message = ticket;
  ShowPage(_zendeskMessageLoader);
  // Made after ShowPage, so that asked already counts the loader's page. isTapped is settled now,
  // as the press is over when the answer comes; only a tapped request tells of its failure.
  auto take = [this, asked = _pagesShown, isTapped = IsCalledByPress()](Thread thread) {
    if (asked != _pagesShown) return;
    if (thread) return OnGetZendeskTicketDataReceived(thread);
    ShowPage(nullptr);
    if (isTapped) UIlogic::TellOfRefusal();
  };
  // Both handlers end in take, the failure with no thread, so one test covers late answers of
  // either kind.
  New<GetZendeskTicketCommentsCommand>(ticket->zendeskTicketId)
      ->WithResponseHandler({this, take})
      .WithErrorHandler({this, [take] { take(nullptr); }})
      .Execute();
}

void SupportScreenDetailsPanel::SetDetailsPanelForThread(const Thread& thread) {
  _message = thread->message;
  OnGetZendeskTicketDataReceived(thread);
}

void SupportScreenDetailsPanel::OnGetZendeskTicketDataReceived(const Thread& thread) {
  ShowPage(_incomingMessageObject);
  _titleText->Set(_message->title);
  _comments = thread->comments;
  InitThreadMessages();
}

void SupportScreenDetailsPanel::InitThreadMessages() {
  _ParentTransformForMessages->DestroyChildren();
  for (auto& comment : _comments) {
    if (comment.isMyself)
      Object::Copy(_clientItem, _ParentTransformForMessages)->InitClientMessageItem(comment);
    else
      Object::Copy(_supportItem, _ParentTransformForMessages)->InitSupportMessageItem(*_message, comment);
  }
  ShowLastAnswer();
}

void SupportScreenDetailsPanel::ShowLastAnswer() {
  // Put off a little, so it runs after the call that built the rows. 0 is the end of the thread.
  After(0.05, this, [this] { _ParentTransformForMessages->GetInParents<ScrollView>()->SetVertical(0); });
}

std::string SupportScreenDetailsPanel::GetCompleteThreadChatText() const {
  if (!_message || _comments.empty()) return {};
  std::string text = _message->title;
  for (auto& comment : _comments)
    text += std::string("\n\n") + (comment.isMyself ? "  Me:" : "  Support:") + "\n\n     " + comment.body;
  return text;
}

void SupportScreenDetailsPanel::CopyCurrentMessageToBuffer() {
  CopyAndSaySo(GetCompleteThreadChatText(), copyThread);
}

void CopyAndSaySo(const std::string& text, const Ref<Button>& button) {
  constexpr double SecondsShown = 1.5;
  Device::SetClipboard(text);
  auto label = button->GetInChildren<Text>();
  label->Set("COPIED");
  After(SecondsShown, label, [label] { label->Set("COPY"); });
}

// ---- A comment

void SupportThreadMessageItem::SetupMessage(const char* sender, const DateTime& date, const std::string& body) {
  _senderNameText->Set(sender);
  // A date without a zone is read as UTC and shown in local time.
  _senderDateText->Set(ToText(date.Local(DateTime::Unmarked::IsUtc), "MMM d, yyyy"));
  _bodyText->Set(body);
  // Measured after the text is set, so the height fits this body.
  _bodyText->GetPlace().SetHeight(_bodyText->LaidOutSize().y);
}

void SupportThreadSupportMessageItem::InitSupportMessageItem(const ZendeskMessage& ticket, const CommentData& comment) {
  SetupMessage("From: Vora Support", ticket.date, comment.body);
  SetCommentMessageImageAttachments(comment);
  SetMessagePrizeAttachmentItems(ticket, comment);
  // Pictures and prizes share this parent, so it can be judged only after both were added; empty,
  // it is hidden.
  _parentTransformForPrizes->SetActive(_parentTransformForPrizes->ChildCount() > 0);
}

void SupportThreadSupportMessageItem::SetCommentMessageImageAttachments(const CommentData& comment) {
  for (auto& image : comment.attachments)
    Object::Copy(_viewedImageAttachmentItemObject, _parentTransformForPrizes)->SetViewedImageItem(image);
}

void SupportThreadSupportMessageItem::SetMessagePrizeAttachmentItems(const ZendeskMessage& ticket,
                                                                     const CommentData& comment) {
  bool isFirst = true;
  for (auto& prize : comment.availablePrizes) {
    auto item = Object::Copy(_prizeItemObject, _parentTransformForPrizes);
    item->SetPrizeData(prize);
    // exchange gives true just once: of three prizes, the first gets the collect button, and it is
    // set up with the whole comment.
    if (std::exchange(isFirst, false)) item->SetZendeskItemCollectButton(ticket.id, comment);
  }
}

// ---- A picture

void ViewedImageAttachmentItem::SetViewedImageItem(const ImageAttachment& image) {
  _imageData = image;
}

void ViewedImageAttachmentItem::OnStart() {
  // The first thumbnail if there is one, else the picture itself.
  const BasicImageData& small = _imageData.thumbnails.empty() ? _imageData : _imageData.thumbnails.front();
  _attachedImageText->Set(small.file_name);
  LoadSpriteFromURL(small.content_url, [this](const SpritePtr& picture) {
    if (picture) _attachedImageThumbnail->SetSprite(picture);
  });
}

// The picture may come after the player has turned to something else.
void ViewedImageAttachmentItem::OnViewImageButtonClicked() {
  LoadSpriteFromURL(_imageData.content_url, [this](const SpritePtr& picture) {
    if (!GetObject().IsActiveInScene()) return;
    if (!picture) return UIlogic::TellOfRefusal();
    Object::Copy(_largeImageVieObject, GetInParents<InboxPopup>()->GetObject())->SetLargeImageView(picture);
  });
}

void ViewedImageAttachmentItem::LoadSpriteFromURL(const std::string& address,
                                                  std::function<void(const SpritePtr&)> show) {
  _viewButton->SetInteractable(false);
  _wait.emplace();
  // When patience runs out only the wait ends. The download goes on, the button stays off until
  // the answer, and the picture is still handed to show.
  Job patience = After(PlayerWaits::ForPicture, this, [this] { _wait.reset(); });
  // The timer is stopped with the answer; left running, it could end the wait of a later load. Any
  // status but 200, or bytes that make no texture, hands show a null picture.
  FetchFile(address, {this, [this, show, patience](const HttpAnswer& answer) {
                        Job(patience).Kill();
                        _wait.reset();
                        _viewButton->SetInteractable(true);
                        auto texture = answer.status == 200 ? Texture::FromBytes(answer.body) : nullptr;
                        show(texture ? Sprite::Make(texture) : nullptr);
                      }});
}

}  // namespace Features::NewInbox
