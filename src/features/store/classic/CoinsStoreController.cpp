/*
 * Runs a coin store pop-up from its opening to its end. initPopup asks for the data;
 * SetupCoinStore fills the screen, builds the tabs and offers, and leaves PlayEntrance to start
 * when the intro is over. _categories ties each tab to its sign in the strip: a click on the tab
 * scrolls to the sign, and moving the strip selects the tab of the sign in sight. Entrance,
 * scrolling and closing share one touch blocker, while a purchase locks the buy buttons of the
 * offers in storeOfferItemsList until it ends.
 */
#include "features/store/classic/CoinsStoreController.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Newcomers.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Widgets.h"
#include "features/store/classic/StoreHighlightController.h"
#include "features/store/classic/StoreOfferItem.h"
#include "features/store/classic/StorePanels.h"
#include "features/store/classic/StoreTab.h"
#include "records/User.h"
#include "records/sales/DynamicPopup.h"
#include "records/store/Coupons.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/IAPManager.h"
#include "selling/purchase/VoucherPopup.h"
#include "services/Pictures.h"
#include "shell/startup/GameManager.h"
#include "ui/Utils.h"

namespace UIlogic {

REGISTER_COMPONENT(CoinsStoreController);

using objectLogic::OfferType;

void CoinsStoreController::initPopup(const AnyData&) {
  // While Instance refers to an open store, a new one goes before it has hooked anything up.
  if (Instance) return DestroyPopup();
  Instance = this;
  CloseButton->OnPress.Add(this, &CoinsStoreController::ClosePopup);
  CoinStoreService::Instance().GetIAPStoreData({this, &CoinsStoreController::SetupCoinStore},
                                               {this, [this] {
                                                  UIlogic::TellOfRefusal();
                                                  DestroyPopup();
                                                }});
}

void CoinsStoreController::SetupCoinStore(CoinStoreService::Packages packages) {
  auto& store = *GameManager::iAPManager;
  store.OnCoinsPaymentComplete.Add(this, &CoinsStoreController::UnloadAndDestroy);
  // The event belongs to the class and not to one offer, so this one subscription serves the whole
  // strip.
  StoreOfferItem::BuyButtonPressed.AddOnly(this, &CoinsStoreController::StoreOfferItem_OnBuyButtonPressed);
  LoaderUI->SetActive(false);
  _screen->SetActive(true);
  Newcomers::Add(_screen);
  if (auto design = store.iAPstore->storeDesignUnity) ShowDesign(*design);
  setStoreOffers(*packages);
  _vipPanel->Show();
  _punchPanel->Show();
  _bonusPanel->Show();
  ShowVoucherDate(*packages);

  // The offers are built by now but stay transparent and out of reach until PlayEntrance brings
  // them in.
  _offersContainerCanvasGroup->SetAlpha(0);
  toggleTabsButtons(false);
  After(Utils::GetAnimationDuration(Get<Animator>(), "CoinStore_Intro"), this,
        {this, &CoinsStoreController::PlayEntrance});
}

void CoinsStoreController::ShowDesign(const objectLogic::DesignUnity& design) {
  MainHeadlineText->Set(design.MainHeadlineText);
  SubHeadlineText->Set(design.SubHeadlineText);
  for (auto [address, image] :
       {std::pair(design.TopStoreImageURL, TopStoreImage), std::pair(design.BackgroundImageURL, BackgroundImage)}) {
    // Without an address the picture that the screen was designed with stays.
    if (address.empty()) continue;
    // The handle is copied, for the download may end after the loop, or after the image has gone.
    Utils::DownloadImageFromUrl(address, [image = image](const TexturePtr&, const SpritePtr& picture) {
      if (image && picture) image->SetSprite(picture);
    });
  }
  // These replace the defaults of 0.75 and 1 second. PlayEntrance reads them, so the design has to
  // be shown before it runs.
  _entranceAnimationDuration = design.entranceAnimationDuration;
  _storeOfferRibbonAnimationDelay = design.storeOfferRibbonAnimationDelay;
}

// Of the one that the packages bring more with: the player may have others, for sales.
void CoinsStoreController::ShowVoucherDate(const objectLogic::IAPStoreResponseItem& packages) {
  auto voucher = packages.coinsPackage.empty() ? nullptr : packages.coinsPackage.front()->activeStoreVoucher;
  if (!voucher) return;
  // The label's own text is the pattern, and the result overwrites it, so a second call would find
  // no place for the date.
  VoucherValidDate->Set(Format(VoucherValidDate->Value(), VoucherPopup::EndText(voucher->endDate)));
  VoucherValidDate->GetObject().SetActive(true);
}

void CoinsStoreController::UpdatePunchesCard(int punched) {
  _punchPanel->UpdatePunchesCard(punched);
  _vipPanel->Refresh();
}

void CoinsStoreController::ResetPunchCards() {
  _punchPanel->UpdatePunchesCard(0);
}

// ---- The offers

void CoinsStoreController::setStoreOffers(const objectLogic::IAPStoreResponseItem& packages) {
  // Made ahead of the tabs, so that it stands in front of the first sign.
  AddHighlightedOffer();
  auto tabs = GameManager::iAPManager->iAPstore->tabs;
  // Leaving here also keeps front() below from being called on an empty _categories.
  if (!tabs || tabs->android.empty()) return;
  for (auto& tab : tabs->android) {
    AddCategory(tab.name);
    AddOffers(tab, packages);
  }
  SelectTab(_categories.front().tab);
  StoreItemScrollrect->OnMoved.Add(this, [this](Vec2) { goToTab(); });
}

// The highlight counts as an offer once its sale has passed validation; otherwise it goes by itself.
void CoinsStoreController::AddHighlightedOffer() {
  if (!GameManager::DynamicPopup || GameManager::DynamicPopup->storeSales.empty()) return;
  auto offer = MakeOffer(OfferType::Highlighted);
  if (!offer) return;
  // The offer joins the list on validation, so one that is validated after PlayEntrance has chosen
  // its target is not scrolled to.
  offer->Get<StoreHighlightController>()->onSaleIsValidate.Add(this,
                                                               [this, offer] { storeOfferItemsList.push_back(offer); });
}

// The sign goes in among the offers, so this has to be called before the offers of the same tab
// are added.
void CoinsStoreController::AddCategory(const std::string& name) {
  auto sign = Object::Copy(CategorySignSeperator_PREFAB, StoreItemsContainer);
  sign->SetCategorySignSeparator(name);
  Category category{Object::Copy(StoreTab_PREFAB, StoreTabsContainer), sign->GetObject()};
  category.tab->GetObject().name = name;
  category.tab->SetTabName(name);
  // The category is captured by copy: a reference into _categories would break when the vector
  // grows.
  category.tab->SetOnClickCallback({this, [this, category] { onTabClicked(category); }});
  _categories.push_back(category);
}

// Envelopes are sold as the login has listed them.
void CoinsStoreController::AddOffers(const objectLogic::StoreTabs& tab,
                                     const objectLogic::IAPStoreResponseItem& packages) {
  // The two lists hold different types, so the caller also hands over the member function that
  // fills an offer from its kind.
  auto addFrom = [&](const auto& list, const char* listName, auto fill) {
    for (auto& design : tab.prices) {
      // The index comes from the server's design, so it is checked at both ends, and the entry for
      // null: in a list of 5, index 5 is refused.
      bool isThere = design.packageIndex >= 0 && design.packageIndex < std::ssize(list) && list[design.packageIndex];
      // No copy is made for a missing package, which would leave an empty offer in the strip. An
      // offer type without a prefab ends in the same log line.
      auto offer = isThere ? MakeOffer(tab.uiConfigs.offerType) : Ref<StoreOfferItem>();
      if (!offer) {
        log::Error("package {0} not found in {1} list", design.packageIndex, listName);
        continue;
      }
      offer->GetObject().name = fmt::format("{} {}", list[design.packageIndex]->type, design.packageIndex);
      // Listed before it is filled, so it stays in the list even if the filling breaks off.
      storeOfferItemsList.push_back(offer);
      Guard("filling an offer of the store", [&] { ((*offer).*fill)(list[design.packageIndex], design); });
    }
  };
  using Sells = objectLogic::StoreTabs::StoreType;
  if (tab.type == Sells::coinsPackage)
    return addFrom(packages.coinsPackage, "iAPstore.coinsPackage", &StoreOfferItem::SetStoreOfferItem);
  if (tab.type == Sells::envelopes)
    return addFrom(GameManager::iAPManager->iAPstore->envelopePriceList, "'envelopePriceList'",
                   &StoreOfferItem::SetNonCoinStoreOfferItem);
  log::Error("CoinsStoreController Error handling tab name " + tab.name);
}

Ref<StoreOfferItem> CoinsStoreController::MakeOffer(OfferType type) const {
  // The first prefab of the type is taken; without one the result is empty, which the callers
  // check.
  auto original = std::ranges::find(offersPrefabs, type, &StoreOffer::OfferType);
  if (original == offersPrefabs.end()) return {};
  auto offer = Object::Copy(original->prefab, StoreItemsContainer);
  offer->offerType = type;
  return offer;
}

// ---- The entrance

// The strip runs from its far end to the offer that is meant for this player, or slides in when there is none.
void CoinsStoreController::PlayEntrance() {
  // The list is read when the delay is over, so an offer that was validated meanwhile plays its
  // ribbons too, and one that has gone is passed over.
  After(_storeOfferRibbonAnimationDelay, this, [this] {
    for (auto& offer : storeOfferItemsList)
      if (offer) offer->PlayRibbonAnimation();
  });
  auto target = PointAtENPOffer();
  // A highlighted offer wins as the place to scroll to, but the ENP offer keeps its arrow.
  for (auto& offer : storeOfferItemsList)
    if (offer && offer->offerType == OfferType::Highlighted) target = offer;

  auto fadeIn = Tween::Fade(_offersContainerCanvasGroup, 1, _entranceAnimationDuration / 3);
  if (target) {
    // 1 is the far end of the strip; from there it runs back to the target for 2 seconds.
    StoreItemScrollrect->SetHorizontal(1);
    ScrollTo(target->GetObject(), 2).OnDone([this, target] {
      // goToTab does nothing while the scroll's tween is active, so the tab is chosen here at the
      // end.
      SelectTab(TabInSight());
      if (target) Tween::PunchScale(target->GetObject(), {0.05f, 0.05f}, 1, 0, 0);
    });
    return;
  }
  Ref<Object> window = StoreItemScrollrect->GetObject();
  // The window starts its own width to the left, at -800 if it is 800 wide, and slides to 0.
  // Touches are freed when it has arrived.
  window->place.SetLocalX(-window->place.Width());
  fadeIn.Delay(0.5);
  Tween::MoveLocalX(window, 0, _entranceAnimationDuration).Delay(0.5).Ease(easeType).OnDone([this] {
    toggleTabsButtons(true);
  });
}

Ref<StoreOfferItem> CoinsStoreController::PointAtENPOffer() {
  // A copy, so that the strip's own list keeps the offers that are struck out here.
  auto candidates = storeOfferItemsList;
  std::erase_if(candidates, [](auto& offer) { return !offer || offer->offerType == OfferType::NoneCoinOffer; });
  std::vector<int> prices;
  // Prices stand in the same order as the candidates, so a price's index is also its offer's.
  // PriceForENP sorts a copy of its own and leaves this order alone.
  for (auto& offer : candidates) prices.push_back(offer->GetPriceUSD());
  // A player without a segment counts as 0, which is under the minimum, so no offer is pointed at.
  auto price = PriceForENP(prices, GameState::user->segment ? GameState::user->segment->ENP : 0);
  if (!price) return {};
  // The price was taken from this list, so it is found; of several offers at that price the first
  // gets the arrow.
  auto offer = candidates[std::ranges::find(prices, *price) - prices.begin()];
  offer->ToggleENP_PurpleArrow(true);
  return offer;
}

std::optional<int> CoinsStoreController::PriceForENP(std::vector<int> prices, float enp) {
  constexpr float ENP_MIN = 10, ENP_MAX = 59;
  std::ranges::sort(prices);
  // The lowest price that is not under enp. With prices of 5, 20, 50 and 100, an enp of 15 gives
  // 20, while 8 is too small and 120 is above them all, so both give none.
  auto above = std::ranges::find_if(prices, [enp](int price) { return price >= enp; });
  if (enp < ENP_MIN || above == prices.end()) return {};
  if (enp <= ENP_MAX || *above == enp) return *above;
  if (above == prices.begin()) return {};
  int below = *(above - 1);
  // Past ENP_MAX the nearer neighbour wins and a tie goes up: between 50 and 100, an enp of 70
  // gives 50 and 75 gives 100.
  return enp - below < *above - enp ? below : *above;
}

// ---- Tabs

float CoinsStoreController::PositionOf(const Ref<Object>& target) const {
  auto row = StoreItemsContainer->Get<RowLayout>();
  // Sums the widths and gaps of the active elements before the target, as a share of the way the
  // strip can scroll: two of 300 with gaps of 20 and a room of 1600 give 640 / 1600 = 0.4. Targets
  // too near the end are held at 1, and a strip with no room stays at 0.
  float before = 0, room = StoreItemScrollrect->Room().x;
  for (auto& element : StoreItemsContainer->Children()) {
    if (element == target) break;
    if (element->IsActive()) before += element->place.Width() + row->spacing;
  }
  return room > 0 ? std::min(before / room, 1.f) : 0;
}

Tween CoinsStoreController::ScrollTo(const Ref<Object>& target, double seconds) {
  toggleTabsButtons(false);
  // The old tween and the view's own motion are stopped first, or they would go on moving the
  // strip against the new one.
  containerTween.Kill();
  StoreItemScrollrect->Stop();
  // Kept for goToTab, which measures from here how far the strip has been moved since.
  _restingPosition = PositionOf(target);
  containerTween =
      Tween::Value(this, StoreItemScrollrect->Position().x, _restingPosition, seconds,
                   [this](double position) { StoreItemScrollrect->SetHorizontal(static_cast<float>(position)); });
  return containerTween.OnDone([this] { toggleTabsButtons(true); });
}

void CoinsStoreController::onTabClicked(const Category& category) {
  SelectTab(category.tab);
  ScrollTo(category.sign, 1);
}

// The tabs follow the finger.
void CoinsStoreController::goToTab() {
  // The way is in units of the strip, and less than 1 counts as resting. Without this a clicked
  // tab near the end could lose its mark: signs there share position 1, and TabInSight would pick
  // the last of them.
  float way = (StoreItemScrollrect->Position().x - _restingPosition) * StoreItemScrollrect->Room().x;
  if (!containerTween.IsActive() && std::abs(way) >= 1) SelectTab(TabInSight());
}

// A sign counts a little before it has reached the edge.
Ref<StoreTab> CoinsStoreController::TabInSight() const {
  constexpr float Early = 50;
  float position = StoreItemScrollrect->Position().x, room = StoreItemScrollrect->Room().x;
  Ref<StoreTab> current;
  // The last sign that passes wins, so _categories must stand in the order of the strip. With
  // signs at 0, 900 and 2000 and the strip at 860, the second counts, as 850 < 860. The first tab
  // is the fallback.
  for (auto& category : _categories)
    if (!current || PositionOf(category.sign) * room - Early < position * room) current = category.tab;
  return current;
}

void CoinsStoreController::SelectTab(const Ref<StoreTab>& chosen) {
  for (auto& category : _categories) category.tab == chosen ? category.tab->Select() : category.tab->UnSelect();
}

void CoinsStoreController::toggleTabsButtons(bool areFree) {
  TouchBlockerImage->takesTouches = !areFree;
}

// ---- Buying and leaving

void CoinsStoreController::StoreOfferItem_OnBuyButtonPressed(const Shared<objectLogic::GeneralItem>& package) {
  ToggleBuyButtons(false);
  // Success and failure end alike, with the buttons free again; a completed coin payment also
  // closes the store through OnCoinsPaymentComplete.
  Action<> end{this, &CoinsStoreController::EndPurchaseSequence};
  CoinStoreService::Instance().BuyPackage(package, end, end);
}

void CoinsStoreController::ToggleBuyButtons(bool areFree) {
  for (auto& offer : storeOfferItemsList)
    if (offer) offer->ToggleBuyButton(areFree);
}

void CoinsStoreController::ClosePopup() {
  // Button and tabs are locked for the length of the outro, so that nothing more is started on a
  // store that is leaving.
  CloseButton->SetInteractable(false);
  toggleTabsButtons(false);
  DestroyAfterOutro(Get<Animator>(), "CoinStore_Outro", {this, &CoinsStoreController::UnloadAndDestroy});
}

void CoinsStoreController::UnloadAndDestroy() {
  // Reached after the outro and after a completed payment alike; the answer is given before the
  // pop-up is destroyed.
  DialogResponse(false);
  DestroyPopup();
}

}  // namespace UIlogic
