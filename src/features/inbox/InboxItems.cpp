/*
 * Fills the lines of the message lists and the prize cells, and collects the prizes of support
 * replies. A cell first gets its icon and amount from SetPrizeData; SetZendeskItemCollectButton
 * then stores the reply's ids and wires the button. A press sends the collect request, a
 * successful answer pays each reward through PrizeMessageService, and the button ends as collected
 * or becomes pressable again.
 */
#include "features/inbox/InboxItems.h"

#include "core/VoraEventSystem.h"
#include "engine/content/Describe.h"
#include "features/inbox/InboxCommands.h"
#include "player/balance/PrizeMessageService.h"
#include "player/prizes/PrizeCell.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"
#include "records/store/StoreRecords.h"
#include "screens/ConnectionPopups.h"

namespace Features::NewInbox {

using enum AvailablePrizes;

REGISTER_COMPONENT(InboxMessageItem);
REGISTER_COMPONENT(UpdatesTabMessageItem);
REGISTER_COMPONENT(SupportScreenThreadMessageItem);
REGISTER_COMPONENT(MessagePrizeItem);

namespace {

// Picks the rewards that can go to PrizeMessageService: an ENVELOPE counts only when its
// EnvelopeData came along.
bool IsValidNonVoucherMessageReward(const objectLogic::Message& message) {
  return IsMessageReward(message) && message.giftType != VOUCHER &&
         (message.giftType != ENVELOPE || message.EnvelopeData);
}

// Others have a screen of their own.
bool IsPrizeShouldClosePopup(AvailablePrizes type) {
  return type != MESSAGE_HAS_BEEN_READ_ON_SERVER && type != COINS && type != ENVELOPE && type != COINSMULTI;
}

}  // namespace

bool IsMessageReward(const objectLogic::Message& message) {
  // enum_to_string returns the nullptr default for a number without a named enumerator, so a gift
  // type this build does not know is not treated as a reward.
  return message.giftType > NONE && boost::describe::enum_to_string(message.giftType, nullptr);
}

// A null message keeps the title already on the line and turns the unread light off. The handler
// is added to OnPress, not set, so a line is meant to be initialised once.
void InboxMessageItem::InitMessageItem(const Shared<objectLogic::Message>& message, Action<> onClicked) {
  _messageData = message;
  if (message) _itemTitleText->Set(message->title);
  _messageNotReadLight->SetActive(message && !message->isDisplayed);
  Get<Button>()->OnPress.Add(std::move(onClicked));
}

void InboxMessageItem::SetMessageDisplayed() {
  _messageNotReadLight->SetActive(false);
  if (_messageData) MarkDisplayed(*_messageData);
}

void UpdatesTabMessageItem::InitMessageItem(const Shared<objectLogic::Message>& message, eUpdatesTabMessageType type,
                                            Action<> onClicked) {
  _messageType = type;
  // The qualifier is needed: this class's three-argument method hides the base one of the same
  // name.
  InboxMessageItem::InitMessageItem(message, std::move(onClicked));
}

void MessagePrizeItem::SetPrizeData(const Shared<objectLogic::Message>& message) {
  auto prize = AvailablePrizesUtils::ConvertMessageToAvailablePrizesData(message);
  Shared<objectLogic::Voucher> voucher;
  if (message->giftType == STORE_VOUCHER) voucher = message->storeVoucher;
  if (message->giftType == POPUP_VOUCHER) voucher = message->popupVoucher;
  if (voucher) {  // as a float, 1.05 is a little less than that
    // The 0.01 makes up for the float error before rounding down: 1.05 times 100 is about
    // 104.99999, which would floor to 104. With it the result is 105, and taking off 100 leaves 5,
    // shown as "5%".
    float percent = std::floor(voucher->multipleRate * 100 + 0.01f);
    // The clamp comes before the cast because converting a float too big for an int is undefined.
    // A rate of 1 gives 0, and the other overload then shows no percentage.
    prize->amountOfItems = static_cast<int>(std::clamp(percent, 0.f, 1e6f)) - 100;
  }
  SetPrizeData(prize, static_cast<bool>(voucher));
}

void MessagePrizeItem::SetPrizeData(const AvailablePrizesUtils::Prize& prize, bool isVoucher) {
  // A VOUCHER counts as a discount unless it carries a voucher of type MULTIPLE. This matters only
  // for amounts below 1; an amount of 5 reads "5%" or "x5" whatever this says.
  bool isDiscount =
      prize->giftType == VOUCHER && (!prize->voucher || prize->voucher->type != objectLogic::VOUCHER_TYPE::MULTIPLE);
  _icon->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(prize));
  if (prize->amountOfItems >= 1)
    _amountText->Set(Format(isVoucher ? "{0}%" : "x{0}", prize->amountOfItems));
  else
    _amountText->Set(isDiscount ? "Discount Voucher" : PrizeCell::AmountOf(prize));
}

