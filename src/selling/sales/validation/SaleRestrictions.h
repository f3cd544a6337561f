// What a sale has to pass before it is shown. Some of the restrictions also prepare it: they choose the player's row of
// prices, and set the end of a sale that comes and goes.
#pragma once

#include "selling/sales/SaleNames.h"

namespace objectLogic {
struct User;
}

namespace DynamicPopups::SalePopup::General {

namespace Abstracts {

class SaleDataValidator {
 public:
  enum class Verdict { Passed, Restricted, Failed };
  using Manager = SalePopupDataValidatorManager;
  using Sale = objectLogic::SalePopup;
  using User = objectLogic::User;

  virtual ~SaleDataValidator() = default;
  virtual Verdict StartValidation(Manager& manager, Sale& sale, const User* user) const = 0;

 protected:
  static Verdict FailedCallback(const std::string& text);  // logs it
};

}  // namespace Abstracts
using Abstracts::SaleDataValidator;

// For another club, or for poorer players.
class RSaleCheckClub : public SaleDataValidator {
 public:
  Verdict StartValidation(Manager& manager, Sale& sale, const User* user) const override;
  static bool IsRestricted(const Sale& sale, const User* user);
};

// Chooses the row of prices.
class RSaleCheckIapPrices : public SaleDataValidator {
 public:
  Verdict StartValidation(Manager& manager, Sale& sale, const User* user) const override;

  static std::optional<float> getClientENP(const User* user, const Sale& sale);  // what the player is expected to pay
  static bool IsForSegment(const objectLogic::AlbumSetting& setting, const User& user);
  static bool IsForENP(const objectLogic::AlbumSetting& setting, const User& user, const Sale& sale);
  static PriceRow FindRowByENP(const Sale& sale, const User& user);  // the last one that fits
  static PriceRow FindDefaultRow(const Sale& sale);
  static bool HasPrice(const objectLogic::coinsMultiplePrice& row);
  static Decimal VipFactorOf(const User& user);
  static void FillPrices(Sale& sale);
};

// Puts back the prices from before a discount.
class RestrictionsSaleCheckUnityVoucher : public SaleDataValidator {
 public:
  Verdict StartValidation(Manager& manager, Sale& sale, const User* user) const override;
};

// Over, or resting between two runs.
class RSaleEndDate : public SaleDataValidator {
 public:
  static constexpr const char* REPETITIVE_SALE_KEY = "REPETITIVE_SALE_{0}";
  Verdict StartValidation(Manager& manager, Sale& sale, const User* user) const override;

 private:
  static bool IsRestrictedForRepetetiveSale(SalePopupTimer& timer, const std::string& popupKey);
};

class SalePopupRestrictionsManager {
 public:
  // True when it is not to be shown. All of them run, unless one fails.
  static bool CheckRestrictions(SalePopupDataValidatorManager& manager, objectLogic::SalePopup& sale);
  // For one that was valid: its time has passed, or the player has another club or more coins by now.
  static bool IsOver(SalePopupDataValidatorManager& manager, objectLogic::SalePopup& sale);
};

}  // namespace DynamicPopups::SalePopup::General
