/*
 * Runs the piggy bank popup, from showing the savings and the unlock price to the purchase and the
 * coins flying out. The bank record arrives as popup data and is shared by display, purchase and
 * coin flight, so a changed amount reaches the later steps. A valid coupon raises the amount
 * shown, and Unlock writes that raised amount into the record before buying. A completed purchase
 * empties the picture and closes the popup after two seconds.
 */
#include "features/store/PiggyController.h"

#include <boost/describe/enum_to_string.hpp>

#include "core/NumberText.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "player/balance/PlayCoinFlyEffectCommand.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/store/Coupons.h"
#include "selling/purchase/Buy.h"
#include "shell/startup/GameManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(PiggyController);

namespace {

// Looks at the user's own bank on each call, not at the popup's data, so a product that has become
// unavailable since the popup opened gives null.
Shared<objectLogic::IAP> ProductOnSale() {
  auto& own = GameState::user->piggyBank;
  return own && own->IAP && own->IAP->Available ? own->IAP : nullptr;
}

// By whole days.
bool Applies(const Shared<objectLogic::PiggyCoupon>& coupon) {
  if (!coupon || !coupon->enable) return false;
  auto dayOf = [](const DateTime& date) {
    return std::chrono::floor<std::chrono::days>(date.Utc(DateTime::Unmarked::IsUtc));
  };
  auto today = dayOf(Clock::Utc());
  // The start day counts and the end day does not. A coupon from day 3 at 18:00 to day 5 at 09:00
  // applies through the whole of days 3 and 4 in UTC.
  return dayOf(coupon->startDate) <= today && today < dayOf(coupon->endDate);
}

}  // namespace

void PiggyController::initPopup(const AnyData& given) {
  data = given.As<objectLogic::PiggyBank>();
  if (!data) return DestroyPopup();
  _closeButton->OnPress.Add(this, &PiggyController::ClosePopup);
  _unlockButton->OnPress.Add(this, &PiggyController::Unlock);
  _infoButton->OnPress.Add(this, [this] { ShowInfo(true); });
  _infoCloseButton->OnPress.Add(this, [this] { ShowInfo(false); });
  Utils::PlaySound("challengeComplete", "Sounds/challengeComplete");
  // Prices may become known after the popup has opened, so ShowPrice runs once below and again on
  // this event.
  IAPManager::OnPricesKnown.Add(this, &PiggyController::ShowPrice);
  // A spin that was still turning may have added to what the page had shown.
  IAPManager::OnDelivered.Add(this, [this](PURCHASE_STATE kind, auto& answer) {
    if (kind == PURCHASE_STATE::PIGGY && answer->buycoins > 0) data->amount = answer->buycoins;
  });
  GameManager::iAPManager->OnBuyPiggyComplete.Add(this, &PiggyController::OnBuyPiggyComplete);
  ShowPrice();
  ShowSavings();
  ShowAmount();
  Get<Animator>()->SetTrigger(START);
}

// Turns the button on even when there is no product. Unlock checks again and turns it off when
// pressed.
void PiggyController::ShowPrice() {
  auto product = ProductOnSale();
  _unlockForText->Set(product ? "UNLOCK FOR " + product->localizedPriceString : "NOT AVAILABLE");
  _unlockButton->SetInteractable(true);
}

void PiggyController::ShowSavings() {
  _unlockButton->GetObject().SetActive(data->amount != 0);
  _maxAmountText->Set(Utils::ToNumberFormatted(data->maxOut, 3));
  // The cast gives a fraction, so 250 of 1000 fills a quarter. A maximum of 0 gives an empty bar
  // instead of a division by zero.
  Tween::Fill(_savingsFill, data->maxOut > 0 ? static_cast<float>(data->amount) / data->maxOut : 0, 1.5);
  if (auto club = GameState::user->club; club && club->id > 0)
    _clubText->Set(fmt::format("{0}$", boost::describe::enum_to_string(club->clubEnum(), "")));
  ShowFullness(data->isMaxOut);
  _piggyAnimator->SetTrigger(data->isMaxOut ? "Max" : "Idle");
  if (data->isMaxOut && data->endDate) StartSavingsTimer();
}

void PiggyController::ShowFullness(bool isFull) {
  _maxCapacityObject->SetActive(isFull);
  _inProgressObject->SetActive(!isFull);
}

void PiggyController::StartSavingsTimer() {
  // Used both for a date that has already passed and for a timer that runs out, so the two end
  // with the same text.
  Action<> end{this, [this] { _maxOutText->Set("ENDED"); }};
  auto left = MillisecondsUntil(data->endDate);
  if (left < 1) return end();
  TimerUtils::SetTimer(
      {.timerName = "Piggy Savings Timer",
       .timerType = TimerUtils::EVENT,
       .timeLeftInterval = left,
       .text = _maxOutText,
       .onTimerEnded = end,
       .onTimerTick = {this, [this](TimeSpan rest) { _maxOutText->Set(TimeUtils::ToDaysLeftString(rest)); }}});
}

void PiggyController::ShowAmount() {
  // An empty bank stops at this "0". Otherwise the text counts up to the plain amount, or to the
  // raised one under a coupon.
  _newCoinsText->Set("0");
  if (data->amount <= 0) return;
  auto coupon = GameState::user->piggyCoupon;
  if (!Applies(coupon)) {
    Utils::TweenTextEffect(_newCoinsText, data->amount);
    return;
  }
  Decimal rate(coupon->multipleRate);
  // With a rate of 1.5 and 1000 coins this is 1500, and the label below reads "+50%", from 1.5 *
  // 100 - 100.
  amountWithVoucher = (rate * data->amount).ToInt64();
  _originalCoinsText->Set(ToText(data->amount, "N0"));
  _savedPrecentNumber->Set(fmt::format("+{}%", (rate * 100 - 100).Round().ToInt64()));
  _voucherAnimator->GetObject().SetActive(true);
  _voucherAnimator->SetTrigger("Voucher");
  // The count starts half a second late, after the voucher's animation has been set off.
  After(0.5, this, [this] { Utils::TweenTextEffect(_newCoinsText, amountWithVoucher); });
}

void PiggyController::ShowInfo(bool isShown) {
  _infoObject->SetActive(isShown);
  if (isShown) _infoObject->Get<Animator>()->SetTrigger("InfoStart");
}

void PiggyController::Unlock() {
  if (!ProductOnSale()) return _unlockButton->SetInteractable(false);
  // Without a coupon amountWithVoucher is 0 and the plain amount stays. With 1000 and 1500 the
  // record takes 1500, and a second press leaves it there, as the rate is not applied again.
  data->amount = std::max(data->amount, amountWithVoucher);
  Buy({.start = [this](IAPManager& store) { return store.buyPiggy(data); },
       .buttons = {_unlockButton},
       .isSoldOnce = true});
}

void PiggyController::OnBuyPiggyComplete() {
  _voucherAnimator->GetObject().SetActive(false);
  ShowFullness(false);
  Tween::Fill(_savingsFill, 0, 1.5);
  // The coins fly from the unlock button, so this comes before the button is hidden.
  New<PlayCoinFlyEffectCommand>()->WithFrom(_unlockButton->GetObject()).WithDeltaAmount(data->amount).Execute();
  _unlockButton->GetObject().SetActive(false);
  _piggyAnimator->SetTrigger("Collect");
  After(2, this, {this, &PiggyController::ClosePopup});
}

// The close button goes dead first, so a second press cannot start the outro again.
void PiggyController::ClosePopup() {
  _closeButton->SetInteractable(false);
  DestroyAfterOutro(Get<Animator>(), "PiggyPopup_Outro");
}
