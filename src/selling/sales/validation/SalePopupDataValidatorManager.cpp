/*
 * Runs a sale through the restrictions and remembers a success, so that later calls are answered
 * without another full run. The restrictions write the chosen row and the VIP factor into this
 * object, and DoReset empties them before a full run and after a failed one. Fresh prices and a
 * newly added voucher rework the row on their own, without a full validation.
 */
#include "selling/sales/validation/SalePopupDataValidatorManager.h"

#include "core/log.h"
#include "records/GameState.h"
#include "records/sales/DynamicPopup.h"
#include "selling/sales/SalePopupPricesInfoProvider.h"
#include "selling/sales/validation/SaleRestrictions.h"

namespace DynamicPopups::SalePopup::General {

SaleValidatorFinishedTypes SalePopupDataValidatorManager::ValidatePopupData(SalePtr sale) {
  // Once a validation has succeeded, a null sale gets SUCCESS here without any check.
  if (_isBeenValidatedSucessfully && !(sale && SalePopupRestrictionsManager::IsOver(*this, *sale)))
    return SaleValidatorFinishedTypes::SUCCESS;
  DoReset();
  if (!sale) log::Error("(SalePopupDataValidator): saleData");
  if (!sale || SalePopupRestrictionsManager::CheckRestrictions(*this, *sale)) {
    DoReset();
    return SaleValidatorFinishedTypes::FAILED;
  }
  PopupData = sale;
  _isBeenValidatedSucessfully = true;
  objectLogic::DynamicPopup::OnVoucherAdded.AddOnly(this, &SalePopupDataValidatorManager::OnVoucherAdded);
  log::logMsg(LogLevel::Log, sale->popupKey + " Sale popup data is completely valid!");
  return SaleValidatorFinishedTypes::SUCCESS;
}

void SalePopupDataValidatorManager::DoReset() {
  PopupData = nullptr;
  CurrCoinsMultiplePriceData = nullptr;
  VoucherDiscountoldPrice.clear();
  VipFactor = 1;
}

void SalePopupDataValidatorManager::RefreshPrices(const SalePtr& fresh) {
  if (fresh->coinsMultiplePrice.empty()) return;
  // The price check clears the row before it chooses, so the old one is held here and put back if
  // no fresh row passes. The verdict starts as Failed, so a check that does not finish counts as
  // one.
  PriceRow kept = CurrCoinsMultiplePriceData;
  auto* user = GameState::user.get();
  auto verdict = SaleDataValidator::Verdict::Failed;
  Guard("choosing a sale's fresh prices",
        [&] { verdict = RSaleCheckIapPrices().StartValidation(*this, *fresh, user); });
  if (verdict != SaleDataValidator::Verdict::Passed) {
    CurrCoinsMultiplePriceData = kept;
    return;
  }
  // Works on the row that was just chosen, so it has to follow the price check.
  RestrictionsSaleCheckUnityVoucher().StartValidation(*this, *fresh, user);
  // The validation after a purchase must not go back to the old ones under a view that stays open.
  if (PopupData) PopupData->coinsMultiplePrice = fresh->coinsMultiplePrice;
}

void SalePopupDataValidatorManager::OnVoucherAdded() {
  VoucherDiscountoldPrice.clear();
  if (PopupData) RestrictionsSaleCheckUnityVoucher().StartValidation(*this, *PopupData, GameState::user.get());
}

SalePrices SalePopupDataValidatorManager::SalePopupPricesProvider() {
  return std::make_shared<SalePopupPricesInfoProvider>(shared_from_this());
}

}  // namespace DynamicPopups::SalePopup::General
