// The stages of the endless sale in a row: the first is open, and each that is bought or collected unlocks the next.
#pragma once

#include "features/offers/endless/EndlessSaleService.h"
#include "features/offers/endless/SaleOfferItem.h"
#include "player/balance/PrizeMessageService.h"
#include "ui/PopupBase.h"

namespace Features::EndlessSale {

// Runs as a popup of its own, by initPopup, or inside a page, where the service calls StartPopup
// and has the close button removed.
class EndlessSalePopup : public PopupBase, public IPrizeMessageSubscriber {
 public:
  enum class CloseButton { Kept, Removed };

  void initPopup(const AnyData& data) override { StartPopup(data.As<EndlessSalePopupObject>(), CloseButton::Kept); }
  void StartPopup(const Shared<EndlessSalePopupObject>& summary, CloseButton closeButton);
  void EndPopup();
  void ClosePopup() override { EndPopup(); }
  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override;

 private:
  void OnApplicationFocus(bool focused) override;
  // Pausing counts as losing focus, so returning either way corrects the countdown.
  void OnApplicationPause(bool paused) override { OnApplicationFocus(!paused); }
  void OnRemoved() override;

  void OnData(EndlessSaleService::Answer data);
  void BuildScreen();
  void ShowStages();
  bool HasPopupKey();
  void OnCollectItem();
  bool ShowsStageBefore(const EndlessSaleBaseDataObject& now) const;
  void OnCollectFailed(int stage);
  void OnPurchaseItem();
  void OnPaymentCompleted(PaymentStatus status);
  void OnDelivered();
  void MoveToNextItem(EndlessSaleService::Answer now);
  void RemoveOpenItem();
  void SetCountdown();
  void OnCountdownEnded();
  void EndPurpose();

  Ref<Animator> _popupAnimator;
  Ref<Button> _closeButton;
  Ref<SaleOfferItem> _saleOfferItemPrefab;
  Ref<Object> _saleOfferItemsContainer;
  Ref<Text> _timerText;
  float introDuration = 1;

  // The first answer, kept for its end date; null while the wait sign is shown.
  EndlessSaleService::Answer _endlessSaleData;
  // Cleared by EndPurpose, which marks the sale as already withdrawn.
  Shared<EndlessSalePopupObject> _endlessSalePopupObjectData;
  std::vector<Ref<SaleOfferItem>> _itemsList;  // the open one first
  // The stage index last reached, set as soon as an answer is accepted and before the animations
  // finish.
  int _stage = 0;
  // Ends with the intro animation; BuildScreen is attached to it.
  Job _intro;
  Guid _timerGuid;
  // The first spans from one card's collecting to the next one's unlocking, the second from the
  // start of a purchase to the end of its payment.
  bool _hasMoveToNextItemProcessStarted = false, _hasPurchaseProcessStarted = false;
  BOOST_DESCRIBE_CLASS(EndlessSalePopup, (PopupBase), (EndPopup), (),
                       (_popupAnimator, _closeButton, _saleOfferItemPrefab, _saleOfferItemsContainer, _timerText,
                        introDuration))
};

}  // namespace Features::EndlessSale
