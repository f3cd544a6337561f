/*
 * Fills the parts of a sale pop-up that depend on prices, time and downloads. Texts and buttons
 * are first bound to their design, whose words then serve as the pattern for the prices of one
 * block. The countdown and the voucher badge both work towards an end time in UTC. Stamps come in
 * two ways: one row loads them in turn and fades in when complete, the other asks for all of them
 * at once.
 */
#include "selling/sales/generator/SaleElements.h"

#include "core/TimerUtils.h"
#include "core/log.h"
#include "selling/sales/SalePopupPricesInfoProvider.h"
#include "selling/sales/views/SalePopupPrefabController.h"
#include "services/Pictures.h"

using namespace std::chrono;

namespace DynamicPopups::SalePopup::Extra {

REGISTER_COMPONENT(SaleDynamicText);
REGISTER_COMPONENT(SaleDynamicBtn);
REGISTER_COMPONENT(SalePopupCoinsRowUi);
REGISTER_COMPONENT(SalePopupTimerText);
REGISTER_COMPONENT(SalePopupVoucherBadgeUi);
REGISTER_COMPONENT(SalePopupGuaranteedStampUi);

// ---- Texts and buttons

void SaleDynamicText::SetTextByParam(const SalePopupPricesInfoProvider& prices, int block) {
  auto label = Label();
  // The label's own text is the pattern and gets overwritten, so the design has to be bound again
  // before other prices can be filled in.
  label->Set(prices.GetTextInfoByReplaceParams(label->Value(), block));
  if (label->Value().empty()) GetObject().SetActive(false);
}

void SaleDynamicBtn::SetChildTextByParam(const SalePopupPricesInfoProvider& prices, int block) {
  if (auto label = childText ? childText->Label() : nullptr)
    label->Set(prices.GetTextInfoByReplaceParams(label->Value(), block));
  TryToSetOldPrice(prices, block);
}

void SaleDynamicBtn::TryToSetOldPrice(const SalePopupPricesInfoProvider& prices, int block) {
  if (!oldPriceParent) return;
  // Turned on first, because SetTextByParam turns it off again when the text comes out empty; the
  // other way round an empty old price would stay on.
  oldPriceParent->GetObject().SetActive(true);
  oldPriceParent->SetTextByParam(prices, block);
}

void SaleDynamicBtn::OnButtonClicked() {
  DynamicBtnUI::OnButtonClicked();
  if (animator) animator->SetTrigger(PRESS_TRIGGER);
}

// ---- The coins

void SalePopupCoinsRowUi::InjectController(Component& controller) {
  auto* view = dynamic_cast<SalePopupPrefabController*>(&controller);
  // Any other kind of controller counts as having no voucher. SetTextByParam reads this flag, so
  // the controller has to be injected before it.
  _hasVoucher = view && view->VoucherPrecentValue() > 0;
}

void SalePopupCoinsRowUi::SetTextByParam(const SalePopupPricesInfoProvider& prices, int block) {
  if (_textType != SALE_TEXT_TYPES::COINS_AMOUNT) return SaleDynamicText::SetTextByParam(prices, block);
  std::string was = prices.GetVoraCoinsWas(block), now = prices.GetOriginalVoraCoinsForUI(block);
  Label()->Set(now);
  oldVoraCoinsText->Set(was);
  oldVoraCoinsText->GetObject().SetActive(was != now);
  // Measured after the old amount is written, so the line is as long as that text.
  strike->place.SetWidth(oldVoraCoinsText->LaidOutSize().x);
  // 1000 before and 1000 now, without a voucher, plays the quiet variant; 1000 and 1500, or a
  // voucher in any case, plays the update.
  coinPacakgeAnimator->SetTrigger(was == now && !_hasVoucher ? NO_UPDATE_TRIGGER : UPDATE_TRIGGER);
  if (_hasVoucher) {
    coinPacakgeCanvasGroup->SetAlpha(0);
    Tween::Fade(coinPacakgeCanvasGroup, 1, 0.4).Delay(0.3);
  }
  GetObject().MoveFirst();
}

// ---- The countdown

void SalePopupTimerText::BindData(const SalePopupTimer& timer) {
  if (timer.textDesign) DynamicTextUI::BindData(*timer.textDesign);
  // The label bound above is soon overwritten by the clock, so the words of the design go to the
  // title.
  if (timer.textDesign && titleText) titleText->Set(timer.textDesign->txt);
  if (timer.TTL <= 0 && !timer.endDate) return;
  // Capped at 3650 days, which is 5256000 minutes, so that a huge lifetime can't overflow when it
  // is added to the clock.
  auto lifetime = minutes(std::min<std::int64_t>(timer.TTL, minutes(days(3650)).count()));
  // An end date wins over the lifetime. With only a TTL of 90, bound at 10:00 UTC, the end is
  // 11:30.
  _end = timer.endDate ? timer.endDate.Utc(DateTime::Unmarked::IsUtc) : Clock::Utc() + lifetime;
  ShowTimeLeft();
  // Binding again must not leave two jobs ticking towards the same end.
  _timerJob.Kill();
  _timerJob = Every({.every = 1}, this, {this, &SalePopupTimerText::Tick});
}

void SalePopupTimerText::Tick() {
  ShowTimeLeft();
  if (Clock::Utc() < _end) return;
  // Stopped before the event, so that it fires once, and so that a listener who binds a new timer
  // doesn't have its new job killed here.
  _timerJob.Kill();
  OnTimerEnded();
}

void SalePopupTimerText::ShowTimeLeft() {
  // Worked out from the clock each time instead of counted down, so late ticks don't add up to an
  // error.
  Label()->Set(SPACE_FORMAT + TimeUtils::ToClockString(_end - Clock::Utc()));
}

// ---- The voucher

void SalePopupVoucherBadgeUi::BindData(const VoucherIndication& indication, const std::string& words,
                                       const DateTime& endTime) {
  if (indication.imageData) DynamicImageUI::BindData(*indication.imageData);
  PopupText label = indication.childText ? *indication.childText : PopupText();
  label.txt = words;
  SetChildTextData(std::move(label));
  PlayAnimation(START_TRIGGER);
  CountDownTo(endTime);
}

void SalePopupVoucherBadgeUi::SetChildTextData(PopupText design) {
  // The label keeps the place, scale and size of the badge's template. The design came by value,
  // so the caller's record doesn't change.
  design.setLocalPositon = design.setScaleFactor = design.setWidthHeight = false;
  childText->BindData(design);
}

void SalePopupVoucherBadgeUi::PlayAnimation(const char* trigger) {
  // Only the pointer is kept during the delay, so the trigger has to be a lasting constant and not
  // the text of a temporary string.
  if (auto animator = Get<Animator>()) After(0.7, this, [animator, trigger] { animator->SetTrigger(trigger); });
}

void SalePopupVoucherBadgeUi::CountDownTo(const DateTime& endTime) {
  if (!_timerText) return log::Error("SalePopupVoucherBadgeUi - The voucher timer text is null");
  auto showEnd = [this] { _timerText->Set("Ended"); };
  auto left = duration_cast<milliseconds>(endTime.Utc(DateTime::Unmarked::IsUtc) - Clock::Utc());
  // A voucher already over gets its final text at once and starts no timer.
  if (left < 0ms) return showEnd();
  TimerUtils::SetTimer({.timerName = "Sale voucher timer",
                        .timerType = TimerUtils::SHORT,
                        .timeLeftInterval = left.count(),
                        .text = _timerText,
                        .onTimerEnded = {this, showEnd},
                        .pauseOnDisable = true,
                        .textAfterTimer = "Ended"});
}

// ---- The stamps

void SalePopupGuaranteedStampUi::SetStampsImages(StampPictures stamps) {
  if (stamps.empty()) return log::Error("SalePopupGuaranteedStampUi: Stamps Dictionary is either NULL or EMPTY!");
  _stampsData = std::move(stamps);
  // Invisible until the last stamp is in, so the row doesn't fill up before the player's eyes.
  Get<FadeGroup>()->SetAlpha(0);
  TryDownloadStampByIndex();
}

void SalePopupGuaranteedStampUi::TryDownloadStampByIndex() {
  if (_downloadIndex >= _stampsData.size()) return void(Tween::Fade(Get<FadeGroup>(), 1, 0.5));
  auto add = [this](const TexturePtr&, const SpritePtr& sprite) {
    Object::Copy(stampTemplate_PREFAB, GetObject())->SetSprite(sprite, true);
    TryDownloadStampByIndex();
  };
  // The index moves on before the download starts, so the callback finds the next stamp even if it
  // runs at once. One request at a time also keeps the stamps in the order of the list.
  Utils::DownloadImageFromUrl(_stampsData[_downloadIndex++].second, {this, add});
}

}  // namespace DynamicPopups::SalePopup::Extra

