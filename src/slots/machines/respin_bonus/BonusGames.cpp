/*
 * Gives each machine's re-spin bonus its own counter and panels on top of the shared
 * ReSpinJackpotBonus. The variants differ in how they show _leftSpinsCounter: as one number out of
 * a list, as flames driven by animator triggers, or as text in a fading panel. One of them also
 * plays the doubling of the total on its end panel.
 */
#include "slots/machines/respin_bonus/BonusGames.h"

#include "engine/content/Describe.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"

REGISTER_COMPONENT(BonusGame_1147);

namespace UIlogic {

REGISTER_COMPONENT(NumberedReSpins);
REGISTER_COMPONENT(BonusGame_1136);
REGISTER_COMPONENT(BonusGame_1137);
REGISTER_COMPONENT(BonusGame_1138);
REGISTER_COMPONENT(BonusGame_1141);

void NumberedReSpins::changeRemainingSpins() {
  if (_leftSpinsCounter == AllSpins) SlotSounds::Play(REAVEL_SOUND);
  // With 2 left only the second object is on. With 0 left the first three are off, and a fourth, 4
  // % 4 = 0, is on.
  for (int number = 1; auto& object : SpinsRemainingNumbers)
    object->SetActive(number++ % (AllSpins + 1) == _leftSpinsCounter);  // after 1, 2 and 3 comes the 0
}

void BonusGame_1136::OnCreated() {
  _round.complaints = {"BonusGame_1136 - Error setting result: {0}",
                       "BonusGame_1136 - BONUS SELECTOR REEL response not of type SlotsBonusGameSelectionResponse"};
}

// It doubles before the player's eyes, or the sign would promise as much again.
void BonusGame_1138::ShowEndPanel() {
  NumberedReSpins::ShowEndPanel();
  // A resumed bonus goes by the multiplier in the settings, any other by the mode the slot is in.
  bool isDoubled = _isResumed ? slot->Settings->isBonusGame->multiplier > 1 : slot->mode == SlotMode::bonusAndFreeSpins;
  EndPopup2xImage->SetActive(isDoubled);
  if (!isDoubled) return;
  _total = EndPopupTotalWinText->Value();
  // Shows the single win for 1.2 seconds: 500 first, then the 1000 kept in _total.
  EndPopupTotalWinText->Set(WinAmountText->Value());
  After(1.2, this, {this, &BonusGame_1138::Double});
}

void BonusGame_1138::Double() {
  if (!_total.empty()) EndPopupTotalWinText->Set(_total);
}

Tween BonusGame_1138::HideEndPanel() {
  // The panel may close before the 1.2 seconds are over; this puts the full total up first. Doing
  // it twice does no harm, as the text is only set again.
  Double();
  return NumberedReSpins::HideEndPanel();
}

// ---- 1137

void BonusGame_1137::ShowCounter() {
  spinsRemainingParent->SetActive(true);
  spinsRemainingAnim->SetTrigger(START_TRIGGER);
}

void BonusGame_1137::changeRemainingSpins() {
  auto number = static_cast<REMAINING_NUMBERS>(_leftSpinsCounter);
  // The number is remembered even when it is out of range. As it begins at THREE, a first call
  // with 3 left does nothing.
  if (std::exchange(currentNumber, number) == number || _leftSpinsCounter < 0 || _leftSpinsCounter > AllSpins) return;
  spinsRemainingAnim->SetInt("flames", _leftSpinsCounter);
  // With 1 left the trigger is set 3 - 1 = 2 times.
  if (number != REMAINING_NUMBERS::THREE) return doSpinsAnim(AllSpins - _leftSpinsCounter, MISS_TRIGGER);
  SlotSounds::Play(REAVEL_SOUND);
  doSpinsAnim(1, RESET_TRIGGER);
}

void BonusGame_1137::doSpinsAnim(int count, const char* trigger) {
  for (; count > 0; --count) spinsRemainingAnim->SetTrigger(trigger);
}

void BonusGame_1137::HideCounter() {
  spinsRemainingAnim->Play(OUTRO_ANIM);
  // Hidden only after the clip's length, or the outro would be cut off.
  After(spinsRemainingAnim->ClipLength(OUTRO_ANIM), this, [this] { spinsRemainingParent->SetActive(false); });
}

}  // namespace UIlogic

// ---- 1147

void BonusGame_1147::OnCreated() {
  _hasHugeCoins = true;
  _countSeconds = 1;
}

void BonusGame_1147::ShowCounter() {
  spinsRemaining_Panel->GetObject().SetActive(true);
  // Transparent before the fade begins, so the panel doesn't flash up.
  spinsRemaining_Panel->SetAlpha(0);
  Tween::Fade(spinsRemaining_Panel, 1, 0.3);
}

void BonusGame_1147::HideCounter() {
  Tween::Fade(spinsRemaining_Panel, 0, 0.3).OnDone([this] { spinsRemaining_Panel->GetObject().SetActive(false); });
}

void BonusGame_1147::ShowRunningWin() {
  bonusWinFrame_Panel->SetActive(true);
  if (auto symbol = slot->SymbolAt(0, 0)) symbol->TurnOnThisSymbolAndOffTheRest();
}
