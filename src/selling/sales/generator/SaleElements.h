// The elements that only sales have: texts and buttons that know their prices, the countdown, badges and stamps.
#pragma once

#include "engine/motion/Animator.h"
#include "selling/sales/generator/DynamicPopupUI.h"

namespace DynamicPopups::SalePopup::Extra {

class SaleDynamicText : public DynamicTextUI {
 public:
  virtual void SetTextByParam(const SalePopupPricesInfoProvider& prices,
                              int block);  // hides when nothing is left of it
  void SetTextType(SALE_TEXT_TYPES type) { _textType = type; }

 protected:
  SALE_TEXT_TYPES _textType = SALE_TEXT_TYPES::NONE;
  BOOST_DESCRIBE_CLASS(SaleDynamicText, (DynamicTextUI), (), (), ())
};

class SaleDynamicBtn : public DynamicBtnUI {
 public:
  static constexpr const char* PRESS_TRIGGER = "Press";
  void SetChildTextByParam(const SalePopupPricesInfoProvider& prices, int block);

 private:
  void TryToSetOldPrice(const SalePopupPricesInfoProvider& prices, int block);
  void OnButtonClicked() override;

  Ref<SaleDynamicText> oldPriceParent;
  Ref<Animator> animator;
  BOOST_DESCRIBE_CLASS(SaleDynamicBtn, (DynamicBtnUI), (), (), (oldPriceParent, animator))
};

// A block's coins, beside what they were before the sale.
class SalePopupCoinsRowUi : public SaleDynamicText {
 public:
  static constexpr const char *UPDATE_TRIGGER = "CoinUpdate", *NO_UPDATE_TRIGGER = "NoUpdate";
  void InjectController(Component& controller) override;
  void SetTextByParam(const SalePopupPricesInfoProvider& prices, int block) override;

 private:
  Ref<FadeGroup> coinPacakgeCanvasGroup;
  Ref<Animator> coinPacakgeAnimator;
  Ref<Text> oldVoraCoinsText;
  Ref<Object> strike;  // through it
  bool _hasVoucher = false;
  BOOST_DESCRIBE_CLASS(SalePopupCoinsRowUi, (SaleDynamicText), (), (),
                       (coinPacakgeCanvasGroup, coinPacakgeAnimator, oldVoraCoinsText, strike))
};

class SalePopupTimerText : public DynamicTextUI {
 public:
  static constexpr const char* SPACE_FORMAT = "<mspace=0.5em>";
  Event<> OnTimerEnded;
  void BindData(const SalePopupTimer& timer);

 private:
  void Tick();
  void ShowTimeLeft();

  Ref<Text> titleText;
  UtcTime _end;
  Job _timerJob;
  BOOST_DESCRIBE_CLASS(SalePopupTimerText, (DynamicTextUI), (), (), (titleText))
};

class SalePopupVoucherBadgeUi : public DynamicImageUI {
 public:
  static constexpr const char* START_TRIGGER = "Start";
  void BindData(const VoucherIndication& indication, const std::string& words, const DateTime& endTime);

 private:
  void SetChildTextData(PopupText design);
  void PlayAnimation(const char* trigger);
  void CountDownTo(const DateTime& endTime);

  Ref<SaleDynamicText> childText;
  Ref<Text> _timerText;
  BOOST_DESCRIBE_CLASS(SalePopupVoucherBadgeUi, (DynamicImageUI), (), (), (childText, _timerText))
};

// A row of stamps, fetched one after the other. It fades in with the last.
class SalePopupGuaranteedStampUi : public DynamicPopupUI {
 public:
  void SetStampsImages(StampPictures stamps);

 private:
  void TryDownloadStampByIndex();

  Ref<DynamicImageUI> stampTemplate_PREFAB;
  StampPictures _stampsData;
  size_t _downloadIndex = 0;
  BOOST_DESCRIBE_CLASS(SalePopupGuaranteedStampUi, (DynamicPopupUI), (), (), (stampTemplate_PREFAB))
};

}  // namespace DynamicPopups::SalePopup::Extra

// The same for sales of the older layout: all at once, and nobody waits for them.
class GuaranteedStampContainer : public Designed {
 public:
  void Setup(const StampPictures& stamps, Action<> callback);

 private:
  void DownloadUrl(const std::string& address);

  Ref<Image> stamp;
  Ref<Object> container;
  BOOST_DESCRIBE_CLASS(GuaranteedStampContainer, (Designed), (), (), (stamp, container))
};
