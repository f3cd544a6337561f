#include "features/inbox/SupportThread.h"

#include "engine/content/Describe.h"
#include "engine/network/Http.h"
#include "engine/platform/Device.h"
#include "features/inbox/InboxCommands.h"
#include "features/inbox/InboxPopup.h"

namespace Features::NewInbox {

REGISTER_COMPONENT(LargeImageView);
REGISTER_COMPONENT(ViewedImageAttachmentItem);
REGISTER_COMPONENT(SupportThreadMessageItem);
REGISTER_COMPONENT(SupportScreenDetailsPanel);

// ---- Pages

void SupportScreenDetailsPanel::ShowPage(const Ref<Object>& page) {
  ++_pagesShown;
  for (auto& each : {_zendeskMessageLoader, _incomingMessageObject, _sendMessageObject, _newMessageObject,
                     _premiumLockedObject, _messageSentObject})
    each->SetActive(each == page);
}

void SupportScreenDetailsPanel::SetSendMessageScreen(bool withTitle) {
  ShowPage(_sendMessageObject);
  _sendMessageScreenTitleInputObject->SetActive(withTitle);
}

void SupportScreenDetailsPanel::SetDetailsPanelForThread(const Shared<ZendeskMessage>& ticket) {
  _message = ticket;
  ShowPage(_zendeskMessageLoader);
  auto take = [this, asked = _pagesShown](Thread thread) {
    if (asked == _pagesShown) thread ? OnGetZendeskTicketDataReceived(thread) : ShowPage(nullptr);
  };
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
  _ParentTransformForMessages->DestroyChildren();
  for (auto& comment : _comments)
    Object::Copy(comment.isMyself ? _clientItem : _supportItem, _ParentTransformForMessages)->Init(*_message, comment);
}

std::string SupportScreenDetailsPanel::GetCompleteThreadChatText() const {
  if (!_message || _comments.empty()) return {};
  std::string text = _message->title;
  for (auto& comment : _comments)
    text += std::string("\n\n") + (comment.isMyself ? "  Me:" : "  Support:") + "\n\n     " + comment.body;
  return text;
}

void SupportScreenDetailsPanel::CopyCurrentMessageToBuffer() {
  Device::SetClipboard(GetCompleteThreadChatText());
}

// ---- A comment

void SupportThreadMessageItem::Init(const ZendeskMessage& ticket, const CommentData& comment) {
  _senderNameText->Set(comment.isMyself ? "From: Me" : "From: Vora Support");
  _senderDateText->Set(ToText(comment.isMyself ? comment.created_at : ticket.date, "dd/MM/yyyy"));
  _bodyText->Set(comment.body);
  _bodyText->GetPlace().SetHeight(_bodyText->LaidOutSize().y);
  if (!comment.isMyself) {
    for (auto& image : comment.attachments)
      Object::Copy(_viewedImageAttachmentItemObject, _parentTransformForPrizes)->SetViewedImageItem(image);
    bool isFirst = true;
    for (auto& prize : comment.availablePrizes) {
      if (!prize) continue;
      auto item = Object::Copy(_prizeItemObject, _parentTransformForPrizes);
      item->SetPrizeData(prize);
      if (std::exchange(isFirst, false)) item->SetZendeskItemCollectButton(ticket.id, comment);
    }
  }
  _parentTransformForPrizes->SetActive(_parentTransformForPrizes->ChildCount() > 0);
}

// ---- A picture

void ViewedImageAttachmentItem::SetViewedImageItem(const ImageAttachment& image) {
  _imageData = image;
}

void ViewedImageAttachmentItem::OnStart() {
  const BasicImageData& small = _imageData.thumbnails.empty() ? _imageData : _imageData.thumbnails.front();
  _attachedImageText->Set(small.file_name);
  LoadSpriteFromURL(small.content_url,
                    [this](const SpritePtr& picture) { _attachedImageThumbnail->SetSprite(picture); });
}

void ViewedImageAttachmentItem::OnViewImageButtonClicked() {
  ShowLoader(true);
  LoadSpriteFromURL(_imageData.content_url, [this](const SpritePtr& picture) {
    Object::Copy(_largeImageVieObject, GetInParents<InboxPopup>()->GetObject())->SetLargeImageView(picture);
  });
}

void ViewedImageAttachmentItem::LoadSpriteFromURL(const std::string& address,
                                                  std::function<void(const SpritePtr&)> show) {
  _viewButton->SetInteractable(false);
  Http::Send({.address = address},
             {this, [this, show](const HttpAnswer& answer) {
                ShowLoader(false);
                _viewButton->SetInteractable(true);
                if (auto texture = answer.status == 200 ? Texture::FromBytes(answer.body) : nullptr)
                  show(Sprite::Make(texture));
              }});
}

}  // namespace Features::NewInbox
