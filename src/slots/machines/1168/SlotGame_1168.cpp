/*
 * Stages wins on the pay line and on the wheel, moving the camera between reels and wheel. A line
 * win starts in OnShowWin, and a jackpot among them goes on to ShowJackpotLine; a wheel win runs
 * from MoveCameraUp to Celebrate. Both ways end in SetSlotMode, which brings the camera down.
 * _nextStep holds the pending step so that the win button can cut it short, and _isInSlotMode
 * keeps the way back from running twice.
 */
#include "slots/machines/1168/SlotGame_1168.h"

#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/controls/slotController.h"
#include "slots/machines/prize_wheel/WheelNames.h"

using namespace wheelNames;

namespace Slots::_1168 {

REGISTER_COMPONENT(SlotGame_1168);
REGISTER_COMPONENT(Paytable_1168);
REGISTER_COMPONENT(SlotReel_1168);
REGISTER_COMPONENT(SlotOverrides_1168);

void SlotGame_1168::OnSlotObjectsReady() {
  JackpotWheelMachine::OnSlotObjectsReady();
  // OnChangedBet compares against this, so it has to be set before OnSlotReady makes its first
  // call.
  _minBetToQualify = slot->Settings->jackpotMinBet;
  _jackpotMinBetText->Set(Format("{0:n0}", _minBetToQualify));
}

void SlotGame_1168::OnSlotReady() {
  Fire(BackLightsAnimator, "Idle");
  ResetSlotAnimations();
  OnChangedBet();
  JackpotWheelMachine::OnSlotReady();
}

void SlotGame_1168::PlayIntro() {
  SlotSounds::Play(WELCOME_VOCALS);
  JackpotWheelMachine::PlayIntro();
}

void SlotGame_1168::OnChangedBet() {
  JackpotWheelMachine::OnChangedBet();
  // A bet equal to the minimum qualifies: with a minimum of 1,000, a bet of 999 gets LOOPQUALIFY
  // and 1,000 gets LOOP.
  Fire(JackpotBarAnimator, slot->refs.credits->totalBet() < _minBetToQualify ? LOOPQUALIFY : LOOP);
}

// ---- The line

void SlotGame_1168::OnSpinBegin(const SlotWinDataPtr& data) {
  JackpotWheelMachine::OnSpinBegin(data);
  // Cleared for each spin, because OnShowWin returns before setting it when there is no answer.
  _isJackpotWin = false;
}

void SlotGame_1168::ResetSlotAnimations() {
  Fire(PaylineAnimator, END);
  JackpotWheelMachine::ResetSlotAnimations();
}

void SlotGame_1168::OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) {
  SlotCallbacks::OnShowWin(win, answer);
  if (!answer) return;
  // Set before CelebrateLine, which reads it for the jackpot bar.
  _isJackpotWin = win.isJackpotWin;
  if (answer->winningLine.empty()) return;
  CelebrateLine(_isJackpotWin ? "WOW" : answer->winningLine.front().winLineType);
  if (!_isJackpotWin) return;
  if (auto& jackpot = answer->personalJackpotClassicWin) jackpot->aWinningLine.clear();  // it needs no second dance
  // The lambda keeps its own share of the answer, which therefore lives through the half second. A
  // total below 1 shows the answer's text instead of the number.
  After(0.5, this, [answer] {
    slotController::instance->UpdateWinAmountText(answer->totalWin < 1 ? answer->totalWinStr
                                                                       : ToText(answer->totalWin, "n0"));
  });
}

void SlotGame_1168::CelebrateLine(const std::string& row) {
  Fire(PaylineAnimator, START);
  if (IsJackpot() && !wheelOfWealthWin) {
    StopAutoSpin();
    // From now until the camera is back, OnReachedEndOfSpin holds the next spin.
    _isJackpotShown = true;
    After(postWinDelay + 1, this, {this, &SlotGame_1168::ShowJackpotLine});
  } else {
    SlotSounds::Play(WIN_SLOT_SOUNDS[Random::Int(0, 3)]);
  }
  setPaytableAnimation(row);
  for (auto& [key, reel] : slot->reels) Highlight(reel->SymbolAt(PayRow), SYMBOL_PLAY);
  if (_isJackpotWin) Fire(JackpotBarAnimator, "Jackpot");
}

