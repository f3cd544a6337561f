// The view of a sale whose design places every element by itself: buttons, typed texts, badges, pictures, a countdown.
#pragma once

#include "selling/sales/generator/DynamicExtraButtonUI.h"
#include "selling/sales/views/SalePopupStructure.h"

namespace DynamicPopups::SalePopup::General {

// GeneratedSaleView drives this class through the overrides: a validated sale with a design leads
// to GenerateUI, and BuildOrClose in the base calls Build once the generator reports its structure
// finished. ToggleBuyButtons gets false when a purchase starts and true when its result arrives.
class SalePopupPrefabController : public GeneratedSaleView {
 public:
  static constexpr const char* SALE_POPUP_NAME = "SalePopup";

  struct DynamicTextData {
    SALE_TEXT_TYPES TextType = SALE_TEXT_TYPES::NONE;
    Ref<SaleDynamicText> DynamicTextUI;
    BOOST_DESCRIBE_CLASS(DynamicTextData, (), (TextType, DynamicTextUI), (), ())
  };

  // Closes at once: unlike CheckForAboutToClose in the base, it asks no question first.
  void ClosePopup() override { CloseCallback(); }
  // Refers to the base's member, which OnFinishedValidation fills. Before that it holds no prices
  // of the sale, and the reference is good only while the view lives.
  const SalePrices& GetSalePopupPricesInfoProvider() const { return _salePopupPricesInfoProvider; }
  double VoucherPrecentValue() const { return _voucherPrecentValue; }
  Ref<SaleDynamicText> GetUiByType(SALE_TEXT_TYPES type) const;

 private:
  using Envelopes = std::vector<EnvelopeStyle>;

  void GenerateUI() override;
  void Build() override;
  void CheckForAboutToClose() override;
  void ToggleBuyButtons(bool areOn) override;
  void CloseAndSendToNewsFeed();

  void FetchImagesAhead() const;
  void GenerateVoucherBadge();
  void GenerateTimer();
  void CheckForPercentageImages();
  Envelopes CheckEnvelopeStyle(bool isExtras);  // gives those that are for the buttons' tooltips
  bool HasEnvelopesBySegment() const;
  Envelopes EnvelopesBySegment();
  Envelopes EnvelopesByPrice() const;
  void GenerateSaleButtons(const Envelopes& envelopes);
  Ref<SaleDynamicBtn> GenerateSaleButton(const SaleBlock& block);
  void GenerateBlockText(const SalePopupText& design, int blockIndex, const Ref<DynamicExtraButtonUI>& extras);

  // Pictures without which the sale would promise something else: it closes when one fails.
  Ref<DynamicImageUI> GenerateNecessaryImage(const ImageData& design);
  void OnNecessaryImage(const DownloadedResponseDataObject& outcome);
  void RevealAfterTheLast();
  void OnImagesTimedOut();

  Ref<SalePopupTimerText> timerBlack_PREFAB, timerWhite_PREFAB;
  Ref<SalePopupPunchesCard> punchesCard_PREFAB;
  Ref<SalePopupVoucherBadgeUi> freeOnTopVoucher_PREFAB, voucherIndcation_PREFAB;
  std::vector<DynamicTextData> dynamicTextDatas;

  // The members from here on are not listed in BOOST_DESCRIBE_CLASS below, so code that walks the
  // described members doesn't see them.
  std::vector<Ref<SaleDynamicBtn>> _saleButtons;
  double _voucherPrecentValue = 0;
  int callbackCounter = 0, downloadedCounter = 0;
  BOOST_DESCRIBE_CLASS(SalePopupPrefabController, (GeneratedSaleView), (), (),
                       (timerBlack_PREFAB, timerWhite_PREFAB, punchesCard_PREFAB, freeOnTopVoucher_PREFAB,
                        voucherIndcation_PREFAB, dynamicTextDatas))
};

}  // namespace DynamicPopups::SalePopup::General
