// Fills the places in the texts of a sale, "{coins}" and "{price}" among them, from the row chosen for the player.
#pragma once

#include "selling/sales/SaleNames.h"

// A row has a list for each thing that its blocks have. Indexes come from the server.
template <class Value>
std::optional<Value> OfBlock(const std::vector<Value>& list, int block) {
  if (block < 0 || block >= std::ssize(list)) return std::nullopt;
  return list[block];
}

namespace DynamicPopups::SalePopup::General {

class SalePopupPricesInfoProvider {
 public:
  static constexpr const char *COINS_FORMAT = "{coins}", *MULTIPLE_FORMAT = "{MULTIPLE}",
                              *MUTIPLE_PERCENT_FORMAT = "{MUTIPLEPERCENT}", *OLD_COINS_FORMAT = "{OLDVORACOINS}",
                              *PRICE_FORMAT = "{price}", *OLD_PRICE_FORMAT = "{OLDPRICE}",
                              *VIP_POINTS_FORMAT = "{VIPPOINTS}", *VOUCHER_INDECATION_FORMAT = "{{VOUCHERINDECATION}}",
                              *ERROR_FORMAT = "{error}", *ERROR_FORMAT_VOUCHER = "{errorVoucher}";

  explicit SalePopupPricesInfoProvider(SaleValidator validator) : _parnetValidator(std::move(validator)) {}

  // Only the first kind of place that is found is filled. A former amount or price that is none empties the text, and
  // so do VIP points that nobody has told.
  std::string GetTextInfoByReplaceParams(const std::string& text, int block) const;

  std::string GetOriginalVoraCoinsForUI(int block) const;  // the short form where there is one
  std::string GetOriginalVoraCoins(int block) const;
  std::string GetVoraCoinsWas(int block) const;
  std::string GetTotalPrice(int block) const;
  std::string GetVoucherTextInfo(int block) const;  // the former price
  std::string getIapProductID(int block) const;
  double GetVipPoints(int block) const;

  const objectLogic::coinsMultiplePrice& Row() const;  // an empty one while none is chosen
  static bool IsVipPointsAvailable(int block);
  static double VipPointsOf(const objectLogic::coinsMultiplePrice& row, int block);
  // What a voucher adds to what is sold in this row; 0: there is none, or it was used since the row was sent.
  static int PercentOfMultiplyingVoucher(const objectLogic::coinsMultiplePrice& row);
  static std::string ValidateTextInEditor(SALE_TEXT_TYPES type);  // the place that such a text holds

 private:
  std::string FillFirstPlace(const std::string& text, int block) const;

  SaleValidator _parnetValidator;
};

}  // namespace DynamicPopups::SalePopup::General