// ---- The prizes of a support reply

void MessagePrizeItem::SetZendeskItemCollectButton(const std::string& messageId, const CommentData& comment) {
  _collectButton->GetObject().SetActive(true);
  // A reply already collected shows its disabled button and returns before any handler is wired.
  if (comment.isCollected) return ShowCollected();
  _collectButtonText->Set(comment.availablePrizes.size() > 1 ? COLLECT_ALL_TEXT : COLLECT_TEXT);
  _zendeskMessageIdForCollect = messageId;
  _zendeskCommentIdForCollect = comment.id;
  _collectButton->OnPress.Add(this, &MessagePrizeItem::OnZendeskItemCollectButtonClicked);
}

// The prizes count, though the thread may have gone.
void MessagePrizeItem::OnZendeskItemCollectButtonClicked() {
  // Disabled before sending, so that a second press cannot ask again while the answer is awaited.
  // OnResponseDataReceived enables it again on failure.
  _collectButton->SetInteractable(false);
  Action<bool> show{this, &MessagePrizeItem::OnResponseDataReceived};
  // This captures the bound action and the button's object but not the item itself, and
  // HandleCollectedRewards is static, so paying does not need the item to be alive. An answer with
  // isSuccess false pays nothing and is shown as a failure.
  auto pay = [show, from = Ref<Object>(_collectButton->GetObject())](Rewards rewards) {
    if (rewards->isSuccess) HandleCollectedRewards(rewards, from);
    show(rewards->isSuccess);
  };
  New<CollectZendeskTicketCommentRewardsCommand>(_zendeskMessageIdForCollect, _zendeskCommentIdForCollect)
      ->WithResponseHandler(pay)
      .WithErrorHandler([show] { show(false); })
      .Execute();
}

void MessagePrizeItem::OnResponseDataReceived(bool isSuccess) {
  if (isSuccess) return ShowCollected();
  _collectButton->SetInteractable(true);
  UIlogic::TellOfRefusal();
}

void MessagePrizeItem::HandleCollectedRewards(const Rewards& rewards, const Ref<Object>& from) {
  // Collected over the whole loop so that the event fires once, after the last reward is handled.
  // InboxPopup closes on that event, and firing inside the loop would start this too early. A
  // voucher skips the service but still sets the flag.
  bool needsScreen = false;
  for (auto& reward : rewards->messageRewards) {
    if (IsValidNonVoucherMessageReward(*reward)) PrizeMessageService::Instance().HandleExternalMessage(reward, from);
    needsScreen |= IsPrizeShouldClosePopup(reward->giftType);
  }
  if (needsScreen) VoraEventSystem::Instance().ZendeskMessagePrizesCollectedEvent.Invoke();
}

void MessagePrizeItem::ShowCollected() {
  _collectButton->SetInteractable(false);
  _collectButtonText->Set(COLLECTED_TEXT);
}

}  // namespace Features::NewInbox
