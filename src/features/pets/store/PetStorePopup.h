// The market stall that sells cookies and juice. It ends with its first purchase.
#pragma once

#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "features/pets/store/OpenPetStoreCommand.h"
#include "records/store/PurchaseRecords.h"
#include "ui/PopupBase.h"

namespace Vora::Pets {

// Shows one offer. It takes the action for a purchase through Show, so the popup that owns the
// view decides what buying does.
class PetStoreOfferView : public Designed {
 public:
  void Show(const PetStoreOpenData::Offer& offer, Action<> onPurchase);
  void ShowPreviousSale(const PetStoreOpenData::Offer& offer, const FeatureStore::GetStoreResponse& previous);

 private:
  Ref<Text> _amountText, _previousAmountText, _priceText, _previousPriceText;
  Ref<Button> _purchaseButton;
  BOOST_DESCRIBE_CLASS(PetStoreOfferView, (Designed), (), (),
                       (_amountText, _previousAmountText, _priceText, _previousPriceText, _purchaseButton))
};

class PetStorePopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  // Closing from outside takes the same path as the player's own tap, so both meet the same
  // handling.
  void ClosePopup() override { CloseClicked(); }

 private:
  static constexpr const char *CookiesTrigger = "Cookies", *JuiceTrigger = "Juices", *VisibleBool = "Visible";

  void ShowTab(PetStoreTabType tab);
  void Welcome();
  void FetchPreviousSales();
  // This and CloseClicked are the two handlers in the description below, so they can be found by
  // name at run time. Renaming either means changing that list too.
  void TabClicked();
  void PurchaseClicked(const Shared<FeatureStore::StoreObject>& item);
  void OnPaymentEnded(PaymentStatus status);
  void CloseClicked();
  void HandlePreviousSaleItems(std::shared_ptr<FeatureStore::GetStoreResponse> previous);

  Ref<Animator> _animatorClerk, _cookieSignAnimator, _juiceSignAnimator;
  Ref<Text> _cookieSignLeftText, _cookieSignRightText, _juiceSignLeftText, _juiceSignRightText;
  Ref<Object> _tabsToggleObject, _cookieShelf, _juiceShelf;
  // Holds 2 unless the described data brings another value.
  float _clerkDelay = 2;
  std::vector<SoundControlPtr> _welcomeSounds;
  SoundControlPtr _marketBackgroundSound;

  // Null until it is set, so whatever reads the offers has to run after that.
  std::shared_ptr<PetStoreOpenData> _storeData;
  std::vector<Ref<PetStoreOfferView>> _views;
  PetStoreTabType _currentTab = PetStoreTabType::Cookies;
  Job _saleSignUpdate;
  // Left out of the description, like the other state from _storeData on: it belongs to one
  // showing and starts afresh with each popup.
  bool _isClosing = false, _paymentClicked = false;
  BOOST_DESCRIBE_CLASS(PetStorePopup, (PopupBase), (), (),
                       (_animatorClerk, _cookieSignAnimator, _juiceSignAnimator, _cookieSignLeftText,
                        _cookieSignRightText, _juiceSignLeftText, _juiceSignRightText, _tabsToggleObject, _cookieShelf,
                        _juiceShelf, _clerkDelay, _welcomeSounds, _marketBackgroundSound, TabClicked, CloseClicked))
};

}  // namespace Vora::Pets
