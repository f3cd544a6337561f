// A sale of a few minutes that floats over the machine, outside the queue of pop-ups.
#pragma once

#include "core/OfLogin.h"
#include "records/offers/OfferRecords.h"
#include "records/sales/SalePopup.h"
#include "records/store/PurchaseRecords.h"
#include "selling/sales/generator/SaleElements.h"
#include "ui/widgets/fitting/FitsScreen.h"

namespace Features::RapidSale {

// The view: full, or shrunk to a badge.
class RapidSale : public FitsScreen {
 public:
  static constexpr int BLOCK_INDEX = 0;
  Event<> OnUserClosedCompletely, OnTimerEnded;

  void Init(const SalePtr& sale, const SaleValidator& validator, std::int64_t millisecondsLeft);
  void ToggleRapidSale(bool enable);
  float ToggleSaleSize();  // takes so many seconds
  void CloseRapidSale();
  void RegisterToPurchaseSummary();

 private:
  void OnFrame() override;
  void FitToView() override;
  static bool HasJackpots();  // that crown the machine's reels
  bool IsTitleHigh() const;
  bool HasTitlesPlace() const;
  bool CoversBar() const;
  void ShowPictures(const RapidSalePopupData& looks);
  void CountDown(std::int64_t milliseconds);
  void ShowSignsBelow(bool shown);
  void GiveWay();
  Vec2 OwnPlace() const;
  void OnCloseClicked();
  void OnExpandClicked() { ToggleSaleSize(); }

  Ref<Object> blocker, precentageObj;
  Ref<Image> dynamicImageText, maxBgImage, minBgImage;
  Ref<DynamicPopups::SaleDynamicBtn> saleDynamicBtn;
  std::vector<Ref<Text>> timersTexts;
  Ref<Text> precentText;
  Ref<DynamicPopups::SaleDynamicText> oldVoraCoinsAmountText, coinsAmountText, vipPointsAmountText, priceAmountText;
  bool _isMinimized = false;
  bool _coversSigns = false;
  Job _turnOfSigns;
  Tween _move;
  BOOST_DESCRIBE_CLASS(RapidSale, (FitsScreen), (), (),
                       (blocker, precentageObj, dynamicImageText, maxBgImage, minBgImage, saleDynamicBtn, timersTexts,
                        precentText, oldVoraCoinsAmountText, coinsAmountText, vipPointsAmountText, priceAmountText,
                        OnCloseClicked, OnExpandClicked))
};

// Fetches the sale after each pass of the news feed, and shows it in machines between its start and its end.
class RapidSaleListener : public Component {
 public:
  static constexpr const char* RAPID_SALE_PATH = "Prefab/RapidSale";
  static bool IsRapidSaleDataValid(const RapidSalePopupData& times);
  static bool IsPurchased(const std::string& popupKey);  // on this device

 private:
  void OnCreated() override;
  void Refresh();
  void TakeSale(const SalePtr& sale);
  void CheckForRapidSaleState();
  void Spawn();
  void Disable() { _rapidSaleData = nullptr; }
  void OnPaymentResponds(PaymentStatus status, const Shared<objectLogic::BuyIAPCompleteResponse>& answer);

  Ref<Object> safeArea;
  OfLogin<bool> _isAsking;  // for the sales, until they are there
  SalePtr _rapidSaleData;   // only a valid one
  Ref<RapidSale> _spawnedRapidSale;
  Job _secondsTillShowJob;
  BOOST_DESCRIBE_CLASS(RapidSaleListener, (Component), (), (), (safeArea))
};

}  // namespace Features::RapidSale
