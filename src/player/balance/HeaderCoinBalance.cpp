/*
 * Shows the coin total in the top bar and keeps a second instance, the copy, in step with it. The
 * bar's instance passes totals and animations on to the copy, then asks it to stay up for some
 * seconds. The copy is the one with a canvas group: in its late frame it weighs that time against
 * the pop-ups that lie over the bar, and fades in or out.
 */
#include "player/balance/HeaderCoinBalance.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "player/balance/CoinLedger.h"
#include "player/balance/UntoldPrizes.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

namespace UIlogic {

REGISTER_COMPONENT(HeaderCoinBalance);

namespace {

constexpr PopupType LayersBelowBar[] = {PopupType::GamePopups, PopupType::Feature};

// Pop-ups in the layers under the bar don't hide it, so they are taken off. If the manager counts
// 3 and those layers hold 1 child, 2 remain.
int CountPopupsOverBar() {
  if (!PopupManager::Instance) return 0;
  int count = PopupManager::CheckForExitingPopupsCount();
  for (auto layer : LayersBelowBar) count -= PopupManager::GetCanvasChildCountByCanvasType(layer);
  return count;
}

bool IsBelowBar(const Object& popup) {
  return std::ranges::any_of(LayersBelowBar,
                             [&](PopupType layer) { return popup.Parent() == PopupManager::GetCanvas(layer); });
}

bool IsFading(const Ref<Object>& object) {
  auto look = object ? object->Get<FadeGroup>() : nullptr;
  return look && look->Alpha() < 1;
}

// As the last pop-up or its shade fades away, the bar comes into sight.
bool IsBarCovered() {
  // A last pop-up that fades is allowed for: alone it gives 1 > 1, so the bar counts as free, but
  // with another one 2 > 1 still holds.
  auto& last = PopupManager::popupGO;
  auto popup = last && !IsBelowBar(*last) ? last->Get<PopupBase>() : nullptr;
  bool isLeaving = popup && (IsFading(last) || IsFading(popup->GetBlackBG()));
  return CountPopupsOverBar() > (isLeaving ? 1 : 0);
}

}  // namespace

void HeaderCoinBalance::OnStart() {
  if (_canvasGroup) _canvasGroup->SetAlpha(0);
}

void HeaderCoinBalance::OnApplicationPause(bool paused) {
  UntoldPrizes::Note(paused);
}

void HeaderCoinBalance::OnLateFrame() {
  if (!_canvasGroup) return;
  bool isOnTop = Clock::Time() <= _tweenEndTime && IsBarCovered();
  // The exchange stores the new state and yields the old one, so a fade starts on a change and not
  // again in each frame.
  if (isOnTop != std::exchange(_isOnTop, isOnTop)) {
    _fade.Kill();
    // With no pop-up left over the bar the switch takes no time, as the bar itself is in sight.
    _fade = Tween::Fade(_canvasGroup, isOnTop ? 1 : 0, CountPopupsOverBar() > 0 ? 0.3 : 0);
  }
  // The amount beneath is gone once the copy reaches an alpha of 1/12; at 0.05 it still has 0.4.
  _coveredAmount->SetAlpha(1 - 12 * _canvasGroup->Alpha());  // it stands elsewhere: only one can be read at a time
}

void HeaderCoinBalance::SetCoinTotalAmount(std::int64_t total) {
  // A text that still waits for its flash would otherwise overwrite this newer total.
  _coveredChange.Kill();
  _coinAmountLabel->Set(ToText(total, "N0"));
  if (!_myTopCopy) return;
  _myTopCopy->SetCoinTotalAmount(total);
  _myTopCopy->ShowOnTopLayer(1);
}

void HeaderCoinBalance::SetCoinTotalAmount(const std::string& total) {
  _coveredChange.Kill();
  // The copy is told before the early return, since its label may differ from this one.
  if (_myTopCopy) _myTopCopy->SetCoinTotalAmount(total);
  if (GetCurrentBalance() == total) return;
  Utils::ResetAllAnimatorTriggers(_quintillionCoverAnimator);
  _quintillionCoverAnimator->SetTrigger(StartTrigger);
  float cover = Utils::GetAnimationDuration(_quintillionCoverAnimator, "CoinBalance_CoverFX_Active");
  // The text changes halfway through the clip: after 0.5 seconds of a clip of 1.
  _coveredChange = After(cover / 2, this, [this, total] { _coinAmountLabel->Set(total); });
  if (_myTopCopy) _myTopCopy->ShowOnTopLayer(1);
}

void HeaderCoinBalance::PlayCoinAddedAnim(std::int64_t added) {
  _animator->SetTrigger(StartTrigger);
  _isReadUntil = Clock::Time() + _animator->ClipLength("Added");
  _coinAddedLabel->Set(Utils::ToNumberFormatted(added, 2));
  if (!_myTopCopy) return;
  _myTopCopy->PlayCoinAddedAnim(added);
  _myTopCopy->ShowOnTopLayer(5);
}

void HeaderCoinBalance::PlayCoinAddedAnimNoText() {
  // A running animation with a number isn't cut short by one without. If it starts at 10 and lasts
  // 2 seconds, this trigger is skipped until 12.
  if (Clock::Time() >= _isReadUntil) _animator->SetTrigger(StartNoTextTrigger);
  if (!_myTopCopy) return;
  _myTopCopy->PlayCoinAddedAnimNoText();
  _myTopCopy->ShowOnTopLayer(5);
}

void HeaderCoinBalance::ShowOnTopLayer(float seconds) {
  if (!_canvasGroup || CountPopupsOverBar() <= 0) return;
  // A shorter request never shortens a longer one: 5 seconds asked at 10 last until 15, even if 1
  // second is asked at 11.
  _tweenEndTime = std::max(_tweenEndTime, Clock::Time() + seconds);
}

std::string HeaderCoinBalance::GetCurrentBalance() const {
  return _coinAmountLabel->Value();
}

float HeaderCoinBalance::AlphaOver(const Box& place) const {
  // Call it on the bar's instance: it needs a copy to measure. The label of added coins is tested
  // by its own box, beside that of the copy.
  auto covers = [&](const Component& part) { return !place.Intersect(part.GetPlace().WorldBox()).IsEmpty(); };
  bool isCovered = covers(*_myTopCopy) || covers(*_myTopCopy->_coinAddedLabel);
  return isCovered ? _myTopCopy->_canvasGroup->Alpha() : 0;
}

}  // namespace UIlogic
