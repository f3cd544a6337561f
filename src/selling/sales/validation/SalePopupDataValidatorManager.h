// Decides whether one sale may be shown, and keeps what was worked out on the way: the player's row and VIP factor.
#pragma once

#include "selling/sales/SaleNames.h"

namespace DynamicPopups::SalePopup::General {

class SalePopupDataValidatorManager : public Living,
                                      public std::enable_shared_from_this<SalePopupDataValidatorManager> {
 public:
  SalePtr PopupData;  // none after a failure
  PriceRow CurrCoinsMultiplePriceData;
  Decimal VipFactor = 1;

  std::vector<std::string> VoucherDiscountoldPrice;  // the views would show these; nothing fills them

  // Once valid, it stays so with the sale that it has, until that is over or it is reset.
  SaleValidatorFinishedTypes ValidatePopupData(SalePtr sale);
  void ResetValidation() { _isBeenValidatedSucessfully = false; }
  void SetCurrentPopupDataToArg(SalePtr sale) { PopupData = std::move(sale); }
  void RefreshPrices(const SalePtr& fresh);  // takes the player's row of it, if that has prices
  SalePrices SalePopupPricesProvider();

 private:
  void DoReset();
  void OnVoucherAdded();

  bool _isBeenValidatedSucessfully = false;
};

}  // namespace DynamicPopups::SalePopup::General
