/*
 * Shows a symbol's amount and animates it. InitSymbol writes an amount at once, while
 * UpdateWinAmount counts up to one by calling InitSymbol for each step, so both keep the
 * remembered amount and the text together. Animators, text and sprite are optional, and a symbol
 * lacking one skips that part. FreeSpinsSymbol changes the timing: its amount appears after the
 * win clip, and it is scaled up while counting.
 */
#include "slots/machines/1165/GemSymbol.h"

#include "core/NumberText.h"
#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "slots/engine/SlotSymbol.h"

REGISTER_COMPONENT(GemSymbol);
REGISTER_COMPONENT(FreeSpinsSymbol);
REGISTER_COMPONENT(DiamondSymbol);
REGISTER_COMPONENT(JackpotSymbol);
REGISTER_COMPONENT(StoneSymbol);

namespace {

constexpr const char* PLAY_WIN_TRIGGER = "playwin";
constexpr const char* PLAY_WIN_LOOP_TRIGGER = "playwinLoop";
constexpr const char* PLAYWIN_ANIM_NAME = "Symbol_2";
constexpr const char* SCALE_UP_TRIGGER = "ScaleUp";
constexpr const char* SCALE_DOWN_TRIGGER = "ScaleDefault";
constexpr const char* PARTICLE_START_TRIGGER = "Start";
constexpr const char* PARTICLE_END_TRIGGER = "End";
constexpr const char* PARTICLE_RESET_TRIGGER = "Reset";
constexpr Color ON_COLOR{1, 1, 1, 1}, OFF_COLOR{0.25f, 0.25f, 0.25f, 0.6f};
constexpr int Mini = 3, Super = 7;

}  // namespace

std::optional<int> GemSymbol::JackpotLevelOf(int symbol) {
  // Symbols 3 to 7 become levels 0 to 4: symbol 5 gives 2, while 2 and 8 give nothing.
  return symbol >= Mini && symbol <= Super ? std::optional(symbol - Mini) : std::nullopt;
}

void GemSymbol::OnStart() {
  if (_winAmountText) _winAmountTween = _winAmountText->Get<TweenAnimation>();
}

// A gem comes out of the pool again without the amount of its last win.
void GemSymbol::OnDisabled() {
  // The count must die before the text is emptied, or its next step would write an amount again.
  _count.Kill();
  if (!_winAmountText) return;
  _winAmountText->Set("");
  ToggleWinAmountText(true);
}

void GemSymbol::Trigger(std::string_view trigger) const {
  if (_animator) _animator->SetTrigger(trigger);
}

void GemSymbol::InitSymbol(std::int64_t amount) {
  _currentRunningWinAmount = amount;
  if (_winAmountText) _winAmountText->Set(Utils::ToNumberFormatted(amount, 2));
}

void GemSymbol::ToggleWinAmountText(bool show) {
  if (_winAmountText) _winAmountText->GetObject().SetActive(show);
}

void GemSymbol::PlayWinAnimation(bool isLoop, Action<> onFinished) {
  Trigger(isLoop ? PLAY_WIN_LOOP_TRIGGER : PLAY_WIN_TRIGGER);
  // Does not wait for the animation: onFinished runs as soon as the trigger is set.
  onFinished();
}

void GemSymbol::PlayParticleAnimation(bool isEnd) {
  if (_particleAnimator) _particleAnimator->SetTrigger(isEnd ? PARTICLE_END_TRIGGER : PARTICLE_START_TRIGGER);
}

void GemSymbol::ResetParticleAnimation() {
  if (_particleAnimator) _particleAnimator->SetTrigger(PARTICLE_RESET_TRIGGER);
}

void GemSymbol::UpdateWinAmount(std::int64_t finalAmount, double seconds, Action<> onFinished) {
  // With no text there is nothing to count, so the caller goes on at once and the remembered
  // amount stays as it was.
  if (!_winAmountText) return onFinished();
  if (_winAmountTween) _winAmountTween->Restart();
  // Starts from the amount now shown: after InitSymbol(100), a final amount of 300 counts from 100
  // to 300.
  _count = Tween::Number(this, _currentRunningWinAmount, finalAmount, seconds,
                         [this](std::int64_t amount) { InitSymbol(amount); });
  if (onFinished) _count.OnDone(std::move(onFinished));
}

void GemSymbol::SetSpriteActiveVisibility(bool isVisible) {
  if (!_targetSpriteRenderer) return;
  _targetSpriteRenderer->color = isVisible ? ON_COLOR : OFF_COLOR;
  if (auto symbol = Get<SlotSymbol>()) symbol->onColor = _targetSpriteRenderer->color;  // when the reels light up, too
}

void FreeSpinsSymbol::PlayWinAnimation(bool, Action<> onFinished) {
  Trigger(PLAY_WIN_TRIGGER);
  // The amount stays hidden until the clip has run its length; isLoop makes no difference here.
  After(ClipLength(PLAYWIN_ANIM_NAME), this, [this, onFinished] {
    ToggleWinAmountText(true);
    onFinished();
  });
}

void FreeSpinsSymbol::UpdateWinAmount(std::int64_t finalAmount, double seconds, Action<> onFinished) {
  Trigger(SCALE_UP_TRIGGER);
  // The base also calls this step when there is no text, so the scaling up is undone in that case
  // too.
  GemSymbol::UpdateWinAmount(finalAmount, seconds, [this, onFinished] {
    Trigger(SCALE_DOWN_TRIGGER);
    onFinished();
  });
}
