/*
 * Takes one block of a sale through its purchase. RequestBuy has PrepareItem fill the validator's
 * current row with the block's price and product, reports the click, and starts the purchase with
 * that same row. What comes of it is reported to the monitor and passed to onEnd; after a success
 * OnBought first brings the sales up to date and looks for a following one.
 */
#include "selling/sales/SalePopupPaymentProcessor.h"

#include "core/log.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/store/UsedVouchers.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/Buy.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/SaleCommands.h"
#include "selling/sales/SalePopupMonitor.h"
#include "selling/sales/SalePopupPricesInfoProvider.h"
#include "selling/sales/validation/SalePopupDataValidatorManager.h"

namespace DynamicPopups::SalePopup::General {

bool SalePopupPaymentProcessor::PrepareItem(const PriceRow& row, int blockIndex, const SalePtr& sale,
                                            Decimal vipFactor) {
  if (!row) return false;
  auto price = OfBlock(row->coinsMultiplePriceItemArray, blockIndex).value_or(nullptr);
  auto product = OfBlock(row->IAPArray, blockIndex).value_or(nullptr);
  // The block must be in all three arrays. The test comes before the first write, so a refused row
  // is left unchanged.
  if (!price || !product || !OfBlock(row->voraCoinsStrArray, blockIndex)) return false;
  // The row is shared by all its blocks, so these fields hold the block that was prepared last: a
  // purchase of block 1 after block 0 overwrites them.
  row->pupupID = sale->popupKey;
  row->vipMultiplier = vipFactor;
  row->localizedPriceString = price->localizedPriceString;
  row->currency = price->currency;
  row->priceAtCurrency = price->priceAtCurrency;
  row->currencySymbol = price->currencySymbol;
  row->priceIndex = blockIndex;
  row->type = NameOf(objectLogic::StoreType::popup);
  row->IAP = product;
  return true;
}

void SalePopupPaymentProcessor::RequestBuy(int blockIndex, const SaleValidator& validator, const SalePtr& sale,
                                           Action<PaymentStatus> onEnd) {
  PriceRow row = validator ? validator->CurrCoinsMultiplePriceData : nullptr;
  if (!row || !PrepareItem(row, blockIndex, sale, validator->VipFactor)) {
    // The caller hears of a purchase that could not start just as of one that failed.
    onEnd(PaymentStatus::failed);
    return UIlogic::TellOfRefusal();
  }
  // Set before the first report and the purchase, since both use this row.
  row->vouchers = objectLogic::FirstRunning(GameState::user->vouchers);

  auto prices = validator->SalePopupPricesProvider();
  auto report = [=](PopupMonitorActionID action) { SalePopupMonitor::EmitMonitorPopup(action, sale, row, prices); };
  report(PopupMonitorActionID::CLICK);
  Buy({.start =
           [=](IAPManager& store) {
             return store.buyCoinsMultiple(row, row->IAP, prices->GetOriginalVoraCoins(blockIndex));
           },
       .isSoldOnce = sale->isOneTimeSale || sale->rapidSalePopupData,
       .onBought =
           [=](const IAPManager::Answer&) {
             report(PopupMonitorActionID::BUY);
             Guard("following up a sale", [&] { OnBought(sale); });
             onEnd(PaymentStatus::succeded);
           },
       .onFailed =
           [=] {
             log::logMsg(LogLevel::Log, "SalePopupPaymentProcessor Purchase canceled");
             report(PopupMonitorActionID::CANCEL);
             onEnd(PaymentStatus::failed);
           }});
}

void SalePopupPaymentProcessor::OnBought(const SalePtr& sale) {
  DynamicPopupManager::RevalidatePopupData(sale->PopupKey());
  DynamicPopupManager::ClearFromPopupsIfOneTimeSale(sale);
  // The keys of the next stage are in the bought sale, so it is passed on even if the step above
  // has taken it from the pop-ups.
  New<CheckForNextSaleCommand>()->With(sale).Execute();
}

}  // namespace DynamicPopups::SalePopup::General
