// The view of a sale whose blocks are ready-made cards, each with its texts and its button.
#pragma once

#include "selling/sales/views/SalePopupStructure.h"

namespace DynamicPopups::SalePopup::General::SaleBlockFormat {

class SaleBlockGUI : public Designed {
 public:
  Event<> OnFailedBindingSaleBlockData;
  Shared<SaleBlock> SaleBlockData;

  void BindData(const SalePopupPricesInfoProvider& prices, Action<int> onClick);

 private:
  void BindTexts(const SalePopupPricesInfoProvider& prices);
  void BindButton(const SalePopupPricesInfoProvider& prices, Action<int> onClick);

  std::vector<Ref<SaleDynamicText>> childTexts;
  Ref<DynamicBtnUI> buyButton;
  Ref<Object> textsHolder;
  Ref<Image> goods;
  std::vector<SpritePtr> goodsByBlock;  // the dearer, the richer
  BOOST_DESCRIBE_CLASS(SaleBlockGUI, (Designed), (), (), (childTexts, buyButton, textsHolder, goods, goodsByBlock))
};

class SaleBlockPopupController : public GeneratedSaleView {
 public:
  // At once, without the wrapper's way out.
  void onChildPopupEnd() override { SalePopupStructure::onChildPopupEnd(); }  // NOLINT(bugprone-parent-virtual-call)

 private:
  void Build() override;
  void GenerateSaleBlocks();
  void OnCreatedSaleBlockPrefab(SaleBlockGUI& card);
  void GenerateVoucherBadge();
  void GenerateEnvelopes(EnvelopeStyle style);

  Ref<SaleBlockGUI> saleBlockGui_PREFAB;
  Ref<SalePopupVoucherBadgeUi> voucherBlueBadage_PREFAB;
  Ref<SalePopupTimerText> timerText_PREFAB;
  BOOST_DESCRIBE_CLASS(SaleBlockPopupController, (GeneratedSaleView), (), (),
                       (saleBlockGui_PREFAB, voucherBlueBadage_PREFAB, timerText_PREFAB))
};

}  // namespace DynamicPopups::SalePopup::General::SaleBlockFormat
