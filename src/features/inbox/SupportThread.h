// The right side of the support tab: a ticket's conversation, with the pictures and prizes of support's replies.
#pragma once

#include "features/inbox/InboxItems.h"
#include "kit/PlayerWaits.h"

namespace Features::NewInbox {

// Closing destroys the object instead of hiding it, so a closed view cannot be shown again and a
// reference to it must not be used afterwards.
class LargeImageView : public Component {
 public:
  void SetLargeImageView(const SpritePtr& picture) { _largeImage->SetSprite(picture); }

 private:
  void Close() { GetObject().Destroy(); }
  Ref<Image> _largeImage;
  // The description lists private members so that reflection can reach them by name. Close has no
  // caller in the class itself, so its name in this list matters as much as its body.
  BOOST_DESCRIBE_CLASS(LargeImageView, (Component), (), (), (Close, _largeImage))
};

class ViewedImageAttachmentItem : public Component {
 public:
  void SetViewedImageItem(const ImageAttachment& image);

 protected:
  void OnStart() override;

 private:
  void OnViewImageButtonClicked();
  // The picture is handed to show instead of being returned, so a caller must not count on having
  // it when this call ends.
  void LoadSpriteFromURL(const std::string& address, std::function<void(const SpritePtr&)> show);

  Ref<Image> _attachedImageThumbnail;
  Ref<Text> _attachedImageText;
  Ref<Button> _viewButton;
  Ref<LargeImageView> _largeImageVieObject;
  ImageAttachment _imageData;
  // Empty as long as no wait is under way. It is left out of the description below, as is
  // _imageData, because both are filled while running.
  std::optional<PlayerWaits> _wait;  // for the picture
  BOOST_DESCRIBE_CLASS(ViewedImageAttachmentItem, (Component), (), (),
                       (OnViewImageButtonClicked, _attachedImageThumbnail, _attachedImageText, _viewButton,
                        _largeImageVieObject))
};

// One comment, as high as its text.
class SupportThreadMessageItem : public Component {
 protected:
  // Both kinds of comment go through this one routine, so a change to how the sender, the date or
  // the body is shown reaches the player's and support's alike.
  void SetupMessage(const char* sender, const DateTime& date, const std::string& body);

 private:
  Ref<Text> _senderNameText, _senderDateText, _bodyText;
  BOOST_DESCRIBE_CLASS(SupportThreadMessageItem, (Component), (), (), (_senderNameText, _senderDateText, _bodyText))
};

class SupportThreadClientMessageItem : public SupportThreadMessageItem {
 public:
  // The player's own comment needs no ticket: the sender is fixed, and neither pictures nor prizes
  // are attached here.
  void InitClientMessageItem(const CommentData& comment) { SetupMessage("From: Me", comment.created_at, comment.body); }
  BOOST_DESCRIBE_CLASS(SupportThreadClientMessageItem, (SupportThreadMessageItem), (), (), ())
};

class SupportThreadSupportMessageItem : public SupportThreadMessageItem {
 public:
  // The ticket comes along because the prizes are set from ticket and comment together, while the
  // pictures need the comment alone.
  void InitSupportMessageItem(const ZendeskMessage& ticket, const CommentData& comment);

 private:
  void SetCommentMessageImageAttachments(const CommentData& comment);
  void SetMessagePrizeAttachmentItems(const ZendeskMessage& ticket, const CommentData& comment);

  Ref<Object> _parentTransformForPrizes;
  Ref<MessagePrizeItem> _prizeItemObject;
  Ref<ViewedImageAttachmentItem> _viewedImageAttachmentItemObject;
  BOOST_DESCRIBE_CLASS(SupportThreadSupportMessageItem, (SupportThreadMessageItem), (), (),
                       (_parentTransformForPrizes, _prizeItemObject, _viewedImageAttachmentItemObject))
};

void CopyAndSaySo(const std::string& text, const Ref<Button>& button);

class SupportScreenDetailsPanel : public Component {
 public:
  using Thread = std::shared_ptr<GetZendeskTicketCommentsResponseData>;

  void SetNewMessageScreen() { ShowPage(_newMessageObject); }
  // The title input has its own object, apart from the page, so the same page can serve with and
  // without a title.
  void SetSendMessageScreen(bool withTitle);
  void SetPremiumLocked() { ShowPage(_premiumLockedObject); }
  void SetMessageSentScreen(const Thread& thread);  // which shows next, unless the player has gone on
  // Nothing is returned, and the thread arrives later through OnGetZendeskTicketDataReceived. Use
  // the overload below where the thread is already at hand.
  void SetDetailsPanelForThread(const Shared<ZendeskMessage>& ticket);  // fetches it
  void SetDetailsPanelForThread(const Thread& thread);
  std::string GetCompleteThreadChatText() const;
  // Counts the comments held by the panel, so it is 0 before a thread has been taken.
  size_t CommentsShown() const { return _comments.size(); }

 protected:
  void OnEnabled() override;

 private:
  void ShowPage(const Ref<Object>& page);
  void OnGetZendeskTicketDataReceived(const Thread& thread);
  void InitThreadMessages();
  void ShowLastAnswer();  // and what it brings
  void CopyCurrentMessageToBuffer();

  Ref<Object> _zendeskMessageLoader, _incomingMessageObject, _sendMessageObject, _newMessageObject,
      _premiumLockedObject, _messageSentObject;
  Ref<Object> _sendMessageScreenTitleInputObject, _ParentTransformForMessages;
  Ref<Text> _titleText;
  Ref<Button> copyThread;
  Ref<SupportThreadClientMessageItem> _clientItem;
  Ref<SupportThreadSupportMessageItem> _supportItem;

  Shared<ZendeskMessage> _message;
  // Held by value, so the comments stay usable after the answer that brought them is gone.
  std::vector<CommentData> _comments;
  bool _isLost = false;  // the thread that was asked for
  // A count can tell two visits to the same page apart, which a remembered page could not: a
  // request made at 3 that finds 4 on its answer is late, even if the same page is up again.
  int _pagesShown = 0;   // an answer is of no use once the page has changed
  // The names are described exactly as spelled, copyThread and _ParentTransformForMessages
  // included, so renaming a member also changes what reflection finds. The ticket, the comments
  // and the two counters of state above are left out, as they belong to the running panel.
  BOOST_DESCRIBE_CLASS(SupportScreenDetailsPanel, (Component), (), (),
                       (CopyCurrentMessageToBuffer, _zendeskMessageLoader, _incomingMessageObject, _sendMessageObject,
                        _newMessageObject, _premiumLockedObject, _messageSentObject, _sendMessageScreenTitleInputObject,
                        _ParentTransformForMessages, _titleText, copyThread, _clientItem, _supportItem))
};

}  // namespace Features::NewInbox
