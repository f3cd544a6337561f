/*
 * Shows the offers on two shelves, one per tab, and sells them. The views are filled at once from
 * the data the pop-up was opened with; former amounts and prices are added later, when a second
 * request is answered. Two flags guard the input: a payment under way blocks further purchases and
 * tab changes, and closing blocks both for good. A successful payment closes the pop-up.
 */
#include "features/pets/store/PetStorePopup.h"

#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "features/pets/PetsService.h"
#include "network/NobodyWaits.h"
#include "selling/purchase/Buy.h"
#include "selling/purchase/FeatureStoreCommands.h"
#include "selling/purchase/PurchasePopup.h"
#include "sound/VoraSoundManager.h"

namespace Vora::Pets {

REGISTER_COMPONENT(PetStoreOfferView);
REGISTER_COMPONENT(PetStorePopup);

void PetStoreOfferView::Show(const PetStoreOpenData::Offer& offer, Action<> onPurchase) {
  _amountText->Set(Format("x{0}", offer.item->FirstAvailablePrize()->amountOfItems));
  ShowPriceOf(offer.product, _priceText);
  // The former values stay hidden until ShowPreviousSale has something to put there, so an offer
  // without a predecessor shows none.
  _previousAmountText->GetObject().SetActive(false);
  _previousPriceText->GetObject().SetActive(false);
  _purchaseButton->OnPress.Add(onPurchase);
}

// The amount comes from the fetched item, the price from the product found before the pop-up
// opened. They are shown independently, though both wait for this answer.
void PetStoreOfferView::ShowPreviousSale(const PetStoreOpenData::Offer& offer,
                                         const FeatureStore::GetStoreResponse& previous) {
  auto show = [](const Ref<Text>& label, const std::string& what) {
    label->Set("WAS " + what);
    label->GetObject().SetActive(true);
  };
  for (auto& item : previous.storeItems)
    if (item && item->storeItemId == offer.PreviousId() && item->FirstAvailablePrize())
      show(_previousAmountText, ToText(item->FirstAvailablePrize()->amountOfItems, "N0"));
  if (offer.previousProduct) show(_previousPriceText, offer.previousProduct->localizedPriceString);
}

void PetStorePopup::initPopup(const AnyData& data) {
  _storeData = data.As<PetStoreOpenData>();
  if (!_storeData) return DestroyPopup();
  _views = GetObject().GetAllInChildren<PetStoreOfferView>(true);
  for (std::size_t i = 0; i < _views.size(); ++i) {
    // Views and offers are paired by position, so the template must have the cookie views before
    // the juice views: the fourth view gets the first juice offer. More views than offers would
    // make at() throw.
    auto& offer = _storeData->AllOffers.at(i);
    // The action holds the shared item itself and does not depend on the loop's reference.
    _views[i]->Show(offer, {this, [this, item = offer.item] { PurchaseClicked(item); }});
  }

  auto& design = FeatureDesign().PetsStoreDesign;
  // Hides just the means to switch; the tab asked for on opening is shown either way.
  _tabsToggleObject->SetActive(design.EnableJuiceStore && Service().IsJuiceOfUse());
  _cookieSignLeftText->Set(design.CookieSaleSignLeftSideText);
  _cookieSignRightText->Set(design.CookieSaleSignRightSideText);
  _juiceSignLeftText->Set(design.JuiceSaleSignLeftSideText);
  _juiceSignRightText->Set(design.JuiceSaleSignRightSideText);

  Get<Animator>()->SetTrigger(START);
  ShowTab(_storeData->TabType);
  After(_clerkDelay, this, {this, &PetStorePopup::Welcome});
  FetchPreviousSales();
  PlayMusic(_marketBackgroundSound, GetObject());
}

void PetStorePopup::ShowTab(PetStoreTabType tab) {
  _currentTab = tab;
  bool isJuice = tab == PetStoreTabType::Juice;
  _cookieShelf->SetActive(!isJuice);
  _juiceShelf->SetActive(isJuice);
  Get<Animator>()->SetTrigger(isJuice ? JuiceTrigger : CookiesTrigger);

  (isJuice ? _cookieSignAnimator : _juiceSignAnimator)->SetBool(VisibleBool, false);
  // Switching from juice to cookies before the delay has passed would otherwise still raise the
  // juice sign over the cookie shelf.
  _saleSignUpdate.Kill();
  // The sign waits for the length of the clerk's intro clip, on later tab changes too. Its design
  // flag is read when the delay ends.
  _saleSignUpdate = After(_animatorClerk->ClipLength("Clerk_Intro"), this, [this, isJuice] {
    auto& design = FeatureDesign().PetsStoreDesign;
    (isJuice ? _juiceSignAnimator : _cookieSignAnimator)
        ->SetBool(VisibleBool, isJuice ? design.EnableJuiceSaleSign : design.EnableCookieSaleSign);
  });
}

void PetStorePopup::Welcome() {
  // The player may close the pop-up during the delay before the clerk appears.
  if (_isClosing) return;
  _animatorClerk->SetTrigger(START);
  if (!_welcomeSounds.empty()) After(0.2, this, [this] { PlayEffect(Random::Pick(_welcomeSounds)); });
}

void PetStorePopup::FetchPreviousSales() {
  std::vector<int> ids;
  // Offers may replace the same item, which is asked for once: previous ids 7, none and 7 give
  // just 7.
  for (auto& offer : _storeData->AllOffers)
    if (auto id = offer.PreviousId(); id && std::ranges::count(ids, *id) == 0) ids.push_back(*id);
  if (ids.empty()) return;

  NobodyWaits unseen;
  New<FeatureStore::HttpGetStoreCommand>()
      ->WithStores(ids)
      .WithResponseHandler({this, &PetStorePopup::HandlePreviousSaleItems})
      .Execute();
}

void PetStorePopup::HandlePreviousSaleItems(std::shared_ptr<FeatureStore::GetStoreResponse> previous) {
  // An answer that arrives while the pop-up is closing changes nothing. The views were paired with
  // the offers by the same index in initPopup.
  for (std::size_t i = 0; i < _views.size() && !_isClosing; ++i)
    _views[i]->ShowPreviousSale(_storeData->AllOffers[i], *previous);
}

void PetStorePopup::TabClicked() {
  if (!_paymentClicked && !_isClosing)
    ShowTab(_currentTab == PetStoreTabType::Juice ? PetStoreTabType::Cookies : PetStoreTabType::Juice);
}

void PetStorePopup::PurchaseClicked(const Shared<FeatureStore::StoreObject>& item) {
  // Closing is tested first, so a late tap does not set the payment flag. Otherwise the flag stays
  // set until OnPaymentEnded clears it.
  if (_isClosing || std::exchange(_paymentClicked, true)) return;
  New<FeatureStore::PurchaseStoreItemCommand>()
      ->With(item)
      .With(Action<PaymentStatus>(this, &PetStorePopup::OnPaymentEnded))
      .Execute();
}

void PetStorePopup::OnPaymentEnded(PaymentStatus status) {
  _paymentClicked = false;
  // With other results the pop-up stays open, and the cleared flag lets the player try again.
  if (status == PaymentStatus::succeded || PurchasePopup::TellsToWait()) CloseClicked();
}

// The clerk leaves first.
void PetStorePopup::CloseClicked() {
  // Both the close button and a finished payment may lead here; only the first call starts the
  // farewell.
  if (std::exchange(_isClosing, true)) return;
  // A pending sign must not come up while the clerk is leaving.
  _saleSignUpdate.Kill();
  _animatorClerk->SetTrigger(END);
  After(0.82, this, [this] { DestroyAfterOutro(Get<Animator>(), "Popup_FromTop_Outro"); });
}

}  // namespace Vora::Pets
