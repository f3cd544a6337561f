/*
 * Answers what a block of a sale costs, gives and used to cost, and puts those answers into the
 * sale's texts. Each answer is read afresh from the row that the validator holds at that moment,
 * so validation has to choose a row first. Until then the lookups find empty lists and give their
 * fallback values: "0" for coins, "{error}" for a price or product, 0 for VIP points. The former
 * price comes from the validator's own list and not from the row.
 */
#include "selling/sales/SalePopupPricesInfoProvider.h"

#include "core/Replaced.h"
#include "core/log.h"
#include "records/sales/DynamicPopup.h"
#include "records/store/UsedVouchers.h"
#include "selling/sales/validation/SalePopupDataValidatorManager.h"
#include "shell/startup/GameManager.h"

namespace DynamicPopups::SalePopup::General {
namespace {

using Texts = std::vector<std::string>;

// The index decides, not the content: an empty short form at this index still wins over the full
// one. With short forms {"1K"} and full forms {"1000", "2000"}, block 1 gives "2000"; block 2 is
// in neither list, so it is logged and gives "0".
std::string CoinsOf(const Texts& shortForms, const Texts& fullForms, int block, const char* complaint) {
  if (auto coins = OfBlock(shortForms, block)) return *coins;
  if (auto coins = OfBlock(fullForms, block)) return *coins;
  log::Error(complaint, "SalePopupPricesInfoProvider", Format("there is no block {0}", block));
  return "0";
}

}  // namespace

// A missing former price comes back as "{errorVoucher}", and finding that here drops the whole
// text. The plain "{error}" of a missing price is let through and stays visible.
std::string SalePopupPricesInfoProvider::GetTextInfoByReplaceParams(const std::string& text, int block) const {
  std::string filled = FillFirstPlace(text, block);
  return log::Contains(filled, ERROR_FORMAT_VOUCHER) ? "" : filled;
}

// The order of the checks decides which kind of place is filled when a text holds several.
std::string SalePopupPricesInfoProvider::FillFirstPlace(const std::string& text, int block) const {
  auto has = [&](const char* place) { return text.find(place) != text.npos; };
  // The two are compared as texts, so "70" before and "70" now empties the line, since there is no
  // change to boast of.
  auto former = [&](const char* place, const std::string& was, const std::string& now) {
    return was == now ? "" : Replaced(text, place, was);
  };
  auto& user = GameState::user;
  if (has(COINS_FORMAT)) return Replaced(text, COINS_FORMAT, GetOriginalVoraCoinsForUI(block));
  if (has(MULTIPLE_FORMAT)) return Replaced(text, MULTIPLE_FORMAT, ToText(user->GetVoucherMultipleRate(), "N0"));
  if (has(MUTIPLE_PERCENT_FORMAT))
    return Replaced(text, MUTIPLE_PERCENT_FORMAT, ToText(user->GetVoucherMultiplePercent(), "N0"));
  if (has(OLD_COINS_FORMAT)) return former(OLD_COINS_FORMAT, GetVoraCoinsWas(block), GetOriginalVoraCoinsForUI(block));
  if (has(PRICE_FORMAT)) return Replaced(text, PRICE_FORMAT, GetTotalPrice(block));
  if (has(OLD_PRICE_FORMAT)) return former(OLD_PRICE_FORMAT, GetVoucherTextInfo(block), GetTotalPrice(block));
  // Whether points may be told depends on the price list of GameManager's pop-up, while their
  // number comes from the chosen row. That keeps a real 0, shown as "0", apart from points that
  // are unknown.
  if (has(VIP_POINTS_FORMAT))
    return IsVipPointsAvailable(block) ? Replaced(text, VIP_POINTS_FORMAT, ToText(GetVipPoints(block), "N0")) : "";
  return text;
}

// The empty row is static because a reference to it is handed out. A reference to the chosen row
// is good only as long as the validator keeps that row, so don't store it.
const objectLogic::coinsMultiplePrice& SalePopupPricesInfoProvider::Row() const {
  static const objectLogic::coinsMultiplePrice none;
  auto& row = _parnetValidator->CurrCoinsMultiplePriceData;
  return row ? *row : none;
}

std::string SalePopupPricesInfoProvider::GetOriginalVoraCoinsForUI(int block) const {
  return CoinsOf(Row().voraCoinsStrShortArray, Row().voraCoinsStrArray, block,
                 "{0} - There is an error in GetOriginalVoraCoinsForUI while returning voraCoinsStrArray exe: {1}");
}

std::string SalePopupPricesInfoProvider::GetOriginalVoraCoins(int block) const {
  return CoinsOf({}, Row().voraCoinsStrArray, block, "{0} - There is an error while return voraCoinsStrArray exe: {1}");
}

std::string SalePopupPricesInfoProvider::GetVoraCoinsWas(int block) const {
  return CoinsOf(Row().voraCoinsStrWasShortArray, Row().voraCoinsStrWasArray, block,
                 "{0} - There is an error while return voraCoinsStrWasArray exe: {1}");
}

// An index outside the list and an empty slot inside it both end as a null item, and so as
// "{error}". Empty slots do occur: a product without a price keeps its place in the list.
std::string SalePopupPricesInfoProvider::GetTotalPrice(int block) const {
  auto item = OfBlock(Row().coinsMultiplePriceItemArray, block).value_or(nullptr);
  return item ? item->localizedPriceString : ERROR_FORMAT;
}

std::string SalePopupPricesInfoProvider::getIapProductID(int block) const {
  auto item = OfBlock(Row().coinsMultiplePriceItemArray, block).value_or(nullptr);
  return item ? item->ProductID : ERROR_FORMAT;
}

std::string SalePopupPricesInfoProvider::GetVoucherTextInfo(int block) const {
  return OfBlock(_parnetValidator->VoucherDiscountoldPrice, block).value_or(ERROR_FORMAT_VOUCHER);
}

// The test is that the list reaches this block; what stands in that slot isn't looked at.
bool SalePopupPricesInfoProvider::IsVipPointsAvailable(int block) {
  return GameManager::DynamicPopup && OfBlock(GameManager::DynamicPopup->IAPpriceListArray, block);
}

double SalePopupPricesInfoProvider::GetVipPoints(int block) const {
  return VipPointsOf(Row(), block);
}

// The multiplier only decides whether there are points at all and isn't multiplied in. A price of
// 4.99 dollars gives 499 points.
double SalePopupPricesInfoProvider::VipPointsOf(const objectLogic::coinsMultiplePrice& row, int block) {
  auto& user = GameState::user;
  auto product = OfBlock(row.IAPArray, block).value_or(nullptr);
  if (!product || !user || !user->vipStatus || user->vipStatus->multiplier <= 0) return 0;
  return (product->priceUSD * 100).ToDouble();
}

// The row says what will be paid. Without its word the player's own voucher counts.
int SalePopupPricesInfoProvider::PercentOfMultiplyingVoucher(const objectLogic::coinsMultiplePrice& row) {
  // A voucher on the row settles the matter: once it is used up the answer is 0, even if the
  // player holds another that multiplies.
  if (auto& voucher = row.activePopupVoucher) return objectLogic::IsUsedUp(*voucher) ? 0 : voucher->percentMoreUI;
  // The first fitting voucher counts, not the best. A rate of 1.5 gives 50. Rounding matters, as a
  // product a hair below a whole number would lose a percent if it were cut off.
  for (auto& voucher : GameState::user->vouchers)
    if (voucher && !objectLogic::HasEnded(*voucher) && voucher->type == objectLogic::VOUCHER_TYPE::MULTIPLE)
      return static_cast<int>(std::lrint(voucher->multipleRate * 100 - 100));
  return 0;
}

// The type's number is the index into this list, so the order here must follow that of
// SALE_TEXT_TYPES.
std::string SalePopupPricesInfoProvider::ValidateTextInEditor(SALE_TEXT_TYPES type) {
  static const std::vector<std::string> places = {"",           OLD_COINS_FORMAT,  OLD_PRICE_FORMAT,
                                                  COINS_FORMAT, VIP_POINTS_FORMAT, PRICE_FORMAT};
  return OfBlock(places, static_cast<int>(type)).value_or("");
}

}  // namespace DynamicPopups::SalePopup::General
