/*
 * Takes a sale from validation through display and purchase to its closing. initPopup hands the
 * sale to the validator, whose answer reaches OnFinishedValidation; that stores the sale, its
 * validator and its prices, which the later steps rely on. GeneratedSaleView then has the
 * generator build the structure and adds its own elements when the generator reports back. A
 * purchase locks the view until its result arrives, and that result also decides whether the view
 * closes after the next child pop-up ends.
 */
#include "selling/sales/views/SalePopupStructure.h"

#include "core/log.h"
#include "selling/purchase/PurchasePopup.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/Neighbours.h"
#include "selling/sales/SalePopupMonitor.h"
#include "selling/sales/SalePromotion.h"
#include "selling/sales/SaleService.h"
#include "selling/sales/validation/SalePopupDataValidatorManager.h"
#include "ui/PopupManager.h"

namespace DynamicPopups::SalePopup::General {

REGISTER_COMPONENT(SalePopupStructure);
REGISTER_COMPONENT(GeneratedSaleView);

namespace {

// The validator's sale becomes what the server has described last. Its prices are fresh already, where there are any.
void TakeNews(objectLogic::SalePopup& kept, const objectLogic::SalePopup& fresh) {
  // Set aside first, because the next line overwrites the whole sale. If the kept sale has prices
  // they survive; if its list is empty, the fresh sale's list is used.
  auto prices = kept.coinsMultiplePrice.empty() ? fresh.coinsMultiplePrice : kept.coinsMultiplePrice;
  kept = fresh;
  kept.coinsMultiplePrice = prices;
}

}  // namespace

// ---- Opening

void SalePopupStructure::initPopup(const AnyData& data) {
  PopupBasicStructure::initPopup(data);
  SalePtr sale = data.As<objectLogic::SalePopup>();
  if (!sale) return CloseCallback();
  try {
    DynamicPopupManager::TryUpdateValidatePopup(sale);
    DynamicPopupManager::ValidatePopup(sale, [&](SaleValidatorFinishedTypes result, SalePtr valid) {
      // TakeNews writes into the validator's own sale, so the view and the validator go on with
      // one object. Without a valid sale this stays null, and OnFinishedValidation closes the
      // view.
      SalePtr kept = valid ? DynamicPopupManager::GetPopupValidator(valid->PopupKey())->PopupData : nullptr;
      if (kept) TakeNews(*kept, *sale);
      OnFinishedValidation(kept, result);
    });
  } catch (const std::exception& error) {
    log::Error("SalePopupStructure BindData failed - " + ExceptionText(error));
    CloseCallback();
  }
}

void SalePopupStructure::OnFinishedValidation(const SalePtr& sale, SaleValidatorFinishedTypes result) {
  if (result != SaleValidatorFinishedTypes::SUCCESS || !sale) {
    log::logMsg(LogLevel::Log,
                "OnFinishedValidation failed, popupDesign is null or Validation failed: " + GetPopupKeyName());
    return CloseCallback();
  }
  _popupData = sale;
  _salePopupDataValidatorManager = DynamicPopupManager::GetPopupValidator(sale->PopupKey());
  if (!_salePopupDataValidatorManager) {
    log::Error("SalePopupStructure - The variable _salePopupDataValidatorManager is null for popupKey " +
               sale->PopupKey() + ".");
    return CloseCallback();
  }
  _salePopupPricesInfoProvider = _salePopupDataValidatorManager->SalePopupPricesProvider();
}

// ---- Buying

void SalePopupStructure::OnClickBuySale(int blockIndex) {
  // The exchange sets the flag and tests its old value in one step, so a second tap is dropped
  // until OnPaymentProcessCompleted clears it. The sale is tested first: without one the flag
  // stays unset.
  if (!_popupData || std::exchange(_isBuying, true)) return;
  ToggleBuyButtons(false);
  // Only ever turned on here: a sale already marked as coming from the news feed keeps its mark
  // even if the feed is no longer displayed.
  if (!_popupData->isFromNewsFeed) _popupData->isFromNewsFeed = PopupManager::IsPopupDisplaying("NEWS_FEED_POPUP");
  DynamicPopupManager::RequestBuyDynamicPopup(blockIndex, _salePopupDataValidatorManager, _popupData,
                                              {this, &SalePopupStructure::OnPaymentProcessCompleted});
}

void SalePopupStructure::OnPaymentProcessCompleted(PaymentStatus status) {
  _isBuying = false;
  ToggleBuyButtons(true);
  if (status == PaymentStatus::succeded && IsProgressiveSale(_popupData)) ShowSuccessor();
  // Read by ClosesAfterChild when the next child pop-up ends. A failed payment without a request
  // to wait gives true, and the view stays open; success, or a failure that tells to wait, gives
  // false, and the view may close.
  _isDeclined = status == PaymentStatus::failed && !PurchasePopup::TellsToWait();
}

// A promo decides alone when there is one: if it lacks the indicator or an id, the sale is not
// progressive, even with progressiveSale filled in. Only a sale without a promo is judged by that
// field.
bool SalePopupStructure::IsProgressiveSale(const SalePtr& sale) {
  if (!sale) return false;
  if (sale->promo) return sale->promo->popupByPromoIndicator && !sale->promo->id.empty();
  return !sale->progressiveSale.empty();
}

// Under the same key the server has the step at which the player stands now. Its own key may have brought it already.
void SalePopupStructure::ShowSuccessor() const {
  // The callback captures the sale and not the view, since the view may have closed by the time
  // the list arrives.
  SaleService::Instance().GetPopupObjectList(_popupData, [before = _popupData](const SaleService::Popups& fetched) {
    for (auto& envelope : fetched) {
      auto next = envelope->As<objectLogic::SalePopup>();
      if (!next) continue;
      SaleService::OnProgressiveSaleResponse(before, next);
      // A step with the same key is shown in any case, as it replaces the one just bought. A step
      // with another key is skipped if it is on offer already, so it doesn't come up twice.
      if (next->PopupKey() != before->PopupKey() && DynamicPopupManager::IsOffered(next)) continue;
      DynamicPopupManager::RequestShowDynamicPopup(next, PopupManagerType::General, SHOW_POPUP_STATE::ADD_AND_SHOW);
    }
  });
}

// ---- Its end

void SalePopupStructure::onChildPopupEnd() {
  if (ClosesAfterChild()) CloseCallback();
}

void SalePopupStructure::InvokeTimerEnded() {
  neighbours::tellNewsFeedOfEndedSale(_popupData);
}

// ---- Generated views

void GeneratedSaleView::OnFinishedValidation(const SalePtr& sale, SaleValidatorFinishedTypes result) {
  SalePopupStructure::OnFinishedValidation(sale, result);
  // The base closes the view when validation failed or the sale is null. Stopping here keeps the
  // next line from reading such a sale.
  if (IsDestroyed()) return;
  _design = sale->popupDesign;
  _design ? GenerateUI() : CloseCallback();
}

void GeneratedSaleView::GenerateUI() {
  GetObject().name = "(SALE) - " + _popupData->popupKey;
  gui = Get<DynamicPopupGuiGenerator>();
  // The handlers are added before BindData starts the generator, so that a report made during that
  // call is not missed.
  gui->OnClickedCloseButton.Add(this, &GeneratedSaleView::CheckForAboutToClose);
  gui->OnFailedGeneratingStructureUI.Add(this, &GeneratedSaleView::GiveUp);
  gui->OnFinishedGeneratingStructureUI.Add(this, &GeneratedSaleView::BuildOrClose);
  _mainWrapper = gui->popupMainImage->GetObject();
  _design->PopupId = _popupData->popupKey;
  gui->BindData(_design.Get());
}

// Check marks are asked for only after Build has succeeded, because their answer draws onto the
// wrapper that the view is built on. When Guard returns false the view closes instead of staying
// half built.
void GeneratedSaleView::BuildOrClose() {
  if (!Guard("building a sale", [this] { Build(); })) return CloseCallback();
  if (!Design().buyXGetY.empty())
    SalePromotion::AskForCheckMarks(_popupData->promo, {this, &GeneratedSaleView::ShowCheckMarks});
}

void GeneratedSaleView::ShowCheckMarks(int count) {
  // The count goes down only for marks that exist. With a count of 2 and the marks A, null, B, C,
  // it draws A and B: the null leaves the count alone, and C finds it at 0.
  for (auto& mark : Design().buyXGetY)
    if (mark && count-- > 0) gui->GenerateImage(*mark, _mainWrapper);
}

// Gives null when the design has no place for stamps or the promo yields none, so callers must
// test the result.
Ref<SalePopupGuaranteedStampUi> GeneratedSaleView::GenerateGuaranteedStamps() {
  auto stamps = SalePromotion::ChooseStamps(_popupData->promo);
  auto row = Design().guaranteedStamps && !stamps.empty() ? gui->CreatePrefabObj(guaranteedStamps_PREFAB, _mainWrapper)
                                                          : nullptr;
  if (row) row->SetStampsImages(stamps);
  return row;
}

void GeneratedSaleView::ReportImpression() const {
  SalePopupMonitor::EmitMonitorPopup(PopupMonitorActionID::IMPRESSION, _popupData,
                                     _salePopupDataValidatorManager->CurrCoinsMultiplePriceData,
                                     _salePopupPricesInfoProvider);
}

void GeneratedSaleView::Reveal() {
  gui->TurnOnWrapper();
  _finishedBindingData = true;
}

// The question comes up only if the design has one, it is active and the view has the pop-up to
// show it; otherwise the close button closes at once.
void GeneratedSaleView::CheckForAboutToClose() {
  auto& question = Design().areYouSureMsg;
  if (!question || !question->active || !areYouSurePopup) return CloseCallback();
  areYouSurePopup->OnConfirmed = {this, [this] { gui->CloseWrapperAnimation({}); }};
  areYouSurePopup->OnClickedCloseBtn = {this, &GeneratedSaleView::CloseCallback};
  areYouSurePopup->InitOnceAndOpen(question->subText, question->closeBtnTxt, question->rightBtnTxt);
}

// One that stays, as a page of the news feed does, keeps its size too.
void GeneratedSaleView::onChildPopupEnd() {
  // CloseCallback is handed to the animation as its follow-up, where the base closes directly.
  if (ClosesAfterChild() && gui) gui->CloseWrapperAnimation({this, &GeneratedSaleView::CloseCallback});
}

}  // namespace DynamicPopups::SalePopup::General
