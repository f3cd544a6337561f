/*
 * Shows a collection sale inside the album, sells it and opens the envelope that was bought. The
 * sale comes from the main screen's data; UpdateOfferData shows or hides the offer by whether
 * there is a store item. A purchase reports back on two paths: the payment status closes the offer
 * or frees its buttons, and the prize arrives as a message that CanHandle picks out and Handle
 * opens.
 */
#include "features/albums/screens/CollectionEnvelopeOffer.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"
#include "features/albums/StampsAlbumController.h"
#include "features/albums/screens/StampAlbumMainScreen.h"
#include "kit/Collect.h"
#include "player/prizes/IconsManager.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"
#include "records/store/PurchaseRecords.h"
#include "selling/purchase/Buy.h"
#include "selling/purchase/FeatureStoreCommands.h"
#include "shell/startup/GameManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(CollectionEnvelopeOffer);

void CollectionEnvelopeOffer::InitOffer(const Ref<StampAlbumMainScreen>& controller) {
  _controller = controller;
  UpdateOfferData();
  _closeButton->OnPress.Add(this, [this] {
    ToggleOffer(false);
    OnCloseCollectionEnvelopeOfferEvent();
  });
  _purchaseButton->OnPress.Add(this, [this] {
    // Off before the press animation starts, so a second press during it can't begin another
    // purchase.
    ToggleButtons(false);
    After(Utils::DoPressAnimation(_purchaseButton), this, {this, &CollectionEnvelopeOffer::PurchaseStoreItem});
  });
  PrizeMessageService::Instance().SubscribeForMessages(this);
}

void CollectionEnvelopeOffer::UpdateOfferData() {
  auto& sale = _controller->GetData()->guaranteedCollectionSaleData;
  _storeObject = sale ? sale->storeItem : nullptr;
  ToggleOffer(bool(_storeObject));
  if (_storeObject) UpdateUI(*_storeObject);
}

void CollectionEnvelopeOffer::UpdateUI(const Vora::FeatureStore::StoreObject& item) {
  if (auto& store = GameManager::iAPManager) ShowPriceOf(store->GetProductIAP(item.storeItemId), _purchaseButtonText);
  // The first envelope among the prizes supplies both amounts, and empty entries are skipped.
  // Without an envelope the description keeps its text.
  auto envelope = std::ranges::find_if(
      item.availablePrizes, [](auto& prize) { return prize && prize->giftType == AvailablePrizes::ENVELOPE; });
  if (envelope == item.availablePrizes.end()) return;
  _descriptionText->Set(Format(DESCRIPTION_TEXT, (*envelope)->fromStampsAmountForUI, (*envelope)->toStampsAmountForUI));
}

void CollectionEnvelopeOffer::ToggleOffer(bool isShown) {
  // The animator is triggered on a change only, while touches and buttons are set each time.
  if (std::exchange(_isOpened, isShown) != isShown) Get<Animator>()->SetTrigger(isShown ? START : END);
  Get<FadeGroup>()->takesTouches = isShown;
  ToggleButtons(isShown);
}

void CollectionEnvelopeOffer::ToggleButtons(bool areOn) {
  SetButtonsInteractable({_closeButton, _purchaseButton}, areOn);
}

void CollectionEnvelopeOffer::PurchaseStoreItem() {
  // The offer may be gone when the payment ends, so it is held as a Ref and tested. Clearing the
  // sale data doesn't depend on it.
  auto ProcessPaymentCompleted = [offer = Ref(this)](PaymentStatus status) {
    bool isBought = status == PaymentStatus::succeded;
    if (isBought) StampsAlbumController::instance->UpdateGuaranteedCollectionSaleData(nullptr);
    // After a failed payment the buttons follow _isOpened, so they don't come alive on an offer
    // that was closed meanwhile.
    if (offer) isBought ? offer->ToggleOffer(false) : offer->ToggleButtons(offer->_isOpened);
  };
  New<Vora::FeatureStore::PurchaseCollectionSaleCommand>()
      ->With(_storeObject)
      .With(ProcessPaymentCompleted)
      .SoldOnce()
      .Execute();
}

bool CollectionEnvelopeOffer::CanHandle(const PrizeMessage& message) {
  return message->giftType == AvailablePrizes::ENVELOPE &&
         message->couponSource == PrizeMessageService::BUY_STORE_PRIZE &&
         IconsManager::GetEnvelopeType(message->envelopeId) == static_cast<int>(IconsManager::EnvelopeType::COLLECTION);
}

void CollectionEnvelopeOffer::Handle(const PrizeMessage& message) {
  // The changed source makes CanHandle refuse this message from now on, so it has to happen before
  // the message is passed on below.
  message->couponSource += "_handled";
  PrizeMessageService::ShowEnvelopeBy(message, SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
  PrizeMessageService::Instance().HandleExternalMessage(message);
}
