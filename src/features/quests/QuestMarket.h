// The market of the quest: prizes for points on one tab, points for money on the other.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/platform/Sound.h"
#include "features/quests/QuestPopupCommands.h"
#include "features/quests/RewardWidgets.h"
#include "records/store/Products.h"
#include "ui/PopupBase.h"

namespace helper::Slider {
// A forward declaration is enough while the pop-up only holds a Ref to the slider; code that calls
// into it needs the full type.
class ModifyedSlider;
}

namespace Vora::Features::QuestChallenges {

using FeatureStore::StoreObject;

// What the market pop-up receives as its data. OpenQuestChallengesMarketPopupCommand::OnBuyOffers
// fills the first three members by position, so changing their order means changing that
// initializer too.
struct QuestStoreData {
  QuestChallengesMarketTabType TabType;
  std::vector<Shared<MarketObject>> TradeOffers;
  std::vector<Shared<StoreObject>> BuyOffers;
  // Runs parallel to BuyOffers by index. An unknown product is stored as null and not skipped: for
  // three offers of which the second is unknown it holds product, null, product.
  std::vector<Shared<objectLogic::IAP>> BuyOffersIAPs;  // one for each offer; none where the catalogue lacks it
};

// Drops the offers that have nothing to give. The list is taken by value, so a caller's own vector
// keeps its length, but the offers in it are shared: null prizes are erased from the very objects
// the caller still holds.
template <class Offer>
std::vector<Shared<Offer>> WithPrizes(std::vector<Shared<Offer>> offers) {
  std::erase_if(offers, [](auto& offer) {
    // Nulls must go before the emptiness test. An offer with the prizes {null, A} stays with one
    // prize, while {null} becomes empty and is dropped; tested first, it would pass as having a
    // prize.
    if (offer) std::erase(offer->availablePrizes, nullptr);
    return !offer || offer->availablePrizes.empty();
  });
  return offers;
}

// ---- The offers ----

class MarketTradeOffer : public Component {
 public:
  void SetOffer(const Shared<MarketObject>& offer);
  const Shared<MarketObject>& GetOffer() const { return _marketOffer; }
  Ref<Button> GetTradeButton() const { return _tradeButton; }

 private:
  // Does nothing by itself; the single and the multi offer override it to lay out the prizes in
  // their own way. Being private limits who may call it, not who may override it.
  virtual void SetRewards(const AvailablePrizesUtils::Prizes& prizes) {}

  Ref<Button> _tradeButton;
  Ref<Text> _currencyAmountText, _limitationText, _ribbonText;
  Ref<Image> _currencyIcon;
  Ref<Object> _ribbonObject;
  Shared<MarketObject> _marketOffer;
  // Boost.Describe takes the members by name, so a renamed or removed field must be changed here
  // as well or the build fails. _marketOffer is not listed, because it is data given at run time
  // and not a part of the view.
  BOOST_DESCRIBE_CLASS(MarketTradeOffer, (Component), (), (),
                       (_tradeButton, _currencyAmountText, _limitationText, _ribbonText, _currencyIcon, _ribbonObject))
};

class MarketSingleTradeOffer : public MarketTradeOffer {
  void SetRewards(const AvailablePrizesUtils::Prizes& prizes) override;

  Ref<Image> _itemImage;
  Ref<Text> _itemAmountText;
  BOOST_DESCRIBE_CLASS(MarketSingleTradeOffer, (MarketTradeOffer), (), (), (_itemImage, _itemAmountText))
};

class MarketMultiTradeOffer : public MarketTradeOffer {
  void SetRewards(const AvailablePrizesUtils::Prizes& prizes) override;

  Ref<Button> _mainButton;
  std::vector<Ref<Image>> _rewardImages;
  Ref<MultiRewardsWidget> _multiRewardsWidget;
  BOOST_DESCRIBE_CLASS(MarketMultiTradeOffer, (MarketTradeOffer), (), (),
                       (_mainButton, _rewardImages, _multiRewardsWidget))
};

class MarketBuyOffer : public Component {
 public:
  // BuyOffersIAPs may hold null for an offer, so a product taken from there needs a check before
  // its price is read.
  void SetOffer(const StoreObject& offer, const Shared<objectLogic::IAP>& product);
  Ref<Button> GetPurchaseButton() const { return _purchaseButton; }

 private:
  Ref<Image> _itemImage;
  Ref<Text> _amountText, _priceText;
  Ref<Button> _purchaseButton;
  BOOST_DESCRIBE_CLASS(MarketBuyOffer, (Component), (), (), (_itemImage, _amountText, _priceText, _purchaseButton))
};

// ---- The pop-up ----

class QuestChallenges_MarketPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override { DestroyAfterOutro(_animator, "QuestMarket_Intro"); }

 private:
  static constexpr const char *BUY = "Buy", *TRADE = "Trade", *MOVE_TO_BUY_TAB = "BuyTab",
                              *MOVE_TO_TRADE_TAB = "TradeTab";
  static constexpr int MAX_ITEMS_PER_SLIDE = 6;

  void OnRemoved() override;
  void SetTimer();
  void OnTabButtonClicked();

  void SetTradeOffers(const std::vector<Shared<MarketObject>>& offers);
  void SetTradeData();
  void Trade(const MarketTradeOffer& view);
  void ToggleWidget();

  void SetBuyCategory(const QuestStoreData& store);
  void Purchase(const MarketBuyOffer& view, const Shared<StoreObject>& offer);

  void InitializeTutorial();
  void EndTutorial();

  Ref<Animator> _animator, _currencyWidgetAnimator;
  Ref<Text> _currencyWidgetText, _timerText, _tutorialStepLabel;
  Ref<Button> _closeButton, _tabButton, _tutorialButton;
  std::vector<Ref<Object>> _buyOffersContainers;
  Ref<helper::Slider::ModifyedSlider> _slider;
  Ref<Object> _gridTransform, _leftButton, _rightButton, _paginationsContainer, _tutorialStep;
  Ref<Object> _tradeCategoryContainer_PREFAB, _marketBuyOffer_PREFAB, _marketSingleTradeOffer_PREFAB,
      _marketMultiTradeOffer_PREFAB;
  SoundClipPtr _purchaseSoundControl;

  // Holds the offers by their base class, so single and multi offers can stand in one list.
  std::vector<Ref<MarketTradeOffer>> _tradeOffersList;
  // Starts on the same tab as the command's own default; the tab that was asked for arrives in
  // QuestStoreData::TabType.
  QuestChallengesMarketTabType _currentTab = QuestChallengesMarketTabType::Trading;
  bool _isShowingWidget = false;

  // The list of shown offers, the current tab and the widget flag are left out, being state of the
  // open pop-up.
  BOOST_DESCRIBE_CLASS(QuestChallenges_MarketPopup, (PopupBase), (), (),
                       (_animator, _currencyWidgetAnimator, _currencyWidgetText, _timerText, _tutorialStepLabel,
                        _closeButton, _tabButton, _tutorialButton, _buyOffersContainers, _slider, _gridTransform,
                        _leftButton, _rightButton, _paginationsContainer, _tutorialStep, _tradeCategoryContainer_PREFAB,
                        _marketBuyOffer_PREFAB, _marketSingleTradeOffer_PREFAB, _marketMultiTradeOffer_PREFAB,
                        _purchaseSoundControl))
};

}  // namespace Vora::Features::QuestChallenges
