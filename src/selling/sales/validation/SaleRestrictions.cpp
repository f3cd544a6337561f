/*
 * Judges whether a sale may be shown and prepares it on the way. CheckRestrictions runs the club,
 * price, voucher and time checks in that order over one sale and one manager: the price check
 * leaves its row in the manager, and the voucher check then rewrites that row. A Failed verdict
 * ends the run at once, while a Restricted one is remembered and the rest still run. IsOver
 * repeats just the club and time checks for a sale that was accepted before. The static price
 * helpers also serve the view that chooses its own row.
 */
#include "selling/sales/validation/SaleRestrictions.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/basics/Words.h"
#include "records/store/UsedVouchers.h"
#include "selling/purchase/IAPManager.h"
#include "selling/sales/validation/SalePopupDataValidatorManager.h"
#include "shell/startup/GameManager.h"

namespace DynamicPopups::SalePopup::General {

using Verdict = SaleDataValidator::Verdict;

namespace {

enum class PriceSegment { Usual, Max, Best, Reduced, Fallback };

// The lower bound belongs to the range and the upper one does not, so ranges that touch do not
// overlap: 5 lies in 5 to 10, not in 0 to 5.
bool IsWithin(float value, float from, float below) {
  return from <= value && value < below;
}

// A sale without a list lets every segment in; an empty list lets none in.
bool MayBeReduced(const objectLogic::SalePopup& sale, const objectLogic::Segment& segment) {
  auto& only = sale.isReducedENPLogicForSegmentsOnly;
  return !only || std::ranges::any_of(*only, [&](auto& name) { return IsSameWord(name, segment.value); });
}

// The first that the sale asks for and the player has.
std::pair<PriceSegment, float> ChoosePriceSegment(const objectLogic::SalePopup& sale,
                                                  const objectLogic::Segment& segment) {
  // The order of these tests is the priority. A value that is missing or zero fails its test and
  // the next rule gets its turn: a sale that asks for both Max and Best, with maxENP 0 and BENP
  // 12, gives Best and 12.
  if (sale.isMaxENPSale == true && segment.maxENP > 0) return {PriceSegment::Max, segment.maxENP};
  if (sale.isBENPSale == true && segment.BENP > 0) return {PriceSegment::Best, *segment.BENP};
  if (sale.isReducedENPLogic == true && segment.reducedENP > 0 && MayBeReduced(sale, segment))
    return {PriceSegment::Reduced, *segment.reducedENP};
  if (sale.isFallbackENPLogic == true && segment.fallbackENP > 0) return {PriceSegment::Fallback, *segment.fallbackENP};
  return {PriceSegment::Usual, segment.ENP};
}

// The purchase tells the server by which rule its row was chosen.
void NoteChoice(objectLogic::coinsMultiplePrice& row, const objectLogic::SalePopup& sale,
                const objectLogic::Segment& segment) {
  PriceSegment rule = ChoosePriceSegment(sale, segment).first;
  // All four flags are written each time, so nothing stays from an earlier choice. At most one
  // becomes true, and under Usual none does.
  row.isMaxENPSale = rule == PriceSegment::Max;
  row.isBENPSale = rule == PriceSegment::Best;
  row.isReducedENPLogic = rule == PriceSegment::Reduced;
  row.isFallbackENPLogic = rule == PriceSegment::Fallback;
  row.isReducedENPLogicForSegmentsOnly = sale.isReducedENPLogicForSegmentsOnly.value_or(std::vector<std::string>());
}

}  // namespace

Verdict SaleDataValidator::FailedCallback(const std::string& text) {
  log::Error(text);
  return Verdict::Failed;
}

// ---- Club and coins

bool RSaleCheckClub::IsRestricted(const Sale& sale, const User* user) {
  if (!user) return false;
  // A showOnClub below 1 asks for no club, and a player without a club is not kept out by one.
  if (sale.showOnClub >= 1 && user->club && user->club->id > 0 && user->club->id != sale.showOnClub) return true;
  // The limit itself is already too much: with a limit of 1000, a player with 1000 coins is
  // restricted and one with 999 is not.
  if (sale.showIfVoraCoinsIsLessThen <= 0 || !user->winnings ||
      user->winnings->voraCoins < sale.showIfVoraCoinsIsLessThen)
    return false;
  log::Warning("Can't Open Sale - User coins won't fit SalePopup showIfVoraCoinsIsLessThen");
  return true;
}

Verdict RSaleCheckClub::StartValidation(Manager&, Sale& sale, const User* user) const {
  return IsRestricted(sale, user) ? Verdict::Restricted : Verdict::Passed;
}

// ---- Prices

Verdict RSaleCheckIapPrices::StartValidation(Manager& manager, Sale& sale, const User* user) const {
  // The reference makes each later assignment to row land in the manager. It is emptied first, so
  // that a run that finds no row does not leave that of another sale behind.
  auto& row = manager.CurrCoinsMultiplePriceData = nullptr;
  // Comes before the choice, because FindRowByENP turns down a row in which no block has a price
  // above zero.
  FillPrices(sale);
  log::logMsg(LogLevel::Log, Format("Popup > {0} initialized with IAP", sale.popupKey));
  if (!user || !user->levelInfo || user->levelInfo->defaultBet <= 0)
    return FailedCallback("no user or coins multiple popup");
  manager.VipFactor = VipFactorOf(*user);
  if (sale.coinsMultiplePrice.empty()) return FailedCallback("no coinsmultipleprice at " + sale.popupKey);

  row = FindRowByENP(sale, *user);
  // FindRowByENP gives no row to a player without a segment, so the segment exists here. A default
  // row gets no note, as no rule chose it.
  if (row) NoteChoice(*row, sale, *user->segment);
  if (!row) row = FindDefaultRow(sale);
  if (!row) return FailedCallback("Could Not Find Any Price > " + sale.popupKey);
  if (row->coinsMultiplePriceItemArray.empty())
    return FailedCallback("No IAP Prices available for popup > " + sale.popupKey);
  return Verdict::Passed;
}

void RSaleCheckIapPrices::FillPrices(Sale& sale) {
  if (GameManager::iAPManager) GameManager::iAPManager->FillPopupWithPriceAfterInit(sale);
  for (auto& row : sale.coinsMultiplePrice)  // it may have come long ago
    if (row && row->activePopupVoucher && HasEnded(*row->activePopupVoucher)) row->activePopupVoucher = nullptr;
}

Decimal RSaleCheckIapPrices::VipFactorOf(const User& user) {
  // Without a VIP status, or with a multiplier of zero or less, the factor is 1, so it changes
  // nothing that it multiplies.
  return user.vipStatus && user.vipStatus->multiplier > 0 ? user.vipStatus->multiplier : 1;
}

std::optional<float> RSaleCheckIapPrices::getClientENP(const User* user, const Sale& sale) {
  // No value means that there is no segment to judge by, which callers can tell from an expected
  // value of 0.
  if (!user || !user->segment) return std::nullopt;
  return ChoosePriceSegment(sale, *user->segment).second;
}

bool RSaleCheckIapPrices::IsForSegment(const objectLogic::AlbumSetting& setting, const User& user) {
  // An empty segmentValue matches nobody, not even a player whose segment has an empty name.
  return user.segment && !setting.segmentValue.empty() && IsSameWord(setting.segmentValue, user.segment->value);
}

bool RSaleCheckIapPrices::IsForENP(const objectLogic::AlbumSetting& setting, const User& user, const Sale& sale) {
  auto expected = getClientENP(&user, sale);
  return expected && IsWithin(*expected, setting.ENPFrom, setting.ENPTo);
}

PriceRow RSaleCheckIapPrices::FindRowByENP(const Sale& sale, const User& user) {
  auto expected = getClientENP(&user, sale);
  if (!expected) return nullptr;
  PriceRow last;
  for (auto& row : sale.coinsMultiplePrice) {
    // Rows with a userType are left out; they are chosen by the name of the segment elsewhere. The
    // others must fit in all three ranges.
    if (row && row->userType.empty() && IsWithin(user.segment->TC, row->TCFrom, row->TCTo) &&
        IsWithin(*expected, row->ENPFrom, row->ENPTo) && IsWithin(user.segment->DSPC, row->DSPCFrom, row->DSPCTo))
      last = row;
  }
  // Only the last fitting row is asked for a price. If the first and third rows fit and the third
  // has none, the result is null and the caller goes on to its next choice.
  return last && HasPrice(*last) ? last : nullptr;
}

PriceRow RSaleCheckIapPrices::FindDefaultRow(const Sale& sale) {
  for (auto& row : sale.coinsMultiplePrice)
    if (row && row->isDefualtPrice) return row;
  return nullptr;
}

bool RSaleCheckIapPrices::HasPrice(const objectLogic::coinsMultiplePrice& row) {
  return std::ranges::any_of(row.coinsMultiplePriceItemArray,
                             [](auto& item) { return item && item->priceAtCurrency > 0; });
}

Verdict RestrictionsSaleCheckUnityVoucher::StartValidation(Manager& manager, Sale& sale, const User*) const {
  auto& row = manager.CurrCoinsMultiplePriceData;
  auto& before = sale.OrginalCoinsMultiplePriceBeforeDiscount;
  // Having no row is no failure here, since there is nothing to put back.
  if (!row) return Verdict::Passed;
  if (!sale.OrginalUnityIAPBeforeDiscount.empty()) {
    row->IAPArray = sale.OrginalUnityIAPBeforeDiscount;
    RSaleCheckIapPrices::FillPrices(sale);  // the price on a block is that of what it buys
  }
  // Comes after FillPrices, so where the sale has kept its original blocks, they have the last
  // word on this row.
  if (before && !before->coinsMultiplePriceItemArray.empty())
    row->coinsMultiplePriceItemArray = before->coinsMultiplePriceItemArray;
  return Verdict::Passed;
}

// ---- Time

Verdict RSaleEndDate::StartValidation(Manager&, Sale& sale, const User*) const {
  auto timer = sale.popupDesign ? sale.popupDesign->onTimeSale : nullptr;
  if (!timer) return Verdict::Passed;
  // A timer without an end date never ends the sale by this test, and an end equal to the present
  // moment counts as passed. A date without a zone is read as UTC.
  bool isOver = timer->endDate && timer->endDate.Utc(DateTime::Unmarked::IsUtc) <= Clock::Utc();
  if (isOver) log::Warning("Can't Open Sale - EndDate has already passed.");
  // Besides answering, this call may store the start of a new run and write the end of the present
  // one into the timer, so it is made even when isOver is true.
  bool isResting = IsRestrictedForRepetetiveSale(*timer, sale.popupKey);
  return isOver || isResting ? Verdict::Restricted : Verdict::Passed;
}

bool RSaleEndDate::IsRestrictedForRepetetiveSale(SalePopupTimer& timer, const std::string& popupKey) {
  // Both values are needed for a sale that repeats; with one missing, the timer is left as it is.
  if (!timer.saleDuration || !timer.saleCooldown) return false;
  constexpr int TenYears = 10 * 365 * 24 * 60;
  // Negative minutes become 0 and large ones stop at 5,256,000, which bounds the dates added up
  // below.
  std::chrono::minutes duration(std::clamp(*timer.saleDuration, 0, TenYears)),
      rest(std::clamp(*timer.saleCooldown, 0, TenYears));
  std::string preference = Format(REPETITIVE_SALE_KEY, popupKey);
  auto stored = DateTime::Parse(Preferences::GetText(preference));
  UtcTime now = Clock::Utc(), start = stored ? stored->Utc(DateTime::Unmarked::IsUtc) : now;
  // With a duration of 60 and a cooldown of 30, a run stored at 12:00 is shown until 13:00 and
  // rests until 13:30. The first call after that starts a new run at its own moment, not at a
  // multiple of 90 minutes, so a player who comes back late still gets a full run.
  if (!stored || now > start + duration + rest) {
    start = now;
    Preferences::SetText(preference, DateTime(now).ToText());
  }
  if (now > start + duration) return true;
  timer.endDate = DateTime(start + duration);
  return false;
}

// ---- All of them

bool SalePopupRestrictionsManager::IsOver(SalePopupDataValidatorManager& manager, objectLogic::SalePopup& sale) {
  // The time check does not use the user, hence the null. Prices are not looked at again, so the
  // chosen row stays.
  return RSaleCheckClub::IsRestricted(sale, GameState::user.get()) ||
         RSaleEndDate().StartValidation(manager, sale, nullptr) != Verdict::Passed;
}

bool SalePopupRestrictionsManager::CheckRestrictions(SalePopupDataValidatorManager& manager,
                                                     objectLogic::SalePopup& sale) {
  static const RSaleCheckClub club;
  static const RSaleCheckIapPrices prices;
  static const RestrictionsSaleCheckUnityVoucher voucher;
  static const RSaleEndDate endDate;
  // The order matters: the voucher check needs the row that the price check has put into the
  // manager.
  static const SaleDataValidator* const _restrictors[] = {&club, &prices, &voucher, &endDate};
  try {
    bool isRestricted = false;
    for (auto* restriction : _restrictors) {
      Verdict verdict = restriction->StartValidation(manager, sale, GameState::user.get());
      if (verdict == Verdict::Failed) return true;
      isRestricted |= verdict == Verdict::Restricted;
    }
    return isRestricted;
  } catch (const std::exception& error) {
    // A check that throws counts as failed, so the sale is not shown.
    log::Error("StartSequenceChecker Failed - " + ExceptionText(error));
    return true;
  }
}

}  // namespace DynamicPopups::SalePopup::General
