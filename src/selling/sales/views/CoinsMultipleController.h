// The view of a sale without a design. It lays out the older records, and chooses the player's row by itself.
#pragma once

#include "selling/sales/SalePopupMonitor.h"
#include "selling/sales/generator/SaleElements.h"
#include "ui/PopupBase.h"

namespace UIlogic {

class CoinsMultipleController : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void onChildPopupEnd() override;
  void Close() { DestroyPopup(); }

  std::string replaceTextWithParams(std::string text, int index) const;  // throws when the row lacks what it names

 private:
  static constexpr const char* _className = "CoinsMultipleController";
  static constexpr float LongestWait = 7;

  // The promotion.
  void loadPopup();
  void ShowPromoPopup();
  void showAnotherPromoPopup(const SalePtr& sale);
  void ShowSale();
  void CreateDoneImage(int count);
  void SetGuaranteedStamps();

  // The layout.
  void loadImage();
  void SetPopupAfterImageLoaded();
  void GetCurrCoinsMultiplePrice();
  void SetButtons();
  void CheckForVoucherMultiple();
  void setTexts();
  void SetTextProps(const objectLogic::GeneralText& design, const Ref<Object>& parent);
  void loadEnvelopeBadge();
  void LoadEnvelope(const std::string& address, const Shared<objectLogic::DefaultStyleEnvelope>& style);
  void SetCoinVoucherBadage();
  void OnFrame() override;

  // The purchase.
  void BuyCoinsMultiple(int index);
  void onPaymentComplete();
  void onPaymentCanceled();
  void EmitMonitorPopup(PopupMonitorActionID action) const;
  std::string GetOrginalVoraCoins(int index) const;
  std::string GetTotalPrice(int index) const;

  void Attempt(Action<> step);  // a failure is logged, and closes it
  void ShrinkAndClose();

  Ref<Button> BuyBtn_PREFAB;
  Ref<Image> doneIcon_PREFAB, couponBlue_PREFAB;
  Ref<Text> text_PREFAB;
  Ref<GuaranteedStampContainer> guaranteedStamps_PREFAB;
  Ref<Object> Loader, CloseBtn, Wrapper;
  Ref<Image> PopupImage, EnvelopeBadge;
  Ref<Text> timerText;

  SalePtr coinsMultiplePopup;
  PriceRow CurrCoinsMultiplePrice;
  Decimal vipFactor = 1;
  float VoucherMultipleRate = 0, VoucherMultiplePercent = 0;
  std::vector<Ref<Button>> _buttons;
  Ref<Text> hourlyBonusText, TimerText;           // the lobby's countdown, and the text that mirrors it
  bool isTextTimer = false, _isDeclined = false;  // the message that says so leaves it open, for another try
  BOOST_DESCRIBE_CLASS(CoinsMultipleController, (PopupBase), (Close), (),
                       (BuyBtn_PREFAB, doneIcon_PREFAB, couponBlue_PREFAB, text_PREFAB, guaranteedStamps_PREFAB, Loader,
                        CloseBtn, Wrapper, PopupImage, EnvelopeBadge, timerText))
};

}  // namespace UIlogic
