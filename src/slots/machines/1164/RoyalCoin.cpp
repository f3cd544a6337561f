/*
 * Gives a coin its tint, amount and freedom from the reel mask, flies it to a target, and adds its
 * worth to a panel. A flight is set up by chained calls and begins with PlayAnimation; on arrival
 * it runs its callback, through which the machine raises the panel's amount. The panel keeps its
 * running total inside the count, so one count must finish before another starts.
 */
#include "slots/machines/1164/RoyalCoin.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/controls/slotController.h"
#include "slots/machines/1164/SlotGame_1164.h"

REGISTER_COMPONENT(RoyalCoin);
REGISTER_COMPONENT(RoyalMatchLinkCoinIncomingExperience);
REGISTER_COMPONENT(LuckyLinkWinPanel1164);

const std::vector<Ref<SpriteRenderer>>& RoyalCoin::GetSpriteRenderers() {
  // An optional, so that a coin without any sprites is also searched only once.
  if (!_spriteRenderers) {
    _spriteRenderers = GetObject().GetAllInChildren<SpriteRenderer>(true);
    // Left out of the list, this sprite escapes both the tint and the change of clipping.
    std::erase(*_spriteRenderers, _ignoredSpriteRenderer);
  }
  return *_spriteRenderers;
}

void RoyalCoin::Tint(bool state) {
  Color color = state ? Color::White() : _tintColor;
  for (auto& sprite : GetSpriteRenderers())
    if (sprite) sprite->color = color;
  if (_coinText) _coinText->color = color;
}

void RoyalCoin::SetWinAmount(std::int64_t amount) {
  _winAmount = amount;
  if (_coinText) _coinText->Set(Utils::ToNumberFormatted(amount, 2));
}

void RoyalCoin::IgnoreMasking() {
  SlotGame_1164::AddSortingGroupToObject(GetObject());
  for (auto& sprite : GetSpriteRenderers())
    if (sprite) sprite->clipping = Clipping::None;
}

// ---- The flight

using Flight = RoyalMatchLinkCoinIncomingExperience;

Flight& Flight::WithTargetTransform(Ref<Object> target) {
  _target = std::move(target);
  return *this;
}

Flight& Flight::WithReachedTargetCallback(Action<> action) {
  _onReachedTargetCallback = std::move(action);
  return *this;
}

Flight& Flight::WithAnimationCompletedCallback(Action<> action) {
  _onAnimationCompleteCallback = std::move(action);
  return *this;
}

Flight& Flight::WithDestroyObjectOnCompletion(bool destroys) {
  _shouldDestroyOnComplete = destroys;
  return *this;
}

Flight& Flight::PlayAnimation() {
  // Keeping the world place lets the coin start from where it is; the move to local zero then ends
  // on the target.
  GetObject().SetParent(_target, Keep::WorldPlace);
  GetPlace().SetLocalScale(0.5f);
  GetPlace().SetWorldRotation(0);
  Tween::MoveLocal(GetObject(), {}, moveToTargetDuration).OnDone({this, &Flight::Arrive});
  return *this;
}

void Flight::Arrive() {
  _onReachedTargetCallback();
  // The coin rests on the target for a moment after its amount is handed over, and is destroyed
  // only if that was asked for.
  After(destroyTimeDelay, this, [this] {
    _onAnimationCompleteCallback();
    if (_shouldDestroyOnComplete) GetObject().Destroy();
  });
}

// ---- The panel

void LuckyLinkWinPanel1164::TogglePanel(bool state) {
  // Only opening clears the amount, so the total stays readable while the panel closes.
  if (state) {
    _currentRunningWinAmount = 0;
    _winAmountText->Set("");
    GetObject().SetActive(true);
  }
  _animator->SetTrigger(state ? START : END);
}

void LuckyLinkWinPanel1164::UpdateWinPanelAmount(std::int64_t amount) {
  if (_winAmountTween) _winAmountTween->Restart();
  SlotSounds::Play("cash");
  // Brings the running amount to its end before it is used as the new start. If 200 arrives while
  // the panel is still counting to 300, it jumps to 300 and goes on to 500; otherwise the rest of
  // the first coin would be lost.
  _count.Complete();
  _count =
      Tween::Number(this, _currentRunningWinAmount, _currentRunningWinAmount + amount, 0.2, [this](std::int64_t coins) {
        std::string text = ToText(_currentRunningWinAmount = coins, "N0");
        _winAmountText->Set(text);
        if (slotController::instance) slotController::instance->UpdateWinAmountText(text);
      });
}
