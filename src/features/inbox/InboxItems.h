// What the updates and the support tab both show: a line of their list, and a prize.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/inbox/InboxRecords.h"

namespace Features::NewInbox {

// A line of either list.
class InboxMessageItem : public Component {
 public:
  // Not virtual: a call through this base type runs this version even on an UpdatesTabMessageItem,
  // and leaves that line's type unset.
  void InitMessageItem(const Shared<objectLogic::Message>& message, Action<> onClicked);  // none: the advert's line
  void SetButtonHighlightedState(bool isSelected) { _frameHighlightrObject->SetActive(isSelected); }
  // Marks the message through MarkDisplayed as well as turning off the light; the advert's line
  // has no message, so only its light changes.
  void SetMessageDisplayed();
  const Shared<objectLogic::Message>& GetItemData() const { return _messageData; }

 private:
  Ref<Object> _frameHighlightrObject, _messageNotReadLight;
  Ref<Text> _itemTitleText;
  // Null on the advert's line, so users of GetItemData must check before reading it.
  Shared<objectLogic::Message> _messageData;
  BOOST_DESCRIBE_CLASS(InboxMessageItem, (Component), (), (),
                       (_frameHighlightrObject, _messageNotReadLight, _itemTitleText))
};

class UpdatesTabMessageItem : public InboxMessageItem {
 public:
  enum class eUpdatesTabMessageType { NONE, REWARD, ANNOUNCEMENT, WATCH_AD };

  void InitMessageItem(const Shared<objectLogic::Message>& message, eUpdatesTabMessageType type, Action<> onClicked);
  eUpdatesTabMessageType GetItemType() const { return _messageType; }

 private:
  // Stays NONE until the three-argument InitMessageItem is called.
  eUpdatesTabMessageType _messageType = eUpdatesTabMessageType::NONE;
  BOOST_DESCRIBE_CLASS(UpdatesTabMessageItem, (InboxMessageItem), (), (), ())
};

// Adds no behaviour, but gives the support list a type of its own to register and look up.
class SupportScreenThreadMessageItem : public InboxMessageItem {
  BOOST_DESCRIBE_CLASS(SupportScreenThreadMessageItem, (InboxMessageItem), (), (), ())
};

class MessagePrizeItem : public Component {
 public:
  static constexpr const char *COLLECT_TEXT = "Collect", *COLLECT_ALL_TEXT = "Collect All",
                              *COLLECTED_TEXT = "Collected";

  void SetPrizeData(const Shared<objectLogic::Message>& message);
  // With isVoucher the amount is a percentage and not a count.
  void SetPrizeData(const AvailablePrizesUtils::Prize& prize, bool isVoucher = false);
  // Call it after SetPrizeData; it touches only the button and its text, not the icon or the
  // amount.
  void SetZendeskItemCollectButton(const std::string& messageId, const CommentData& comment);  // for all its prizes

 private:
  using Rewards = std::shared_ptr<CollectZendeskTicketCommentRewardsResponseData>;

  // Static so that rewards can be paid out after the cell has been destroyed.
  static void HandleCollectedRewards(const Rewards& rewards, const Ref<Object>& from);
  void OnZendeskItemCollectButtonClicked();
  void OnResponseDataReceived(bool isSuccess);
  void ShowCollected();

  Ref<Image> _icon;
  Ref<Text> _amountText, _collectButtonText;
  Ref<Button> _collectButton;
  // The press handler takes no arguments, so both ids are kept here from setup until the press.
  // They stay unset for a reply already collected.
  std::string _zendeskMessageIdForCollect;
  std::int64_t _zendeskCommentIdForCollect = 0;
  BOOST_DESCRIBE_CLASS(MessagePrizeItem, (Component), (), (), (_icon, _amountText, _collectButtonText, _collectButton))
};

// False for NONE, and for a number that has no name in the enum.
bool IsMessageReward(const objectLogic::Message& message);

}  // namespace Features::NewInbox
