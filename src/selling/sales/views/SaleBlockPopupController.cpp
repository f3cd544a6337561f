/*
 * Builds a sale from cards, one for each block, and then adds the badge, envelopes, stamps, timer
 * and punch card around them. The controller creates a card, gives it its block and binds it with
 * the sale's prices. A click comes back to the controller with the block's index, and a card that
 * fails to bind makes the whole sale close. The cards therefore come first, and the rest is built
 * only if the view is still there.
 */
#include "selling/sales/views/SaleBlockPopupController.h"

#include "core/Replaced.h"
#include "core/log.h"
#include "records/GameState.h"
#include "records/User.h"
#include "selling/sales/SalePopupPricesInfoProvider.h"
#include "selling/sales/validation/SaleRestrictions.h"

namespace DynamicPopups::SalePopup::General::SaleBlockFormat {

REGISTER_COMPONENT(SaleBlockGUI);
REGISTER_COMPONENT(SaleBlockPopupController);

// ---- One block

void SaleBlockGUI::BindData(const SalePopupPricesInfoProvider& prices, Action<int> onClick) {
  // One failure in the name, picture, texts, button or placing ends the binding of this card. It
  // is reported by the event instead of being thrown on to the controller.
  try {
    GetObject().name = Format("{0} ({1})", Name(), SaleBlockData->blockIndex);
    // The list must not be empty here, since size() - 1 would wrap around. With three pictures,
    // blocks 0 to 2 get their own, and block 5 gets the third.
    if (goods && !goodsByBlock.empty())
      goods->SetSprite(goodsByBlock[std::clamp<size_t>(SaleBlockData->blockIndex, 0, goodsByBlock.size() - 1)]);
    BindTexts(prices);
    BindButton(prices, std::move(onClick));
    PopupGuiGenerator::SetGameObjectPositions(GetObject(), *SaleBlockData);
    PopupGuiGenerator::SetGameObjectLocalScale(GetObject(), *SaleBlockData);
  } catch (const std::exception& error) {
    log::Error("SaleBlockGUI bind error - " + ExceptionText(error));
    OnFailedBindingSaleBlockData();
  }
}

void SaleBlockGUI::BindTexts(const SalePopupPricesInfoProvider& prices) {
  auto& texts = SaleBlockData->blockTexts;
  if (texts.empty()) return textsHolder->SetActive(false);
  // Caught in BindData, so too many texts close the sale rather than drop some of the offer's
  // words.
  if (texts.size() > childTexts.size()) throw std::out_of_range("the block has more texts than there is room for");
  // Spare places go from the end: with five places and three texts, the last two are destroyed and
  // leave the list, and the loop below can pair the rest by index.
  for (; childTexts.size() > texts.size(); childTexts.pop_back()) childTexts.back()->GetObject().Destroy();
  for (size_t i = 0; i < texts.size(); ++i) {
    childTexts[i]->BindData(*texts[i]);
    childTexts[i]->SetTextByParam(prices, SaleBlockData->blockIndex);
  }
}

// Fills a copy: the design may be shown again.
void SaleBlockGUI::BindButton(const SalePopupPricesInfoProvider& prices, Action<int> onClick) {
  int index = SaleBlockData->blockIndex;
  ButtonActionStructure design = *SaleBlockData->btnUIData;
  design.setWidthHeight = false;
  design.setScaleFactor = true;
  // Copying the structure still shares its text, so the text gets a copy of its own before the
  // parameters are replaced. Otherwise the design would keep the filled-in words.
  design.text = Shared<PopupText>::New(*design.text);
  design.text->txt = prices.GetTextInfoByReplaceParams(design.text->txt, index);
  buyButton->GetObject().name = Format("BuyButton{0}", index);
  buyButton->BindData(design);
  buyButton->OnButtonClick.Add(this, [onClick, index] { onClick(index); });
}

// ---- The sale

void SaleBlockPopupController::Build() {
  GenerateSaleBlocks();
  // A card that failed to bind has called CloseCallback by now, and nothing more may be added to a
  // view that is gone.
  if (IsDestroyed()) return;
  GenerateVoucherBadge();
  for (auto& style : Design().defaultStyleEnvelopeList)
    if (style) GenerateEnvelopes(*style);
  if (auto stamps = GenerateGuaranteedStamps()) {
    gui->SetGameObjectLocalScale(stamps->GetObject(), *Design().guaranteedStamps);
    gui->SetGameObjectPositions(stamps->GetObject(), *Design().guaranteedStamps);
  }
  if (Design().onTimeSale) gui->CreatePrefabObj(timerText_PREFAB, _mainWrapper)->BindData(*Design().onTimeSale);
  if (Design().punchesCard) gui->GenerateImage(*Design().punchesCard, _mainWrapper);
  ReportImpression();
  // Nothing here waits for pictures: the sale is shown as soon as it has been put together.
  Reveal();
}

void SaleBlockPopupController::GenerateSaleBlocks() {
  for (auto& block : Design().buttonBlocks) {
    // Checked again for each block, because the card before it may have closed the sale.
    auto card = IsDestroyed() ? nullptr : gui->CreatePrefabObj(saleBlockGui_PREFAB, _mainWrapper);
    if (!card) return;
    card->SaleBlockData = block;
    OnCreatedSaleBlockPrefab(*card);
  }
}

void SaleBlockPopupController::OnCreatedSaleBlockPrefab(SaleBlockGUI& card) {
  // Subscribed first, as BindData reports a failure before it returns.
  card.OnFailedBindingSaleBlockData.Add(this, &SaleBlockPopupController::CloseCallback);
  card.BindData(*_salePopupPricesInfoProvider, {this, &SaleBlockPopupController::OnClickBuySale});
}

void SaleBlockPopupController::GenerateVoucherBadge() {
  auto& indication = Design().voucherIndication;
  int percent = SalePopupPricesInfoProvider::PercentOfMultiplyingVoucher(_salePopupPricesInfoProvider->Row());
  // A badge needs both a design for it and a percentage above zero. With 50, the placeholder in
  // the design's text becomes "50".
  auto badge = indication && percent > 0 ? gui->CreatePrefabObj(voucherBlueBadage_PREFAB, _mainWrapper) : nullptr;
  if (!badge) return;
  std::string words = Replaced(indication->childText->txt, SalePopupPricesInfoProvider::VOUCHER_INDECATION_FORMAT,
                               ToText(percent, "N0"));
  badge->BindData(*indication, words, indication->endTime);
}

// Takes the style by value, since src is overwritten for each match. Two matching settings draw
// two pictures in the same style. Without a match src is untouched, so the style's own picture is
// drawn if it has one. Without an album, a segment or settings, not even that one is.
void SaleBlockPopupController::GenerateEnvelopes(EnvelopeStyle style) {
  auto& user = *GameState::user;
  if (!user.isAlbumExist || !user.segment || _popupData->albumSetting.empty()) return;
  bool hasMatched = false;
  for (auto& setting : _popupData->albumSetting) {
    if (!RSaleCheckIapPrices::IsForSegment(*setting, user) &&
        !RSaleCheckIapPrices::IsForENP(*setting, user, *_popupData))
      continue;
    style.src = setting->image;
    gui->GenerateImage(style, _mainWrapper);
    hasMatched = true;
  }
  if (!hasMatched && !style.src.empty()) gui->GenerateImage(style, _mainWrapper);
}

}  // namespace DynamicPopups::SalePopup::General::SaleBlockFormat
