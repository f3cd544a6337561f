/*
 * Explains to the player why a coupon could not be collected. initPopup reads the server's verdict
 * and picks one of two faces: a plain refusal for a used one-time coupon, or a countdown to the
 * next time. The countdown runs as a repeating job against a fixed end time, and when it reaches
 * zero the accept button also starts a new collection. Without a verdict the pop-up destroys
 * itself.
 */
#include "features/notifications/GiftPopupBlockerPopup.h"

#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "engine/content/Describe.h"
#include "features/notifications/CollectCouponCommand.h"
#include "kit/PlayerWaits.h"
#include "records/BtnActionType.h"
#include "records/notifications/CouponRecords.h"
#include "services/GameUtils.h"

REGISTER_COMPONENT(GiftPopupBlockerPopup);

namespace {

constexpr const char *HOURS = "hours", *HOUR = "hour";
constexpr const char* DESC_HARD_FORMAT =
    "Can be collected every <color=#ffea89>{T} {H} <color=#ffff>Next Bonus will be available in";

}  // namespace

void GiftPopupBlockerPopup::initPopup(const AnyData& data) {
  auto verdict = data.As<objectLogic::CouponRes>();
  if (!verdict) return DestroyPopup();
  popupAnimator->SetTrigger(START);
  // This handler stays for the whole life of the pop-up; CountDown adds a second one beside it, so
  // that one press both closes and collects.
  acceptBtn->OnPress.Add(this, &GiftPopupBlockerPopup::ClosePopup);
  _coupon = verdict;
  if (verdict->isOneTimeOnly && !verdict->isSuccess)
    ShowAlreadyCollected();
  else
    ShowWait(*verdict);
}

void GiftPopupBlockerPopup::ShowAlreadyCollected() {
  timerParent->SetActive(false);
  descText->Set("Oops...\nYou've already collected this reward");
  collectBtnText->Set("Ok");
}

void GiftPopupBlockerPopup::ShowWait(const objectLogic::CouponRes& verdict) {
  titleText->Set(verdict.title);
  titleFontText->Set(verdict.title);
  int hours = verdict.hoursToValidateAgain;
  // One hour gives "1 hour", 24 give "24 hours".
  descText->Set(
      fmt::format(fmt::runtime(DESC_HARD_FORMAT), fmt::arg("T", hours), fmt::arg("H", hours > 1 ? HOURS : HOUR)));
  _end = TimerUtils::EndAfter(verdict.endTime);
  _timerJobInterval = Every({.every = 1}, this, {this, &GiftPopupBlockerPopup::CountDown});
}

void GiftPopupBlockerPopup::CountDown() {
  // Clamped to zero, so a late tick shows 00h 00m 00s and not a negative time.
  std::chrono::milliseconds left(std::max<std::int64_t>(MillisecondsUntil(_end), 0));
  timerText->Set(TimeUtils::ToHoursString("{:02}h {:02}m {:02}s ", left));
  if (left.count() > 0) return;
  // The job ends before the handler is added, or each further tick would add another collection to
  // the same press.
  _timerJobInterval.Kill();
  collectBtnText->Set("Collect");
  // Holds its own share of the coupon, so the command doesn't depend on the pop-up that the same
  // press is closing.
  acceptBtn->OnPress.Add([coupon = _coupon] {
    auto showGift = [wait = PlayerWaits()] {
      if (!wait.IsOver()) GameUtils::OpenGameActionByType(BtnActionType::OPEN_INBOX);
    };
    New<CollectCouponCommand>()
        ->WithCouponID(coupon->couponId)
        .WithCouponVersion(coupon->version)
        .WithOnGift(showGift)
        .Execute();
  });
}

void GiftPopupBlockerPopup::ClosePopup() {
  acceptBtn->SetInteractable(false);
  popupAnimator->SetTrigger(END);
  closeBtnAnimator->SetTrigger("Press");
  After(0.9, this, {this, &GiftPopupBlockerPopup::DestroyPopup});
}
