// The redesigned scratch card: one cover over a board of symbols, beside its pay table. The first rub has the server
// pay; the prize is held back until the player has seen it.
#pragma once

#include "features/scratch/ScratchCardScreen.h"
#include "features/scratch/ScratchCardService.h"
#include "features/scratch/ScratchEffect.h"
#include "player/balance/PrizeMessageService.h"

// One row of the pay table.
class ScratchRewardRow : public Designed {
 public:
  using Prize = Shared<objectLogic::AvailablePrizesData>;
  // Has to come before CountUp, which works with the sum and the earlier text stored here.
  void Show(const SpritePtr& symbol, const Prize& prize);
  void CountUp(float delay, float seconds);  // until then it shows what was there before

 private:
  Ref<Image> _symbol, _prizeImage;
  Ref<Text> _coinsText, _prizeText;
  // Stays 0 for a prize that is not shown as coins; that is also how Show chooses between the two
  // labels.
  std::int64_t _coins = 0;
  // Kept as text, not as a number, so it returns exactly as it was shown.
  std::string _earlierCoins;
  BOOST_DESCRIBE_CLASS(ScratchRewardRow, (Designed), (), (), (_symbol, _prizeImage, _coinsText, _prizeText))
};

class ScratchCardPopup : public ScratchCardScreen, public IPrizeMessageSubscriber {
 public:
  // CanHandle compares the whole string, so a source that merely begins with it is left to others.
  static constexpr const char* SCRATCH_CARD_COLLECT_COUPON_SOURCE = "collect_scratch_card_redesign";

  void initPopup(const AnyData& data) override;
  // May be called again for each further card; it replaces the data, the covers and the table of
  // the one before.
  void OnScratchCardDataReady(ScratchCardService::Data data);
  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override;

 private:
  void OnDisabled() override { ReportUnshownCard(); }
  // Prizes still queued are handed on when the popup goes, so leaving before the end popup is
  // answered does not hold them back.
  void OnRemoved() override { ClaimAnyRemainingRewards({}); }
  std::vector<Ref<::ScratchEffect>> Covers() const override { return {ScratchEffect}; }

  void SetScratchCardGameSettings();
  void SetupRewardList();
  void checkScratchCardStatus();
  void SetResults();
  void SetLocalizedPrices();

  void ScratchEffect_HandleFirstScratchEvent();
  // Automatic scratching takes the same way as a rub by hand, so the card is collected on either
  // path.
  void OnAutoScratch() override { ScratchEffect_HandleFirstScratchEvent(); }
  // From the reveal on the card counts as displayed, so OnDisabled has no need to report it later.
  void OnReveal() override { ScratchCardService::Instance().DisplayScratchCard(); }
  void ShowWinResults() override;
  void OnEndScratch() override;
  void OnEndPopupAnswered(const Ref<Object>& endPopup) override;
  void GetScratchCardData() override;
  // Static, because it asks only the game and the card service and needs nothing from the popup,
  // which is on its way out.
  static void ReportUnshownCard();
  void ClaimAnyRemainingRewards(const Ref<Object>& from);

  void OnBuyButtonClicked();
  void FetchCard(Action<ScratchCardService::Data> show);
  void ShowUpgradeOffer();
  void OnBuyUpgradeButtonClicked();
  void OnBuyUpgradeCompleted();
  void FetchUpgradedCard();
  void OnCloseUpgradeButtonClicked();
  // Runs onGone only after the outro, so what it starts does not show beneath a departing offer.
  void LeaveUpgradeOffer(Action<> onGone);
  void ShowUpgradedRewards();
  void OnCloseButtonClicked();

  // All three are in seconds and are described below, so the design can override these defaults.
  float _endPopupDelayDuration = 0.5f, _runningNumbersDuration = 2, _multiplyTextsDelayDuration = 1;
  Ref<Animator> _popupAnimator;
  // The member has the name of its class and hides it in here, which is why the type is written
  // with a leading "::".
  Ref<::ScratchEffect> ScratchEffect;
  Ref<Object> _board, _rewardsTable;  // their children are the cells and the rows, in order
  Ref<Button> BuyUpgradeButton, CloseUpgradeButton;
  Ref<Text> _localizedPriceText, _localizedPriceUpgradeOfferText;
  Ref<Image> _upgradeOfferPopupImage;
  // Stands in when a card brings no offer picture of its own, and so also clears away the picture
  // of the card before.
  SpritePtr _defaultUpgradeOfferPopupSprite;

  // The end popup is given this same data, which is kept until the next card replaces it.
  ScratchCardService::Data _scratchCardResultsData;
  bool _isCardOver = false;  // its prizes are no secret any more
  // Filled by Handle and emptied by ClaimAnyRemainingRewards, in order of arrival.
  std::vector<PrizeMessage> _rewardedMessages;
  BOOST_DESCRIBE_CLASS(ScratchCardPopup, (ScratchCardScreen), (), (),
                       (_endPopupDelayDuration, _runningNumbersDuration, _multiplyTextsDelayDuration, _popupAnimator,
                        ScratchEffect, _board, _rewardsTable, BuyUpgradeButton, CloseUpgradeButton, _localizedPriceText,
                        _localizedPriceUpgradeOfferText, _upgradeOfferPopupImage, _defaultUpgradeOfferPopupSprite,
                        OnBuyButtonClicked, OnBuyUpgradeButtonClicked, OnCloseUpgradeButtonClicked,
                        OnCloseButtonClicked))
};

// Shows what a redesigned card has won, and asks whether to scratch another.
class NewScratchCardEndPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  // ScratchCardPopup passes this object along with the prizes it hands on, so it is needed after
  // the answer has been given.
  Ref<Object> GetMainButtonTransform() const { return _scratchAgainButton->GetObject(); }
  void OnClose(bool scratchAgain);

 private:
  // May throw; initPopup catches that and closes the popup.
  void ShowPrize(const ScratchRewardRow::Prize& prize);

  Ref<Animator> _popupAnimator;
  Ref<Object> _coinsPrizeObject, _nonCoinsPrizeObject, LeftArrowObject;
  Ref<Text> _coinsAmountText, _nonCoinsAmountText, LeftArrowText;
  Ref<Image> _nonCoinsPrizeImage;
  Ref<Button> _scratchAgainButton;
  BOOST_DESCRIBE_CLASS(NewScratchCardEndPopup, (PopupBase), (OnClose), (),
                       (_popupAnimator, _coinsPrizeObject, _nonCoinsPrizeObject, LeftArrowObject, _coinsAmountText,
                        _nonCoinsAmountText, LeftArrowText, _nonCoinsPrizeImage, _scratchAgainButton))
};
