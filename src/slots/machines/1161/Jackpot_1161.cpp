/*
 * Drives the jackpot meters with two animators: one loops the locked or unlocked look, the other
 * lights a single meter. ShowLock stores the state and plays a transition when it changes.
 * Lighting a meter switches the loop off, and putting the light out starts it again from the
 * stored state. The amounts stay hidden until SetUp has meters to show.
 */
#include "slots/machines/1161/Jackpot_1161.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(Jackpot_1161);

namespace {

constexpr const char *TRIGGER_LOCKED = "Locked", *TRIGGER_TRANS_LOCKED = "TransLocked";
constexpr const char *TRIGGER_UNLOCKED = "Unlocked", *TRIGGER_TRANS_UNLOCKED = "TransUnlocked";

}  // namespace

void Jackpot_1161::OnCreated() {
  JackpotClassic::OnCreated();
  ToggleJackpotsObjects(false);
}

// A sale that has hidden the meters has made the lock forget whether it shows.
void Jackpot_1161::OnEnabled() {
  JackpotClassic::OnEnabled();
  // No transition here: the state is the same as before and only has to be shown again.
  SetJackpotLoopTrigger(false);
}

void Jackpot_1161::SetUp(const Settings& settings) {
  JackpotClassic::SetUp(settings);
  ToggleJackpotsObjects(!_meters.empty());
}

void Jackpot_1161::ToggleJackpotsObjects(bool shown) {
  for (auto& amount : JackpotAmountTexts)
    if (amount) amount->GetObject().SetActive(shown);
}

void Jackpot_1161::ShowLock(bool isLocked) {
  // Compares the old state with the new while storing it, so a repeated value triggers nothing.
  if (std::exchange(_currentIsJackpotLockedState, isLocked) != isLocked) SetJackpotLoopTrigger(true);
}

void Jackpot_1161::SetJackpotLoopTrigger(bool withTransition) {
  if (!_jackpotEffectsAnimator) return;
  if (_jackpotLockSpriteRenderer) _jackpotLockSpriteRenderer->SetAlpha(1);  // the clips fade it
  // Lighting a meter may have switched the animator off.
  _jackpotEffectsAnimator->SetEnabled(true);
  if (_currentIsJackpotLockedState)
    _jackpotEffectsAnimator->SetTrigger(withTransition ? TRIGGER_TRANS_LOCKED : TRIGGER_LOCKED);
  else
    _jackpotEffectsAnimator->SetTrigger(withTransition ? TRIGGER_TRANS_UNLOCKED : TRIGGER_UNLOCKED);
}

void Jackpot_1161::HighlightSpecificJackpot(JackpotHighlightsTypes type, bool isLit) {
  // An entry without a trigger name counts as absent, and then nothing changes at all.
  auto meter = std::ranges::find_if(_jackpotHighlightContainers, [type](const JackpotHighlight& each) {
    return each.Type == type && !each.HighlightAnimatorTrigger.empty();
  });
  if (meter == _jackpotHighlightContainers.end() || !_jackpotSpecificHighlightsAnimator) return;
  _jackpotSpecificHighlightsAnimator->Reset();
  if (!isLit) return SetJackpotLoopTrigger(false);
  // The loop has to stop, or its clips would go on fading the lock, whose alpha is set by hand
  // below.
  if (_jackpotEffectsAnimator) _jackpotEffectsAnimator->SetEnabled(false);
  if (_jackpotLockSpriteRenderer) _jackpotLockSpriteRenderer->SetAlpha(_currentIsJackpotLockedState ? 1 : 0);
  _jackpotSpecificHighlightsAnimator->SetTrigger(meter->HighlightAnimatorTrigger);
}
