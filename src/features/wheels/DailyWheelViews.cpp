/*
 * Fills the streak panel beside the daily wheel and the summary that follows a spin. The panel
 * sets its multipliers at once and then runs its animation and sounds on timers. The summary puts
 * the prizes won on the reels, gives the board a filler for random coins, and counts up the total.
 * A prize's coins include the day's multiplier, so they are divided back to show the plain amount
 * beside it. The new balance waits in the pop-up and reaches the header once, when the count ends
 * or the pop-up is removed, whichever is first.
 */
#include "features/wheels/DailyWheelViews.h"

#include "core/log.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "features/wheels/WheelRings.h"
#include "kit/OpenPopupCommand.h"
#include "player/balance/header.h"
#include "player/prizes/IconsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"
#include "records/store/StoreRecords.h"

REGISTER_COMPONENT(DailyFortuneWheelMultiplier);
REGISTER_COMPONENT(DailyProgressionPanel);
REGISTER_COMPONENT(DailyFortuneWheelSummaryPopup);

WheelSummary::Look LookOfDailyPrize(const objectLogic::AvailablePrizesData& prize) {
  using enum AvailablePrizes;
  auto& icons = *IconsManager::Instance;
  switch (prize.giftType) {
    case VOUCHER:
      return {"x1", icons.GetVoucherSprite()};
    case MULTIXP:
      return {"1h", icons.GetXPSprite()};
    case ENVELOPE:
      return {"x1", icons.GetEnvelopeSprite(prize.envelopeId, prize.envelopeTypeId)};
    case SCRATCHCARD:
      return {"x1", icons.GetScratchCardSprite(SCRATCHCARD, 1)};
    case NEW_SCRATCH_CARD:
      return {"x1", icons.GetScratchCardSprite(NEW_SCRATCH_CARD, prize.scratchCardId)};
    // The first envelope stands for the whole package. An empty package gives a look without a
    // picture, which PutPrize skips.
    case ENVELOPE_PACKAGE: {
      auto envelopes = AvailablePrizesUtils::ConvertEnvelopePackageToTuple(prize.envelopePackage);
      return envelopes.empty() ? WheelSummary::Look{} : envelopes.front();
    }
    default:
      log::Error("DailyFortuneWheel: AvailablePrize ID = {0} of type = {1} is not supported!", prize.id,
                 NameOf(prize.giftType));
      return {};
  }
}

// By the multiplier as it is written: 1.2 is a little more as a float, which would make 999 of 1,200.
std::int64_t WithoutMultiplier(std::int64_t coins, float multiplier) {
  // 1,200 coins at 1.2: the multiplier rounds to 1200 thousandths, and 1,200 * 1000 / 1200 is
  // exactly 1,000.
  std::int64_t thousandths = std::llround(multiplier * 1000.0);
  // A multiplier that rounds to zero thousandths, or is negative, leaves the coins as they are,
  // which also avoids dividing by zero. Any fraction of a coin is cut off.
  return thousandths > 0 ? static_cast<std::int64_t>(coins * 1000.0L / thousandths) : coins;
}

// ---- The days

void DailyFortuneWheelMultiplier::SetMultiplier(float multiplier, int jackpotsCount) {
  multiplierText->Set(fmt::format("<size=80%><voffset=0.12em>x <size=100%><voffset=0em>{}", multiplier));
  // With three jackpots the first two objects are shown (1 < 3, 2 < 3) and the third is hidden.
  // None or one shows no object.
  for (int i = 0; i < std::ssize(jackpotsObjects); ++i) jackpotsObjects[i]->SetActive(i + 1 < jackpotsCount);
}

void DailyProgressionPanel::SetDailyProgressionPanel(const objectLogic::DailyWheelOfFortuneResponse& wheel,
                                                     const SoundClipPtr& introSound) {
  // The record counts days from zero and the panel from one. Without a record it is day 1.
  int day = (wheel.dailyWheelOfFortune ? wheel.dailyWheelOfFortune->day : 0) + 1;
  GetObject().SetActive(true);
  After(0.5, this, [=, this] { ShowDay(day, introSound); });
  currentDayText->Set(Format("DAY {0}", day));
  auto& multipliers = wheel.allDaysMultipliers;
  auto& jackpots = wheel.allDaysJackpotsAmounts;
  if (multipliers.empty()) return;
  // A mismatch is logged but doesn't stop the panel: the loop ends at the shorter of multipliers
  // and widgets, and a day without a jackpot entry counts as zero.
  if (multipliers.size() != dailyMultipliers.size() || multipliers.size() != jackpots.size())
    log::Error(
        "DailyProgressionPanel: Arrays are not the same size! Check 'allDaysMultipliers' and "
        "'allDaysJackpotsAmounts' in the server's database");
  for (size_t i = 0; i < std::min(multipliers.size(), dailyMultipliers.size()); ++i)
    dailyMultipliers[i]->SetMultiplier(multipliers[i], i < jackpots.size() ? jackpots[i] : 0);
}

