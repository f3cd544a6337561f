/*
 * Writes its multiplier into the current machine and, by a separate call, fires the animator's
 * trigger. A multiplier of 1 or less is stored but leaves the text unchanged.
 */
#include "slots/engine/AnimatedWinMultiplier.h"

#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"

REGISTER_COMPONENT(AnimatedWinMultiplier);

void AnimatedWinMultiplier::SetWinMultiplier() {
  if (!Slot::instance) return;
  Slot::instance->WinMultiplier = _multiplierValue;
  if (_multiplierValue > 1 && _winMultiplierText)
    _winMultiplierText->Set((_isSmallText ? "x" : "X") + std::to_string(_multiplierValue));
}

void AnimatedWinMultiplier::ShowWinMultiplier() {
  if (_multiplierAnimator) _multiplierAnimator->SetTrigger(_startTrigger);
}