REGISTER_COMPONENT(GuaranteedStampContainer);

void GuaranteedStampContainer::Setup(const StampPictures& stamps, Action<> callback) {
  for (auto& [id, address] : stamps) DownloadUrl(address);
  // Runs once the downloads are asked for, not when they are done, and for an empty list before
  // this object is destroyed.
  callback();
  if (!stamps.empty()) return;
  log::logMsg(LogLevel::Log, "GuaranteedStamps is null, destroyed the wrapper.");
  GetObject().Destroy();
}

// Wide stamps keep their shape; all others are squares of one size.
void GuaranteedStampContainer::DownloadUrl(const std::string& address) {
  // The copy is made before its picture arrives, so the order follows the list and not the speed
  // of the downloads.
  auto image = Object::Copy(stamp, container);
  auto show = [image](const TexturePtr&, const SpritePtr& sprite) {
    if (!sprite) return;
    // The template's size, read before SetNativeSize replaces it.
    Vec2 usual = image->GetPlace().Size();
    image->SetSprite(sprite);
    image->SetNativeSize();
    Vec2 own = image->GetPlace().Size();
    // A width of 202 or a height of 77 is enough to keep the picture's own size. One of 276 by 108
    // gets the template's size, and one of 150 by 150 becomes 107 by 107.
    if (own.x != 202 && own.y != 77) image->GetPlace().SetSize(own == Vec2{276, 108} ? usual : Vec2{107, 107});
  };
  Utils::DownloadImageFromUrl(address, {image.Get(), show});
}
