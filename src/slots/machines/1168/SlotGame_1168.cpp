#include "slots/machines/1168/SlotGame_1168.h"

#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/controls/slotController.h"

namespace Slots::_1168 {

REGISTER_COMPONENT(SlotGame_1168);
REGISTER_COMPONENT(Paytable_1168);
REGISTER_COMPONENT(SlotReel_1168);
REGISTER_COMPONENT(SlotOverrides_1168);

void SlotGame_1168::OnSlotReady() {
  _minBetToQualify = slot->Settings->jackpotMinBet;
  _jackpotMinBetText->Set(Format("{0:n0}", _minBetToQualify));
  Fire(BackLightsAnimator, "Idle");
  ResetSlotAnimations();
  OnChangedBet();
  JackpotWheelMachine::OnSlotReady();
}

void SlotGame_1168::PlayIntro() {
  SlotSounds::Play("Welcome Vocals");
  JackpotWheelMachine::PlayIntro();
}

void SlotGame_1168::OnChangedBet() {
  JackpotWheelMachine::OnChangedBet();
  Fire(JackpotBarAnimator, slot->refs.credits->totalBet() < _minBetToQualify ? "LoopQualify" : "Loop");
}

// ---- The line

void SlotGame_1168::OnSpinBegin(const SlotWinDataPtr& data) {
  JackpotWheelMachine::OnSpinBegin(data);
  _isJackpotWin = false;
}

void SlotGame_1168::ResetSlotAnimations() {
  Fire(PaylineAnimator, END);
  JackpotWheelMachine::ResetSlotAnimations();
}

void SlotGame_1168::OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) {
  SlotCallbacks::OnShowWin(win, answer);
  if (!answer) return;
  _isJackpotWin = win.isJackpotWin;
  if (answer->winningLine.empty()) return;
  CelebrateLine(_isJackpotWin ? "WOW" : answer->winningLine.front().winLineType);
  if (!_isJackpotWin) return;
  After(0.5, this, [answer] {
    slotController::instance->UpdateWinAmountText(answer->totalWin < 1 ? answer->totalWinStr
                                                                       : ToText(answer->totalWin, "n0"));
  });
}

void SlotGame_1168::CelebrateLine(const std::string& row) {
  Fire(PaylineAnimator, START);
  if (IsJackpot() && !wheelOfWealthWin) {
    StopAutoSpin();
    _isJackpotShown = true;
    After(postWinDelay + 1, this, {this, &SlotGame_1168::ShowJackpotLine});
  } else {
    SlotSounds::Play(Format("WinSlot{0}", Random::Int(1, 4)));
  }
  setPaytableAnimation(row);
  for (auto& [key, reel] : slot->reels) Highlight(reel->SymbolAt(PayRow), "playWin");
  if (_isJackpotWin) Fire(JackpotBarAnimator, "Jackpot");
}

void SlotGame_1168::ShowJackpotLine() {
  Fire(CameraAnimator, "PaylineJP");
  OfferWinButton(true);
  _isInSlotMode = false;
  _nextStep = After(CameraSeconds("Up") / 2, this, [this] {
    PlayWheelWinAnimations();
    _nextStep = After(CameraSeconds("JPWin") + postWinDelay + 2, this, {this, &SlotGame_1168::SetSlotMode});
  });
}

// The jackpot's pop-up ends the spin once more, and may do so after the camera has come back.
void SlotGame_1168::ReleaseSpinButton() {
  if (!_isJackpotShown) AllowSpin(true);
}

// ---- The wheel

void SlotGame_1168::MoveCameraUp(float startDelay) {
  PlayLater(startDelay + 0.5, "Up");
  After(startDelay, this, [this] {
    _isInSlotMode = false;
    Fire(BackLightsAnimator, "Idle");
    Fire(CameraAnimator, "Up");
    Fire(JackpotBarAnimator, "Loop");
    SlotSounds::Play("WheelSpinVocals");
    SlotSounds::Stop("AmbiantLoop");
  });
}

void SlotGame_1168::Celebrate(bool isJackpot) {
  OfferWinButton(isJackpot);
  onWheelStoppedSpinning();
  PlayWheelWinAnimations();
  _nextStep = After(CameraSeconds(IsJackpot() ? "JPWin" : "RegularWin") + postWinDelay, this,
                    {this, &SlotGame_1168::postWheelWinLogic});
}

void SlotGame_1168::onWheelStoppedSpinning() {
  Fire(JackpotBarAnimator, "Loop");
  addPrizeToUser();
}

void SlotGame_1168::PlayWheelWinAnimations() {
  Fire(BackLightsAnimator, "Win");
  Fire(CameraAnimator, IsJackpot() ? "JPWin" : "RegularWin");
  if (!IsJackpot()) return SlotSounds::Play("WheelWin");
  Fire(JackpotBarAnimator, "Jackpot");
  for (const char* sound : {"JackpotSound", "JackpotVocalsSound"}) SlotSounds::Play(sound);
}

void SlotGame_1168::onWinButtonClicked() {
  OfferWinButton(false);
  ClearWinMeter("");
  for (const char* sound : {"press", "Down"}) SlotSounds::Play(sound);
  _nextStep.Kill();
  _nextStep = After(DownSeconds(), this, {this, &SlotGame_1168::postWheelWinLogic});
}

void SlotGame_1168::postWheelWinLogic() {
  EndCelebration();
  SetSlotMode();
}

void SlotGame_1168::SetSlotMode() {
  if (std::exchange(_isInSlotMode, true)) return;
  OfferWinButton(false);
  ResetSlotAnimations();
  Fire(CameraAnimator, IsJackpot() ? "JPWinDown" : "RegularDown");
  Fire(BackLightsAnimator, "Idle");
  After(DownSeconds() + 1, this, [this] {
    _isJackpotShown = false;
    ReturnToReels();
    OnChangedBet();
  });
  for (const char* sound : {"WheelSpin", "AmbiantLoop"}) SlotSounds::Stop(sound);
  for (const char* sound : {"Crowd", "WheelWinVocals", "WheelSpinButtonClick", "AmbiantLoop"}) SlotSounds::Play(sound);
}

}  // namespace Slots::_1168
