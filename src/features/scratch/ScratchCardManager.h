// The classic scratch card: a cover on each cell, and the third winning cell ends it.
#pragma once

#include "features/scratch/ScratchCardScreen.h"
#include "features/scratch/ScratchEffect.h"
#include "records/scratch/ScratchCardRecords.h"

// The cover of one cell, with what lies under it.
class ScratchCard : public ScratchEffect {
 public:
  bool IsWinner = false;
  void BindData(const objectLogic::ScratchCardSymbol& cell, const std::vector<SpritePtr>& symbols);
  void ResetCard() override;
  void ShowWinning() { WinFrame->SetActive(true); }

 private:
  Ref<Image> Symbol;
  Ref<Text> Prize;
  Ref<Object> WinFrame;
  BOOST_DESCRIBE_CLASS(ScratchCard, (ScratchEffect), (), (), (Symbol, Prize, WinFrame))
};

class ScratchCardManager : public ScratchCardScreen {
 public:
  void initPopup(const AnyData& data) override;
  void IsScratched(bool isWinner);
  void OnBuyScratchCard();
  void OnBuyUpgrade();
  void OnCloseUpgrade();

 private:
  using Data = std::shared_ptr<objectLogic::ScratchCardData>;
  static constexpr int WinningCells = 3;

  std::vector<Ref<ScratchEffect>> Covers() const override { return {Cards.begin(), Cards.end()}; }
  void GetScratchCardData() override;
  void TakeCard(Data card);
  void SetScratchCardGameSettings();
  void checkScratchCardStatus();
  void SetResults();
  void OnAutoScratch() override;
  void ShowWinResults() override;
  void OnEndScratch() override;
  void OnBuyCompleted();
  void ComeAfterLogin();

  Ref<Object> TablePrizesRectTransform;
  Ref<Text> ButtonPriceText, MultiplierText;

  std::vector<Ref<ScratchCard>> Cards;
  std::string _pricePattern, _multiplierPattern;  // as the template has them
  Data _card;                                     // until its sum shows
  int winnerRevealedCounter = 0;
  BOOST_DESCRIBE_CLASS(ScratchCardManager, (ScratchCardScreen), (OnBuyScratchCard, OnBuyUpgrade, OnCloseUpgrade), (),
                       (TablePrizesRectTransform, ButtonPriceText, MultiplierText))
};

// Shows what a classic card has won, and asks whether to scratch another.
class ScratchCardEndPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OnClose(bool scratchAgain);

 private:
  Ref<Text> MultipliedAmount, WinAmountText, LeftText;
  Ref<Object> MultipliedAmountWrapper, LeftArrow;
  BOOST_DESCRIBE_CLASS(ScratchCardEndPopup, (PopupBase), (OnClose), (),
                       (MultipliedAmount, WinAmountText, LeftText, MultipliedAmountWrapper, LeftArrow))
};
