/*
 * Loads, builds and runs the modular coin store. A data command fetches packages and bonus card
 * side by side and reports once both are settled; the popup then swaps its loader for the screen,
 * fills one row from left to right and slides it in. The list of built offers is shared by the
 * entrance and by the locking of the buy buttons, while the bonus card is kept apart and toggled
 * with them. A purchase locks all the buttons, and a completed payment closes the store.
 */
#include "features/store/modular/CoinStore_Modular.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Newcomers.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Widgets.h"
#include "features/store/modular/CoinStore_TopBar.h"
#include "features/store/modular/StoreBonusScratchCard.h"
#include "features/store/modular/SubModules.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/IAPManager.h"
#include "shell/startup/GameManager.h"

REGISTER_COMPONENT(CoinStore_Modular);

using Vip = CoinStore_TopBar::Vip;

void CoinStoreDataCommand::InternalExecute() {
  auto& service = CoinStoreService::Instance();
  // With the bonus switched off, the card counts as settled from the start, so no request is sent
  // and the packages alone open the store.
  _scratchCardReady = !GameState::user->enableBySwitch->storeScratchBonus;
  auto fail = [this] {
    log::Error("CoinStoreDataCommand - Error getting IAP store data");
    _errorCallback();
  };
  // May run twice, from the server's answer and from the timer below; the first call settles the
  // matter. After that only a real card that follows an empty result is passed on, as a late one.
  // A timer that fires after the card came does nothing.
  auto takeCard = [this](CoinStoreService::BonusCard card) {
    if (_scratchCardReady) {
      if (card && !_scratchCardResponse) _lateCardCallback(card);
      return;
    }
    // Reached by an empty answer and by the timeout alike.
    if (!card) log::Warning("CoinStoreDataCommand - Store scratch card was enabled but response was null!");
    _scratchCardResponse = card;
    _scratchCardReady = true;
    CheckReadiness();
  };
  auto takeOffers = [this, takeCard](CoinStoreService::Packages packages) {
    _offersResponse = packages;
    // The wait counts from the arrival of the packages. If they come at second 1 and the card at
    // second 6, the store opens at second 5 without it and the card goes to the late callback.
    After(SecondsForCard, nullptr, {this, [takeCard] { takeCard(nullptr); }});  // the store is worth opening without it
    // Opens the store at once if the card is settled already; otherwise the card or the timer does
    // it.
    CheckReadiness();
  };
  if (!_scratchCardReady) service.GetStoreScratchCardBonus({this, takeCard});
  service.GetIAPStoreData({this, takeOffers}, {this, fail});
}

void CoinStoreDataCommand::CheckReadiness() {
  // Called as each half comes in, and acts only when both are there. takeCard gets here just once,
  // so the timer can't deliver the result again.
  if (_offersResponse && _scratchCardReady) _resultCallback(_offersResponse, _scratchCardResponse);
}

// ---- Building

void CoinStore_Modular::initPopup(const AnyData&) {
  // One store at a time: a second popup removes itself before it wires a button or sends a
  // request.
  if (Instance) return DestroyPopup();
  Instance = this;
  closeButton->OnPress.Add(this, &CoinStore_Modular::ClosePopup);
  New<CoinStoreDataCommand>()
      ->WithResultCallback({this, &CoinStore_Modular::HandleStoreData})
      .WithLateCardCallback({this, &CoinStore_Modular::InitScratchCard})
      .WithErrorCallback({this,
                          [this] {
                            // Without packages there is nothing to sell, so the player is told and
                            // the popup goes without its outro.
                            UIlogic::TellOfRefusal();
                            DestroyPopup();
                          }})
      .Execute();
}

void CoinStore_Modular::HandleStoreData(CoinStoreService::Packages packages, CoinStoreService::BonusCard card) {
  auto& store = *GameManager::iAPManager;
  store.OnCoinsPaymentComplete.Add(this, &CoinStore_Modular::ClosePopup);
  SubModule_BuyButton::BuyItemEvent.AddOnly(this, &CoinStore_Modular::OnBuyItemEvent);
  // A server that sends no design gets a default one, so that the steps below needn't check for
  // it.
  auto design = store.iAPstore->storeDesignUnity ? *store.iAPstore->storeDesignUnity : objectLogic::DesignUnity();
  _loader->SetActive(false);
  _screen->SetActive(true);
  Newcomers::Add(_screen);
  try {
    // The order of these steps sets the order of the row: announcement, bonus card, packages. The
    // opening comes last, as it measures what the others have put in.
    _topBarController->Init(Vip::Asked);
    InitStickyOffer(design);
    InitScratchCard(card);
    BuildStoreOffers(*packages);
    DoOpeningSequence(design);
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Exception,
                "CoinStore_Modular - Exception while building store offers\n" + ExceptionText(error));
    // A failure that reaches this point removes the whole store. A single package that fails is
    // caught earlier, in InitOffers, and costs only itself.
    DestroyPopup();
  }
}

void CoinStore_Modular::InitStickyOffer(const objectLogic::DesignUnity& design) {
  if (!design.announcementSettings || !design.announcementSettings->enabled) return;
  auto banner = Object::Copy(storeAnnouncement, offersContainer);
  // The banner joins the offers, so it is toggled and makes its entrance along with them.
  _offers.push_back(banner);
  Guard("showing the store's announcement", [&] { banner->Announce(*design.announcementSettings); });
}

