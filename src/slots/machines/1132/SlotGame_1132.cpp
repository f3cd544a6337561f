/*
 * Locks the jackpots below a minimum bet, and colours the reels and lights the cabinet at a win.
 * Each change of bet compares the total bet with the setting again and shows or hides the lock,
 * and a tap on it asks the credits to unlock. The win callbacks raise one shared flag, which the
 * next spin reads to know that there is something to put back.
 */
#include "slots/machines/1132/SlotGame_1132.h"

#include "core/NumberText.h"
#include "engine/content/Describe.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/machines/common/HasJackpot.h"

REGISTER_COMPONENT(SlotGame_1132);

// ---- The lock

void SlotGame_1132::OnInitializing() {
  // Must be read before a win tints the sprite, since OnSpinBegin puts this colour back.
  _originalReelColor = ReelColorSprite->color;
  Slot::OnSlotStateChangeTo.Add(this, [this](SlotState) { LightTapToPlay(); });
  Slot::OnSlotModeChanged.Add(this, [this](SlotMode) { LightTapToPlay(); });
}

void SlotGame_1132::LightTapToPlay() {
  tapToPlayObj->SetInteractable(slot->TakesPlayersBet());
}

void SlotGame_1132::UpdateJackpotsArray() {
  _minBetQualified = slot->Settings->jackpotMinBet;
  // A bet equal to the minimum qualifies: with a minimum of 500, 499 is locked and 500 is not.
  bool isLocked = slot->refs.credits->totalBet() < _minBetQualified;
  tapToPlayObj->GetObject().SetActive(isLocked);
  disabledJackpot->SetActive(isLocked);
  minBetText->Set(Utils::ToNumberFormatted(_minBetQualified, 1));
}

void SlotGame_1132::OnClick_TapToPlay() {
  if (slot->TakesPlayersBet()) slot->refs.credits->UnlockJackpot(_minBetQualified);
}

// ---- The lights

void SlotGame_1132::OnSpinBegin(const SlotWinDataPtr&) {
  // Reads and clears the flag in one step, so a spin after no win leaves the colour and the
  // animator alone.
  if (!std::exchange(_isShowingAnim, false)) return;
  ReelColorSprite->color = _originalReelColor;
  MachineLightAnimator->Reset();
}

void SlotGame_1132::OnReelLand(int reelIndex) {
  SlotCallbacks::OnReelLand(reelIndex);
  // Landings are counted from 1 here: of five reels, only the call with 5 passes, when the whole
  // result is in view.
  if (reelIndex != slot->numberOfReels || !slot->SpinResponse || !HasJackpot(*slot->SpinResponse)) return;
  ReelColorSprite->color = ReelWinColor;
  _isShowingAnim = true;
}

void SlotGame_1132::OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) {
  SlotCallbacks::OnShowWin(win, answer);
  ReelColorSprite->color = ReelWinColor;
  ShowLight(WIN_ANIM);
}

void SlotGame_1132::OnShowFreeSpinsSymbolsWin() {
  SlotCallbacks::OnShowFreeSpinsSymbolsWin();
  ShowLight(FREE_SPINS_ANIM);
}

void SlotGame_1132::ShowLight(const char* trigger) {
  _isShowingAnim = true;
  MachineLightAnimator->SetTrigger(trigger);
}