void SlotGame_1168::ShowJackpotLine() {
  Fire(CameraAnimator, AT_PAYLINE_JACKPOT);
  OfferWinButton(true);
  // Without this, SetSlotMode would take the camera to be down already and return at once.
  _isInSlotMode = false;
  // The win show begins halfway through the camera's way up. Both steps go into _nextStep, so a
  // tap on the win button can cancel whichever is pending.
  _nextStep = After(CameraSeconds(CAMERA_UP) / 2, this, [this] {
    PlayWheelWinAnimations();
    _nextStep = After(CameraSeconds(JACKPOT_WIN) + postWinDelay + 2, this, {this, &SlotGame_1168::SetSlotMode});
  });
}

// The jackpot's pop-up waits until the camera is back.
void SlotGame_1168::OnReachedEndOfSpin() {
  _isJackpotShown ? AllowSpin(false) : JackpotWheelMachine::OnReachedEndOfSpin();
}

// ---- The wheel

void SlotGame_1168::MoveCameraUp(float startDelay) {
  // The sound comes half a second after the camera starts: with a delay of 2, the camera moves at
  // 2 and the sound plays at 2.5.
  PlayLater(startDelay + 0.5, CAMERA_UP_SOUND);
  After(startDelay, this, [this] {
    _isInSlotMode = false;
    Fire(BackLightsAnimator, "Idle");
    Fire(CameraAnimator, CAMERA_UP);
    Fire(JackpotBarAnimator, LOOP);
    SlotSounds::Play(WHEEL_SPIN_VOCALS_SOUND);
    SlotSounds::Stop(AMBIANT_SOUND);
  });
}

void SlotGame_1168::Celebrate(bool isJackpot) {
  // The argument decides only about the button; animations and timing ask IsJackpot().
  OfferWinButton(isJackpot);
  onWheelStoppedSpinning();
  PlayWheelWinAnimations();
  // The wait lasts as long as the camera clip that was just started, plus postWinDelay.
  _nextStep = After(CameraSeconds(IsJackpot() ? JACKPOT_WIN : AT_REGULAR_WIN) + postWinDelay, this,
                    {this, &SlotGame_1168::postWheelWinLogic});
}

void SlotGame_1168::onWheelStoppedSpinning() {
  Fire(JackpotBarAnimator, LOOP);
  addPrizeToUser();
}

void SlotGame_1168::PlayWheelWinAnimations() {
  Fire(BackLightsAnimator, "Win");
  Fire(CameraAnimator, IsJackpot() ? JACKPOT_WIN : AT_REGULAR_WIN);
  if (!IsJackpot()) return SlotSounds::Play(WHEEL_WIN);
  Fire(JackpotBarAnimator, "Jackpot");
  for (const char* sound : {JACKPOT_SOUND, JACKPOT_VOCLAS_SOUND}) SlotSounds::Play(sound);
}

void SlotGame_1168::onWinButtonClicked() {
  OfferWinButton(false);
  for (const char* sound : {"press", CAMERA_DOWN_SOUND}) SlotSounds::Play(sound);
  // The timed step is cancelled first, or the celebration would be ended a second time later on.
  _nextStep.Kill();
  _nextStep = After(DownSeconds(), this, {this, &SlotGame_1168::postWheelWinLogic});
}

void SlotGame_1168::postWheelWinLogic() {
  EndCelebration();
  SetSlotMode();
}

void SlotGame_1168::SetSlotMode() {
  // The first call flips the flag and does the work; further calls find it true and leave.
  if (std::exchange(_isInSlotMode, true)) return;
  OfferWinButton(false);
  ResetSlotAnimations();
  Fire(CameraAnimator, IsJackpot() ? JACKPOT_DOWN : AT_REGULAR_WIN_DOWN);
  Fire(BackLightsAnimator, "Idle");
  // One second after the camera is down, the jackpot hold is lifted and the reels take over.
  // OnChangedBet then sets the jackpot bar by the current bet again, as the celebration had
  // changed it.
  After(DownSeconds() + 1, this, [this] {
    _isJackpotShown = false;
    ReturnToReels();
    OnChangedBet();
  });
  // MoveCameraUp stops the ambient sound, but ShowJackpotLine doesn't. Stopping it here first
  // keeps it from playing twice.
  for (const char* sound : {WHEEL_SPIN_SOUND, AMBIANT_SOUND}) SlotSounds::Stop(sound);
  for (const char* sound : {CROWD, WHEEL_WIN_VOCALS_SOUND, WHEEL_BUTTON_CLICK, AMBIANT_SOUND}) SlotSounds::Play(sound);
}

}  // namespace Slots::_1168