void DailyProgressionPanel::ShowDay(int day, const SoundClipPtr& introSound) {
  Get<Animator>()->SetTrigger(Format("Day{0}", day));
  After(1, this, [introSound] { PlayWheelSound(introSound); });
  if (daysSoundClips.empty()) return;
  // Days past the last clip repeat it: with 7 clips, day 9 is clamped to 7 and takes index 6. The
  // check for an empty list must come first, as clamp needs an upper bound no lower than 1.
  auto clip = daysSoundClips[std::clamp<std::ptrdiff_t>(day, 1, std::ssize(daysSoundClips)) - 1];
  if (!clip)
    return log::Error(
        "DailyFortuneWheel: Missing day sound in progression panel "
        "(DailyProgressionPanel script) for day number -> {0}!",
        day);
  // Both delays run from ShowDay, which itself starts half a second late, so the intro is heard
  // 1.5 seconds after the panel is set and the day's clip at 2.5.
  After(2, this, [clip] { PlayWheelSound(clip); });
}

// ---- The summary

void DailyFortuneWheelSummaryPopup::OpenAfterLogin(objectLogic::DailyFortuneWheelSummaryData spin) {
  // With zero here initPopup leaves _newBalance empty, so ShowBalance can't put an old amount over
  // the new one.
  spin.currentVoracoins = 0;  // the login has brought a newer balance
  OpenPopupFromPackage({.package = AssetBundleControllerType::DAILY_FORTUNE_WHEEL,
                        .templateName = "DailyFortuneWheelSummary",
                        .request = Popup::New()->WithName(Name)->WithData(
                            std::make_shared<objectLogic::DailyFortuneWheelSummaryData>(std::move(spin))),
                        .ifOpen = PopupOpener::IfOpen::Again});
}

void DailyFortuneWheelSummaryPopup::initPopup(const AnyData& data) {
  auto board = Get<WheelSummary>();
  auto spin = data.As<objectLogic::DailyFortuneWheelSummaryData>();
  // The board is opened before the data is checked, so even a summary without a spin gets its
  // closing action.
  board->Open(spin && spin->isPremiumSpin, {this, [this] {
                                              DialogResponse(true);
                                              DestroyPopup();
                                            }});
  if (!spin) return;
  if (spin->currentVoracoins > 0) _newBalance = spin->currentVoracoins;
  auto& prizes = spin->prizesData;
  for (size_t reel = 0; reel < std::min(prizes.size(), board->ReelCount()); ++reel)
    PutPrize(reel, *prizes[reel], spin->dayMultiplier);
  auto userVoraCoins = prizes.empty() ? 0 : WithoutMultiplier(prizes.front()->voraCoins, spin->dayMultiplier);
  // With 1,000 plain coins in the first prize, the fillers lie between 300 and 3,000. The lambda
  // refers to locals, so it must not be kept beyond this call.
  board->FillReels(
      [&](size_t reel) { board->PutCoins(reel, static_cast<std::int64_t>(userVoraCoins * Random::Float(0.3f, 3))); });
  board->CountUp(spin->totalWin, {this, &DailyFortuneWheelSummaryPopup::ShowBalance});
}

void DailyFortuneWheelSummaryPopup::PutPrize(size_t reel, const objectLogic::AvailablePrizesData& prize,
                                             float dayMultiplier) {
  auto board = Get<WheelSummary>();
  // Checked before the gift type, so a jackpot looks like one whatever it pays in. The ribbon is
  // shared by the reels: the last jackpot or coin prize drawn decides whether it shows.
  if (prize.wheelData && prize.wheelData->isJackpot) {
    MultiplierRibbonObject->SetActive(false);
    return board->PutJackpot(reel);
  }
  if (prize.giftType == AvailablePrizes::COINSMULTI) {
    MultiplierRibbonObject->SetActive(dayMultiplier > 1);
    MultiplierRibbonText->Set(fmt::format("{}", dayMultiplier));
    // 3,000 coins on a 1.5 day are shown as 2,000 with the multiplier 1.5.
    return board->PutCoins(reel, WithoutMultiplier(prize.voraCoins, dayMultiplier), dayMultiplier);
  }
  auto look = LookOfDailyPrize(prize);
  if (!look.second) return;
  // A rate of 1.5 reads "50%". It is rounded because a rate such as 1.15 is stored slightly low
  // and would be cut to 14.
  if (prize.giftType == AvailablePrizes::VOUCHER && prize.voucher)
    look.first = Format("{0}%", std::lround((prize.voucher->multipleRate - 1) * 100));
  board->PutItem(reel, look);
  board->ShowBeside(reel, look);
}

void DailyFortuneWheelSummaryPopup::ShowBalance() {
  // The exchange empties the balance, so the second of the two calls, from the count and from
  // OnRemoved, does nothing.
  if (auto balance = std::exchange(_newBalance, {})) header::UpdateVoraCoins(*balance);
}
