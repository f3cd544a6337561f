/*
 * Builds a sale out of separate parts and keeps it hidden until its necessary pictures have
 * arrived. A time limit starts first, then the smaller pictures are fetched ahead, and then the
 * base's GenerateUI runs. Build adds the badges, pictures, buttons and texts. Two counters decide
 * when to reveal: one goes up for each picture asked for, the other for each one that came. A
 * picture that fails, or the time limit, gives the sale up instead. Envelopes are either drawn on
 * the wrapper or, for a sale with extras, handed to the buttons of their blocks.
 */
#include "selling/sales/views/SalePopupPrefabController.h"

#include "core/log.h"
#include "network/FetchFile.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/ManagerSettingsUnity.h"
#include "records/sales/StampOffers.h"
#include "records/store/UsedVouchers.h"
#include "selling/sales/Neighbours.h"
#include "selling/sales/SalePopupPricesInfoProvider.h"
#include "selling/sales/validation/SalePopupDataValidatorManager.h"
#include "selling/sales/validation/SaleRestrictions.h"

namespace DynamicPopups::SalePopup::General {

REGISTER_COMPONENT(SalePopupPrefabController);

namespace {

template <class Style>
Style WithPicture(Style style, const std::string& address) {
  // The style is a copy, so the address doesn't reach the shared design, whose own src is still
  // needed as the fallback in EnvelopesBySegment.
  style.src = address;
  return style;
}

void Complain(const std::string& text, LogLevel level = LogLevel::Error) {
  log::logMsg(level, "SalePopupPrefabController - " + text);
}

}  // namespace

void SalePopupPrefabController::GenerateUI() {
  // The limit is set before any picture is asked for, so it covers the fetching ahead as well as
  // the building.
  After(objectLogic::ManagerSettingsUnity::Current().TimeOutSalePopupImageDownload, this,
        {this, &SalePopupPrefabController::OnImagesTimedOut});
  if (IsDestroyed()) return;
  FetchImagesAhead();
  GeneratedSaleView::GenerateUI();
  CheckForAutoClose(SALE_POPUP_NAME);
}

// Else they would come after the large one, and maybe too late.
void SalePopupPrefabController::FetchImagesAhead() const {
  auto& images = _popupData->percentageImages;
  // A set, so an address used by several styles is fetched once. Envelopes join it only when they
  // go by price, the same choice that CheckEnvelopeStyle makes later.
  std::set<std::string> addresses(images.begin(), images.end());
  if (GameState::user->isAlbumExist && !HasEnvelopesBySegment())
    for (auto& envelope : EnvelopesByPrice()) addresses.insert(envelope.src);
  for (auto& address : addresses)
    if (!address.empty()) FetchAhead(address);
}

void SalePopupPrefabController::Build() {
  // The call at the end of Build settles this extra count. With two percentage pictures and one
  // envelope the counter reaches 4, and the sale shows after three arrivals and the end of Build,
  // in whatever order they come. Without pictures it is 1, and the sale shows at the end of Build.
  ++callbackCounter;  // for the building: a picture that is there at once doesn't show the sale without the others
  GenerateVoucherBadge();
  if (auto stamps = GenerateGuaranteedStamps()) stamps->BindData(*Design().guaranteedStamps);
  GenerateTimer();
  if (!_popupData->isExtras && Design().punchesCard && punchesCard_PREFAB)
    gui->CreatePrefabObj(punchesCard_PREFAB, _mainWrapper)->BindData(*Design().punchesCard);
  CheckForPercentageImages();
  auto envelopes = CheckEnvelopeStyle(_popupData->isExtras);
  // A picture may report its failure within the call that asked for it, and the sale may then be
  // gone already.
  if (IsDestroyed()) return;
  GenerateSaleButtons(envelopes);
  ReportImpression();
  RevealAfterTheLast();
}

// ---- Badges and the countdown

void SalePopupPrefabController::GenerateVoucherBadge() {
  auto& row = _salePopupDataValidatorManager->CurrCoinsMultiplePriceData;
  auto& indication = Design().voucherIndication;
  // The voucher must belong to the current price row and not be used up. A percentage below 1
  // shows no badge either.
  if (!row || !row->activePopupVoucher || IsUsedUp(*row->activePopupVoucher) || !indication) return;
  _voucherPrecentValue = row->activePopupVoucher->percentMoreUI;
  if (_voucherPrecentValue < 1) return;
  // The design chooses between two looks, but the end of the countdown comes from the voucher, not
  // from the design.
  if (auto badge = gui->CreatePrefabObj(indication->onTopVoucher ? freeOnTopVoucher_PREFAB : voucherIndcation_PREFAB,
                                        _mainWrapper))
    badge->BindData(*indication, Format("{0:N0}<size=60%>%", _voucherPrecentValue), row->activePopupVoucher->endDate);
}

void SalePopupPrefabController::GenerateTimer() {
  auto& design = Design().onTimeSale;
  auto timer = design ? gui->CreatePrefabObj(design->isWhiteColor ? timerWhite_PREFAB : timerBlack_PREFAB, _mainWrapper)
                      : nullptr;
  if (!timer) return;
  // Added before the binding, so that an end reported while the timer is being bound isn't missed.
  timer->OnTimerEnded.Add(this, [this] { InvokeTimerEnded(); });
  timer->BindData(*design);
}

// ---- Pictures

void SalePopupPrefabController::CheckForPercentageImages() {
  auto& addresses = _popupData->percentageImages;
  auto& styles = Design().percentageImagesStyleList;
  if (addresses.empty()) return Complain("The list percentageImages is null", LogLevel::Log);
  if (styles.empty()) return Complain("The list percentageImagesStyleList is null", LogLevel::Log);
  // Addresses and styles are paired by position, so with unequal lists there is no telling which
  // belongs to which, and none is drawn. An empty list is only logged as a message, since a sale
  // can do without these pictures.
  if (addresses.size() != styles.size())
    return Complain(
        "The URL amount in percentageImages is different from the styles amount in percentageImagesStyleList");
  for (size_t i = 0; i < styles.size(); ++i) {
    auto image = styles[i] ? GenerateNecessaryImage(WithPicture(*styles[i], addresses[i])) : nullptr;
    if (image) image->GetObject().name = "PercentageImage";
  }
}

// For a sale with extras the envelopes are returned, and GenerateSaleButtons places them.
// Otherwise they are drawn here and the result is empty, so that they don't appear twice.
SalePopupPrefabController::Envelopes SalePopupPrefabController::CheckEnvelopeStyle(bool isExtras) {
  if (!GameState::user->isAlbumExist || Design().defaultStyleEnvelopeList.empty()) return {};
  auto envelopes = HasEnvelopesBySegment() ? EnvelopesBySegment() : EnvelopesByPrice();
  if (isExtras) return envelopes;
  for (auto& envelope : envelopes) GenerateNecessaryImage(envelope);
  return {};
}

bool SalePopupPrefabController::HasEnvelopesBySegment() const {
  return GameState::user->segment && !_popupData->albumSetting.empty();
}

// Envelopes for the segment's very name are drawn in any case. The others belong to the blocks in their order.
SalePopupPrefabController::Envelopes SalePopupPrefabController::EnvelopesBySegment() {
  // Only the first style counts on this path, and its own priceIndex is overwritten below.
  if (!Design().defaultStyleEnvelopeList.front()) return {};
  auto& style = *Design().defaultStyleEnvelopeList.front();
  Envelopes envelopes;
  bool hasDrawn = false;
  for (auto& setting : _popupData->albumSetting) {
    if (RSaleCheckIapPrices::IsForSegment(*setting, *GameState::user)) {
      GenerateNecessaryImage(WithPicture(style, setting->image));
      hasDrawn = true;
    } else if (RSaleCheckIapPrices::IsForENP(*setting, *GameState::user, *_popupData)) {
      envelopes.push_back(WithPicture(style, setting->image));
    }
  }
  // The style's own picture stands in only when no setting matched in either way.
  if (envelopes.empty() && !hasDrawn && !style.src.empty()) envelopes.push_back(style);
  // Numbered from 1, as GenerateSaleButtons expects. If the first setting names the segment and
  // the next two match by IsForENP, the first is drawn at once and the others get 1 and 2, for the
  // blocks 0 and 1.
  for (int block = 0; auto& envelope : envelopes) envelope.priceIndex = ++block;
  return envelopes;
}

SalePopupPrefabController::Envelopes SalePopupPrefabController::EnvelopesByPrice() const {
  auto& row = _salePopupDataValidatorManager->CurrCoinsMultiplePriceData;
  auto& bands = GameState::user->albumPaymentSettings;
  Envelopes envelopes;
  for (auto& style : Design().defaultStyleEnvelopeList) {
    // priceIndex counts from 1 and the products from 0, so 1 means the first product. An index
    // below 1 or without a product skips the style.
    auto product = row && style && style->priceIndex >= 1
                       ? OfBlock(row->IAPArray, style->priceIndex - 1).value_or(nullptr)
                       : nullptr;
    if (!product) continue;
    // Both ends belong to a band and the first match wins: a price of 10 takes the band 5 to 10
    // even if 10 to 20 follows. A band with neither an envelope nor a package gives no picture,
    // and later bands aren't tried.
    auto band = std::ranges::find_if(
        bands, [&](auto& each) { return each && each->from <= product->priceUSD && product->priceUSD <= each->to; });
    if (band == bands.end() || ((*band)->envelopeId < 1 && (*band)->envelopePackageId < 1)) continue;
    envelopes.push_back(WithPicture(*style, (*band)->img));
  }
  return envelopes;
}

Ref<DynamicImageUI> SalePopupPrefabController::GenerateNecessaryImage(const ImageData& design) {
  if (IsDestroyed()) return nullptr;
  // Counted before the request, because the answer may come within the call. Counting afterwards
  // could let the two counters meet too early.
  ++callbackCounter;
  return gui->GenerateImage(design, _mainWrapper, {this, &SalePopupPrefabController::OnNecessaryImage});
}

void SalePopupPrefabController::OnNecessaryImage(const DownloadedResponseDataObject& outcome) {
  // A failed picture isn't counted as arrived, so the counters can't meet and reveal a sale that
  // was given up.
  if (!outcome.isDownloaded) {
    Complain("The image url - " + outcome.imageData.src + " was not downloaded from the server");
    return GiveUp();
  }
  RevealAfterTheLast();
}

void SalePopupPrefabController::RevealAfterTheLast() {
  // Each arrival and the end of Build must call this exactly once. An extra call would show the
  // sale early, a missing one would leave it to the time limit.
  if (++downloadedCounter == callbackCounter) Reveal();
}

void SalePopupPrefabController::OnImagesTimedOut() {
  // The wait may still run out after the sale is ready, and must then change nothing.
  if (_finishedBindingData) return;
  Complain("The popup " + Name() + " get timeout before download all the images.");
  GiveUp();
}

// ---- The blocks

void SalePopupPrefabController::GenerateSaleButtons(const Envelopes& envelopes) {
  for (auto& block : Design().buttonBlocks) {
    auto button = GenerateSaleButton(*block);
    auto extras = button ? button->Get<DynamicExtraButtonUI>() : nullptr;
    // Block 0 takes the envelope with the priceIndex 1. For a sale without extras the list is
    // empty, so nothing is found.
    auto envelope = std::ranges::find(envelopes, block->blockIndex + 1, &EnvelopeStyle::priceIndex);
    if (extras) extras->SetPunches();
    if (extras && envelope != envelopes.end()) extras->SetAvailablePrize(*envelope);
    // The texts don't depend on the button: a block without one still gets them.
    for (auto& text : block->blockTexts)
      if (text) GenerateBlockText(*text, block->blockIndex, extras);
  }
}

Ref<SaleDynamicBtn> SalePopupPrefabController::GenerateSaleButton(const SaleBlock& block) {
  auto made =
      block.btnUIData ? gui->CreatePrefabObj(gui->GetBtnTemplatePrefab(_popupData->isExtras), _mainWrapper) : nullptr;
  auto button = made ? made->Get<SaleDynamicBtn>() : nullptr;
  if (!button) return nullptr;
  // A copy, so that isExtras isn't written into the block's design.
  ButtonActionStructure design = *block.btnUIData;
  design.isExtras = _popupData->isExtras;
  button->GetObject().name = Format("BuyButton{0}", block.blockIndex);
  button->BindData(design);
  button->SetChildTextByParam(*_salePopupPricesInfoProvider, block.blockIndex);
  // The index is captured by value, since the block is only a reference for the length of this
  // call.
  button->OnButtonClick.Add(this, [this, index = block.blockIndex] { OnClickBuySale(index); });
  _saleButtons.push_back(button);
  return button;
}

void SalePopupPrefabController::GenerateBlockText(const SalePopupText& design, int blockIndex,
                                                  const Ref<DynamicExtraButtonUI>& extras) {
  if (design.textType == SALE_TEXT_TYPES::NONE) return;
  // With extras, the VIP points go into the button's own widget. If the block has no such button,
  // they are left out rather than drawn loose on the wrapper.
  if (_popupData->isExtras && design.textType == SALE_TEXT_TYPES::VIP_POINTS) {
    if (extras) extras->SetVipWidget(*_salePopupPricesInfoProvider, blockIndex);
    return;
  }
  auto text = gui->CreatePrefabObj(GetUiByType(design.textType), _mainWrapper);
  if (!text) return;
  text->BindData(design);
  text->InjectController(*this);
  text->SetTextType(design.textType);
  text->SetTextByParam(*_salePopupPricesInfoProvider, blockIndex);
}

Ref<SaleDynamicText> SalePopupPrefabController::GetUiByType(SALE_TEXT_TYPES type) const {
  auto found = std::ranges::find(dynamicTextDatas, type, &DynamicTextData::TextType);
  // A type without an entry gives null, and GenerateBlockText leaves out a text for which no
  // object was made.
  return found == dynamicTextDatas.end() ? nullptr : found->DynamicTextUI;
}

void SalePopupPrefabController::ToggleBuyButtons(bool areOn) {
  for (auto& button : _saleButtons) button->SetInteractable(areOn);
}

// ---- Closing

void SalePopupPrefabController::CheckForAboutToClose() {
  _popupData->shouldGoToNewsFeedIfClosed == true ? CloseAndSendToNewsFeed() : GeneratedSaleView::CheckForAboutToClose();
}

// The sale is handed over before the closing starts, while the view still holds its data.
void SalePopupPrefabController::CloseAndSendToNewsFeed() {
  Guard("handing a sale to the news feed", [this] { neighbours::addSaleToNewsFeed(_popupData); });
  CloseCallback();
}

}  // namespace DynamicPopups::SalePopup::General
