// What the updates and the support tab both show: a line of their list, and a prize.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/inbox/InboxRecords.h"

namespace Features::NewInbox {

class InboxMessageItem : public Component {
 public:
  void InitMessageItem(const Shared<objectLogic::Message>& message, Action<> onClicked);  // none: the advert's line
  void SetButtonHighlightedState(bool isSelected) { _highlight->SetActive(isSelected); }
  void SetMessageDisplayed();
  const Shared<objectLogic::Message>& GetItemData() const { return _messageData; }

 private:
  Ref<Object> _highlight, _messageNotReadLight;
  Ref<Text> _itemTitleText;
  Shared<objectLogic::Message> _messageData;
  BOOST_DESCRIBE_CLASS(InboxMessageItem, (Component), (), (), (_highlight, _messageNotReadLight, _itemTitleText))
};

class MessagePrizeItem : public Component {
 public:
  static constexpr const char *COLLECT_TEXT = "Collect", *COLLECT_ALL_TEXT = "Collect All",
                              *COLLECTED_TEXT = "Collected";

  void SetPrizeData(const Shared<objectLogic::Message>& message);
  void SetPrizeData(const AvailablePrizesUtils::Prize& prize, bool isVoucher = false);
  void SetZendeskItemCollectButton(const std::string& messageId, const CommentData& comment);  // for all its prizes

 private:
  using Rewards = std::shared_ptr<CollectZendeskTicketCommentRewardsResponseData>;

  static void HandleCollectedRewards(const Rewards& rewards, const Ref<Object>& from);
  void OnZendeskItemCollectButtonClicked(const std::string& messageId, std::int64_t commentId);
  void ShowCollected();

  Ref<Image> _icon;
  Ref<Text> _amountText, _collectButtonText;
  Ref<Button> _collectButton;
  BOOST_DESCRIBE_CLASS(MessagePrizeItem, (Component), (), (), (_icon, _amountText, _collectButtonText, _collectButton))
};

bool IsMessageReward(const objectLogic::Message& message);

}  // namespace Features::NewInbox
