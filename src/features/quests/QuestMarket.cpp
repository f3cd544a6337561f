/*
 * Builds the quest's market pop-up, with one tab for trading points against prizes and one for
 * buying points. initPopup takes the store data, creates a view for each trade offer and for the
 * buy offers with a product, and then listens for changes. Later news of the store is drawn into
 * the same trade views by SetTradeData. A trade leads to a confirmation, or to the buying tab if
 * points are short. While the pop-up is open the service receives the prize messages, and
 * OnRemoved ends that.
 */
#include "features/quests/QuestMarket.h"

#include "core/ConstPlayerPrefs.h"
#include "core/Replaced.h"
#include "core/TimeLeft.h"
#include "core/log.h"
#include "features/quests/QuestPopups.h"
#include "features/quests/QuestTools.h"
#include "kit/OnePress.h"
#include "screens/TimeIsUp.h"
#include "selling/purchase/Buy.h"
#include "selling/purchase/FeatureStoreCommands.h"
#include "sound/VoraSoundManager.h"
#include "ui/widgets/pages/ModifyedSlider.h"

namespace Vora::Features::QuestChallenges {

REGISTER_COMPONENT(MarketTradeOffer);
REGISTER_COMPONENT(MarketSingleTradeOffer);
REGISTER_COMPONENT(MarketMultiTradeOffer);
REGISTER_COMPONENT(MarketBuyOffer);
REGISTER_COMPONENT(QuestChallenges_MarketPopup);

using Market = QuestChallenges_MarketPopup;
using enum QuestChallengesMarketTabType;

// ---- The offers

void MarketTradeOffer::SetOffer(const Shared<MarketObject>& offer) {
  // Runs again whenever the store changes. The view keeps the newest offer, which Trade reads from
  // it at the press.
  _marketOffer = offer;
  ShowPointsIcon(_currencyIcon);
  _currencyAmountText->Set(PointsText(offer->pointsReward));
  // Shown as 1/3 after one of three purchases. A limit that is absent or 0 gives an empty text.
  _limitationText->Set(offer->limit > 0 ? Format("{0}/{1}", offer->purchasedTimes, *offer->limit) : "");

  auto& from = offer->unlockFromRoundIndex;
  // unlockFromRoundIndex counts from 0 and the current round from 1. An index of 2 stands for
  // round 3: in round 2 the test 2 <= 2 locks the offer, in round 3 it is open.
  bool isRoundLocked = from && Quest().GetQuestChallengesCurrentRound() <= *from;
  _ribbonObject->SetActive(isRoundLocked);
  std::string words = Quest().GetQuestChallengesDesign().QuestMarketDesigner.TradeRibbonText;
  if (Quest().IsQuestTimeOver()) words = "Round {value} was\nnot reached";  // and can't be any more
  _ribbonText->Set(Replaced(words, "{value}", from ? std::to_string(*from + 1) : ""));
  // The button goes for either kind of lock, while the ribbon speaks of the round alone.
  _tradeButton->GetObject().SetActive(!isRoundLocked && !offer->isLocked);
  SetRewards(offer->availablePrizes);
}

void MarketSingleTradeOffer::SetRewards(const AvailablePrizesUtils::Prizes& prizes) {
  // Needs at least one prize; SetTradeOffers picks this view for offers with exactly one.
  auto& prize = prizes.front();
  if (auto sprite = AvailablePrizesUtils::GetAvailablePrizeSprite(prize)) _itemImage->SetSprite(sprite);
  // Prizes with an amount below 1 get their words from PrizeCell instead of a number.
  _itemAmountText->Set(prize->amountOfItems >= 1 ? PointsText(prize->amountOfItems) : PrizeCell::AmountOf(prize));
}

void MarketMultiTradeOffer::SetRewards(const AvailablePrizesUtils::Prizes& prizes) {
  ShowRewardImages(_rewardImages, prizes);
  _multiRewardsWidget->SetWidget(prizes);
  // SetRewards is repeated with each SetOffer, so the handler must not pile up on the button.
  _mainButton->OnPress.AddOnly(_multiRewardsWidget.Get(), &MultiRewardsWidget::ShowWidget);
}

void MarketBuyOffer::SetOffer(const StoreObject& offer, const Shared<objectLogic::IAP>& product) {
  ShowPointsIcon(_itemImage);
  _amountText->Set(PointsText(offer.FirstAvailablePrize()->amountOfItems));
  ShowPriceOf(product, _priceText);
}

// ---- The pop-up

void Market::initPopup(const AnyData& data) {
  // A fault at any point of the setup ends in DestroyPopup, so the player does not face a pop-up
  // that is half built.
  try {
    Shared<QuestStoreData> store = data.As<QuestStoreData>();
    _currentTab = store->TabType;
    _animator->SetTrigger(_currentTab == Buying ? BUY : TRADE);
    _animator->SetTrigger(START);
    SetTradeOffers(store->TradeOffers);
    SetBuyCategory(*store);
    SetTimer();
    FillCurrencyName(_currencyWidgetText);
    InitializeTutorial();
    _tabButton->OnPress.Add(this, &Market::OnTabButtonClicked);
    OnOnePress(_closeButton, this, {this, &Market::ClosePopup});
    Events().QuestUpdatedStore.AddListener({this, &Market::SetTradeData});
    auto questEnds = Quest().GetQuestChallengesEndDate().Utc(DateTime::Unmarked::IsUtc);
    OnDate(questEnds, this, {this, &Market::SetTradeData});  // from then on no further round is reached
    Quest().TogglePrizeServiceMessaging(true);
  } catch (const std::exception& error) {
    log::Error("{0}: Error opening quest market popup!, ex -> {1}", "QuestChallenges_MarketPopup",
               ExceptionText(error));
    DestroyPopup();
  }
}

void Market::OnRemoved() {
  // The source may be a card of this pop-up, and later flights must not start from a removed card.
  Quest().SourceTransform = nullptr;
  Quest().TogglePrizeServiceMessaging(false);
}

void Market::SetTimer() {
  DateTime end = Quest().GetMarketEndDate();
  // Without an end date the label's parent is hidden and no countdown runs. An end already past
  // closes the market instead of starting one.
  if (!end) return _timerText->GetObject().Parent()->SetActive(false);
  std::int64_t left = MillisecondsUntil(end);
  if (left <= 0) return UIlogic::CloseAtTheEnd(*this);
  Guid timer;
  RunCountdown(timer, {.name = "Quest Market Timer",
                       .type = TimerUtils::SHORT,
                       .label = _timerText,
                       .milliseconds = left,
                       .onEnd = {this, [this] { UIlogic::CloseAtTheEnd(*this); }}});
}

void Market::OnTabButtonClicked() {
  Utils::PlaySound("press");
  _currentTab = _currentTab == Trading ? Buying : Trading;
  _animator->SetTrigger(_currentTab == Buying ? MOVE_TO_BUY_TAB : MOVE_TO_TRADE_TAB);
  // Locked for the length of the animation, so a quick second press does not start the move back
  // halfway. ToggleWidget reads this same state.
  _tabButton->SetInteractable(false);
  After(Utils::GetAnimationDuration(_animator, "QuestMarket_TradeCategoryIntro"), this,
        [this] { _tabButton->SetInteractable(true); });
}

// ---- Trading

void Market::SetTradeOffers(const std::vector<Shared<MarketObject>>& offers) {
  if (offers.empty()) log::Error("QuestChallenges_MarketPopup: Error setting Trade offers!");
  Ref<Object> page;
  for (auto& offer : offers) {
    // The first offer and the one after a full page open a new page, so one offer more than
    // MAX_ITEMS_PER_SLIDE makes two pages.
    if (!page || page->ChildCount() == MAX_ITEMS_PER_SLIDE)
      page = Object::Copy(_tradeCategoryContainer_PREFAB, _gridTransform);
    auto& prefab = offer->availablePrizes.size() == 1 ? _marketSingleTradeOffer_PREFAB : _marketMultiTradeOffer_PREFAB;
    auto view = Object::Copy(prefab, page)->Get<MarketTradeOffer>();
    view->GetObject().name = Format("TradeOffer_{0}", offer->id);
    view->SetOffer(offer);
    // Captures the view, not the offer, so a press after SetTradeData trades on the current terms.
    view->GetTradeButton()->OnPress.Add(this, [this, view] { Trade(*view); });
    _tradeOffersList.push_back(view);
  }
  int pages = _gridTransform->ChildCount();
  _slider->Initialize(pages, 0);
  // With a single page there is nowhere to turn to, so the arrows and page marks go.
  if (pages < 2)
    for (auto& part : {_leftButton, _rightButton, _paginationsContainer}) part->SetActive(false);
}

void Market::SetTradeData() {
  auto offers = WithPrizes(Quest().Store);
  // Offers and views are paired by position, so this relies on the store keeping its order. No
  // views are added or removed; whatever exceeds the shorter list is left alone.
  for (size_t i = 0; i < std::min(offers.size(), _tradeOffersList.size()); ++i)
    _tradeOffersList[i]->SetOffer(offers[i]);
}

void Market::Trade(const MarketTradeOffer& view) {
  EndTutorial();
  Utils::DoPressAnimation(view.GetTradeButton());
  // Set before the confirmation opens, so that the sound is ready when the exchange succeeds
  // there.
  QuestChallenges_ExchangeConfirmationPopup::OnExchangeEvent = {this, [this] { PlayEffect(_purchaseSoundControl); }};
  // Having exactly the price is enough: 50 points pay for an offer of 50, and 49 bring up the
  // widget.
  if (Quest().GetQuestChallengesCurrentPoints() < view.GetOffer()->pointsReward) return ToggleWidget();
  New<OpenQuestChallengesExchangeConfirmPopupCommand>()->With(view.GetOffer()).Execute();
}

// Who is short of points lands where there are more.
void Market::ToggleWidget() {
  // Further presses while the widget is open are ignored, so its triggers and the delay below do
  // not overlap.
  if (std::exchange(_isShowingWidget, true)) return;
  _currencyWidgetAnimator->GetObject().SetActive(true);
  _currencyWidgetAnimator->SetTrigger(START);
  // A locked button means that the tabs are already moving, and then no second move is started.
  if (_tabButton->IsInteractable()) OnTabButtonClicked();
  After(Quest().GetQuestChallengesDesign().MarketCurrencyWidgetOpenTimeDuration, this, [this] {
    _currencyWidgetAnimator->SetTrigger(END);
    _isShowingWidget = false;
  });
}

// ---- Buying

void Market::SetBuyCategory(const QuestStoreData& store) {
  if (store.BuyOffers.empty()) log::Error("QuestChallenges_MarketPopup: Error setting Buy offers!");
  for (size_t i = 0; i < store.BuyOffers.size(); ++i) {
    // Here i equals the number of containers, which is why it can be logged as the limit. With 3
    // containers and 5 offers, the first three are handled and the fourth ends the loop.
    if (i == _buyOffersContainers.size())
      return log::Error("{0}: Trying to add more purchase offers than possible! max limit is {1}!",
                        "QuestChallenges_MarketPopup", i);
    // The offer's container is passed over as well, so later offers keep their own places.
    if (!store.BuyOffersIAPs[i]) continue;  // it could not be bought
    _buyOffersContainers[i]->SetActive(true);
    auto view = Object::Copy(_marketBuyOffer_PREFAB, _buyOffersContainers[i])->Get<MarketBuyOffer>();
    view->SetOffer(*store.BuyOffers[i], store.BuyOffersIAPs[i]);
    view->GetPurchaseButton()->OnPress.Add(this, [this, view, offer = store.BuyOffers[i]] { Purchase(*view, offer); });
  }
}

void Market::Purchase(const MarketBuyOffer& view, const Shared<StoreObject>& offer) {
  Utils::DoPressAnimation(view.GetPurchaseButton());
  // Set before the purchase starts, so the points can fly from this card once they arrive.
  Quest().SourceTransform = view.GetObject();
  Action<PaymentStatus> onEnd(this, [this](PaymentStatus status) {
    if (status == PaymentStatus::succeded) PlayEffect(_purchaseSoundControl);
  });
  New<FeatureStore::PurchaseMarketItemCommand>()->With(offer).With(onEnd).Execute();
}

// ---- The hint at the first visit

void Market::InitializeTutorial() {
  FillCurrencyName(_tutorialStepLabel);
  // The key is read before the next line writes it; the other way round the hint would never show.
  _tutorialStep->SetActive(!Preferences::Has(ConstPlayerPrefs::QUEST_CHALLENGES_MARKET_TUTORIAL));
  Preferences::SetInt(ConstPlayerPrefs::QUEST_CHALLENGES_MARKET_TUTORIAL, 1);
  _tutorialButton->OnPress.Add(this, &Market::EndTutorial);
}

void Market::EndTutorial() {
  // Empties the field at once, so a second call, from the button or from a trade, finds no hint
  // and returns. The local copy keeps the object at hand until its closing animation is over and
  // it can be destroyed.
  auto hint = std::exchange(_tutorialStep, {});
  if (!hint) return;
  _tutorialButton->SetInteractable(false);
  auto animator = hint->Get<Animator>();
  animator->SetTrigger(END);
  After(Utils::GetAnimationDuration(animator, "TutorialSpotlight_Outro"), hint, [hint] { hint->Destroy(); });
}

}  // namespace Vora::Features::QuestChallenges