// One that comes late takes the last place, so that no price moves under the finger.
void CoinStore_Modular::InitScratchCard(CoinStoreService::BonusCard card) {
  if (!card) return;
  // Kept in a member of its own because it isn't in the offers; ToggleAllBuyButtons reaches it
  // through this one.
  auto shown = _storeScratchCardInstance = Object::Copy(storeScratchCard, offersContainer);
  shown->Init(card);
  shown->ScratchInProgress.Add(this, &CoinStore_Modular::LockScrollRect);
  shown->ScratchCompleted.Add(this, &CoinStore_Modular::InitTopBarAfterScratch);
  // The event carries false while a purchase on the card runs and true when it is over, which fits
  // the toggle directly. At the end the VIP points are asked for again, too.
  shown->BuyScratchProcess.Add(this, &CoinStore_Modular::ToggleAllBuyButtons);
  shown->BuyScratchProcess.Add(this, [this](bool isOver) {
    if (isOver) _topBarController->Init(Vip::Asked);
  });
}

void CoinStore_Modular::InitTopBarAfterScratch() {
  // A scratch redraws the punches but sends no request for VIP ranks.
  _topBarController->Init(Vip::AsItIs);
}

// In the order of the first tab, which names packages by their index.
void CoinStore_Modular::BuildStoreOffers(const objectLogic::IAPStoreResponseItem& packages) {
  auto tabs = GameManager::iAPManager->iAPstore->tabs;
  // Without tabs no package is listed, and the store shows just the announcement and the card.
  if (!tabs || tabs->android.empty()) return;
  Offers offers;
  // The designs lead and the packages follow: designs for 3 and 1 with packages 1, 2 and 3 give
  // the row 3, 1. Package 2 is left out because no design names it.
  for (auto& design : tabs->android.front().prices)
    for (auto& package : packages.coinsPackage)
      if (package && package->index == design.packageIndex) offers.emplace_back(design, package);
  InitOffers(offers, OfferVisualType::Horizontal);
  // A coupon or voucher stands on all of them, and goes with the first.
  _onceHint->SetActive(std::ranges::any_of(
      offers, [](auto& offer) { return offer.second->activeStoreCoupon || offer.second->activeStoreVoucher; }));
}

void CoinStore_Modular::InitOffers(const Offers& offers, OfferVisualType kind) {
  auto [original, parent] = GetPrefabByType(kind);
  if (!original) return;
  for (auto& [design, package] : offers) {
    auto offer = Object::Copy(original, parent);
    offer->GetObject().name = fmt::format("{} {}", package->type, package->index);
    try {
      offer->Init(package, design);
      // Added only after Init succeeded, so a copy that threw is destroyed without leaving an
      // entry that later loops would touch.
      _offers.push_back(offer);
    } catch (const std::exception& error) {
      log::logMsg(LogLevel::Exception,
                  fmt::format("CoinStore_Modular - Error creating sale offer: {0}\n{1}", package->index, error.what()));
      offer->GetObject().Destroy();
    }
  }
}

std::pair<Ref<StoreOfferModule>, Ref<Object>> CoinStore_Modular::GetPrefabByType(OfferVisualType kind) {
  switch (kind) {
    case OfferVisualType::Horizontal:
      return {offer_horizontal, offersContainer};
    case OfferVisualType::Vertical:
      return {offer_vertical, offersContainer};
    case OfferVisualType::Single:
      // Made on first need and then shared by all single offers.
      if (!_singleContainer) _singleContainer = Object::Copy(offerSingleContainer, offersContainer);
      return {offer_single, _singleContainer};
    case OfferVisualType::Sticky:
      return {storeAnnouncement, offersContainer};
    case OfferVisualType::FirstTimePurchase:
      return {firstPurchaseBenefits, offersContainer};
  }
  log::Error("CoinStore_Modular - Unknown offer type {0}", static_cast<int>(kind));
  return {};
}

// The whole row waits beside the screen, also when its banner arrives meanwhile.
void CoinStore_Modular::DoOpeningSequence(const objectLogic::DesignUnity& design) {
  // Scrolling would fight with the movement, so it stays locked until the slide is done.
  LockScrollRect(true);
  Ref<Object> window = offersScrollView->GetObject();
  // The container's width is read two lines below, so the new children have to be laid out first.
  offersContainer->Get<Layout>()->Arrange();
  // Starts left of the screen by the row and one banner more: a row of 2000 and a banner of 400
  // give -2400. The slide ends at 0.
  window->place.SetLocalX(-offersContainer->place.Width() - storeAnnouncement->GetPlace().Width());
  Tween::MoveLocalX(window, 0, design.entranceAnimationDuration)
      .Delay(design.storeOfferRibbonAnimationDelay)
      .OnDone([this] {
        LockScrollRect(false);
        // The modules start their own entrances only after the row stands still.
        for (auto& offer : _offers) offer->PlayEntrance();
      });
}

// ---- Buying and leaving

// After a success the buttons stay locked: the store closes with the summary.
void CoinStore_Modular::OnBuyItemEvent(const Shared<objectLogic::CoinsPackage>& package) {
  // Locked before the request goes out, so that a second press can't start another purchase. The
  // first callback unlocks the buttons, the other redraws the top bar with fresh VIP points.
  ToggleAllBuyButtons(false);
  CoinStoreService::Instance().BuyPackage(package, {this, [this] { ToggleAllBuyButtons(true); }},
                                          {this, [this] { _topBarController->Init(Vip::Asked); }});
}

void CoinStore_Modular::ToggleAllBuyButtons(bool areActive) {
  for (auto& offer : _offers) offer->ToggleBuyButton(areActive);
  if (_storeScratchCardInstance) _storeScratchCardInstance->ToggleBuyButton(areActive);
}

void CoinStore_Modular::LockScrollRect(bool isLocked) {
  // A plain switch without a count: the opening and the scratching share it, and the last call
  // decides.
  offersScrollView->SetEnabled(!isLocked);
}

void CoinStore_Modular::ClosePopup() {
  DestroyAfterOutro(Get<Animator>(), COIN_STORE_OUTRO);
}
