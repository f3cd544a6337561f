// The modular coin store: one row with the server's announcement, the bonus card and a module for each package.
#pragma once

#include "core/BasicCommand.h"
#include "features/store/CoinStoreService.h"
#include "ui/PopupBase.h"

namespace engine {
class Button;
class ScrollView;
}  // namespace engine
class CoinStore_TopBar;
class StoreAnnouncement;
class StoreBonusScratchCard;
class StoreOfferModule;

// Fetches the packages and, for players who have it, the bonus card. The store opens without a card, too.
class CoinStoreDataCommand : public BasicCommand<> {
 public:
  using Result = Action<CoinStoreService::Packages, CoinStoreService::BonusCard>;
  // The setters return the command itself for chaining. Set all three callbacks before Execute,
  // since an answer calls them without checking.
  CoinStoreDataCommand& WithResultCallback(Result result) { return _resultCallback = std::move(result), *this; }
  CoinStoreDataCommand& WithLateCardCallback(Action<CoinStoreService::BonusCard> take) {
    return _lateCardCallback = std::move(take), *this;
  }
  CoinStoreDataCommand& WithErrorCallback(Action<> error) { return _errorCallback = std::move(error), *this; }

 private:
  void InternalExecute() override;
  void CheckReadiness();

  // Counted from the arrival of the packages and not from the start of the request.
  static constexpr double SecondsForCard = 4;
  CoinStoreService::Packages _offersResponse;
  CoinStoreService::BonusCard _scratchCardResponse;
  // Means that the card is settled, not that there is one: it is also true when the bonus is off,
  // the answer was empty or the wait ran out.
  bool _scratchCardReady = false;
  Result _resultCallback;
  // Gets a card that arrives after the result went out without one; it is never called with null.
  Action<CoinStoreService::BonusCard> _lateCardCallback;  // when the result had to do without it
  Action<> _errorCallback;
};

// Keeps the built modules and passes purchases from them to CoinStoreService. The originals come
// from the design and are copied into the row, never filled themselves.
class CoinStore_Modular : public PopupBase {
 public:
  enum class OfferVisualType { Horizontal, Vertical, Single, Sticky, FirstTimePurchase };
  using Offers = std::vector<std::pair<objectLogic::DesignCoinsPackage, Shared<objectLogic::CoinsPackage>>>;

  // Set by the first popup that opens; one that finds it taken destroys itself.
  static inline Ref<CoinStore_Modular> Instance;

  void initPopup(const AnyData& data) override;
  void ClosePopup() override;
  // Adds to what is already there and doesn't clear the row. Each design is paired with its
  // package, and the order of the list is the order on screen.
  void InitOffers(const Offers& offers, OfferVisualType kind);  // the store itself lists horizontal ones only

 private:
  static constexpr const char* COIN_STORE_OUTRO = "CoinStore_Outro";

  // Expects packages that aren't null, which the command makes sure of; the card may be null.
  void HandleStoreData(CoinStoreService::Packages packages, CoinStoreService::BonusCard card);
  void InitStickyOffer(const objectLogic::DesignUnity& design);
  void InitScratchCard(CoinStoreService::BonusCard card);
  void InitTopBarAfterScratch();
  void BuildStoreOffers(const objectLogic::IAPStoreResponseItem& packages);
  // The original and the parent for its copies. For an unknown kind both are empty, and the caller
  // lists nothing.
  std::pair<Ref<StoreOfferModule>, Ref<Object>> GetPrefabByType(OfferVisualType kind);  // and where its copies go
  void DoOpeningSequence(const objectLogic::DesignUnity& design);

  void OnBuyItemEvent(const Shared<objectLogic::CoinsPackage>& package);
  void ToggleAllBuyButtons(bool areActive);
  void LockScrollRect(bool isLocked);

  // The loader shows until the data is in, then the screen takes its place. The hint appears when
  // an offer carries a coupon or voucher.
  Ref<Object> _loader, _screen, _onceHint, offersContainer;
  Ref<Button> closeButton;
  Ref<ScrollView> offersScrollView;
  Ref<CoinStore_TopBar> _topBarController;
  // The first is the original, the second its one copy, made when a single offer first needs it.
  Ref<Object> offerSingleContainer, _singleContainer;
  Ref<StoreOfferModule> offer_horizontal, offer_vertical, offer_single, firstPurchaseBenefits;
  Ref<StoreAnnouncement> storeAnnouncement;
  Ref<StoreBonusScratchCard> storeScratchCard;

  // The announcement, if there is one, and each package that was built without an error.
  std::vector<Ref<StoreOfferModule>> _offers;
  // Empty until a card arrives, so check it before use.
  Ref<StoreBonusScratchCard> _storeScratchCardInstance;
  BOOST_DESCRIBE_CLASS(CoinStore_Modular, (PopupBase), (), (),
                       (_loader, _screen, _onceHint, offersContainer, closeButton, offersScrollView, _topBarController,
                        offerSingleContainer, offer_horizontal, offer_vertical, offer_single, firstPurchaseBenefits,
                        storeAnnouncement, storeScratchCard))
};
