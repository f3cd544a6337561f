// The inbox's second tab: the player's tickets, and the writing of a new one or of a reply.
#pragma once

#include "engine/network/Http.h"
#include "engine/widgets/TextField.h"
#include "features/inbox/SupportThread.h"

namespace Features::NewInbox {

// The one picture that may go along.
class AttachmentFileController : public Component {
 public:
  void RemoveAttachmentImageFile();
  std::optional<HttpPart> FormPart() const;  // none when there is no file, or when it is too large

 private:
  // {0} takes the size, {1} the warning below or nothing.
  static constexpr const char* FILE_ATTACHMENT_SIZE_TEXT = "<color=#ffd646> {0} mb <color=#ffff> {1}";
  static constexpr const char* EXCEEDS_MAX_SIZE_TEXT = "File exceeds 3mb limit!";

  void AddAttachmentImageFile();
  void OnPicked(const std::string& path);

  Ref<Object> _fileAttachmentObject;
  Ref<Text> _fileAttachmentNameText, _fileAttachmentSizeText;
  // Empty when no picture is chosen. One that is too large is kept here too.
  std::string _currentSelectedFileAttachmentPath;
  BOOST_DESCRIBE_CLASS(AttachmentFileController, (Component), (RemoveAttachmentImageFile), (),
                       (AddAttachmentImageFile, _fileAttachmentObject, _fileAttachmentNameText,
                        _fileAttachmentSizeText))
};

class SupportScreen : public Component {
 public:
  // Comes before any press is handled, since the methods behind the buttons read _inboxData.
  // OnEnabled may run earlier: it does nothing without a current ticket.
  void Init(const Shared<InboxData>& inbox);

 protected:
  void OnEnabled() override;

 private:
  using Thread = SupportScreenDetailsPanel::Thread;

  bool IsUserQualifiedForPremiumSupport() const;
  void InitSupportScreen();
  void Select(const Shared<ZendeskMessage>& ticket);  // or none
  void SetClickedSupportThreadItemDetails(const Shared<ZendeskMessage>& ticket);
  // Needs a ticket in _current; its callers have just selected one or checked for it.
  void MarkAsRead();
  void SetZendeskTabNotifications();

  void OnPremiumSupportButtonClicked();
  void OnNewSupportChatButtonClicked() { Compose(false); }
  void OnReplyToSupportButtonClicked() { Compose(true); }
  void Compose(bool isReply);
  void TakeUpSent();
  std::ptrdiff_t TicketsOfThisTitle() const;
  void CopyInputFieldTextToBuffer();
  bool IsFilled(const Ref<TextField>& field, const char* complaint);
  void ResetInputField(const Ref<TextField>& field);

  void OnSendMessageToSupportClicked();
  // Two tries count as the same message when this gives the same text; both _lost and sent are
  // compared with it.
  std::string Typed() const;
  void LookForLostTicket();
  void LookForLostReply();
  // Answers a failed search, not a failed post: this press has sent nothing yet, and _lost stays
  // set.
  void FailToPost();
  void Post();
  void SendMessageToSupport(const std::string& endpoint, std::vector<HttpPart> form);
  void OnPosted(const HttpAnswer& answer);
  void AddTicket(const Shared<ZendeskMessage>& ticket);

  Ref<SupportScreenDetailsPanel> _details;
  Ref<AttachmentFileController> _attachment;
  Ref<SupportScreenThreadMessageItem> _ticketItem;
  Ref<Object> _ticketsParent, _lockedMark, _premiumSelected, _anna, _replyButton;
  Ref<Button> _premiumSupportButton, copyText;
  Ref<Image> _premiumRank;
  Ref<TextField> _titleInput, _bodyInput;

  // Shared with the inbox: sorting and adding tickets here change its list too.
  Shared<InboxData> _inboxData;
  // One row per ticket, in the same order; InitSupportScreen builds them anew.
  std::vector<Ref<SupportScreenThreadMessageItem>> _supportScreenItemList;
  // Null when there are no tickets or premium support was chosen. The reply button is hidden then.
  Shared<ZendeskMessage> _current;
  Ref<TextField> _complaining;  // it shows what is missing, in place of a text
  // Set by Compose; it decides the endpoint and what Typed() begins with.
  bool _isFromReply = false;
  // Holds a value while a post or a search for a lost one runs; SEND does nothing meanwhile.
  std::optional<PlayerWaits> _posting;
  std::string _lost;  // what was typed when no answer came: support may have it
  BOOST_DESCRIBE_CLASS(SupportScreen, (Component), (), (),
                       (OnPremiumSupportButtonClicked, OnNewSupportChatButtonClicked, OnReplyToSupportButtonClicked,
                        CopyInputFieldTextToBuffer, OnSendMessageToSupportClicked, _details, _attachment, _ticketItem,
                        _ticketsParent, _lockedMark, _premiumSelected, _anna, _replyButton, _premiumSupportButton,
                        copyText, _premiumRank, _titleInput, _bodyInput))
};

}  // namespace Features::NewInbox
