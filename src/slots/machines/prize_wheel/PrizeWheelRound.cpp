// From the spin that wins the wheel until the camera is back at the reels.
#include "slots/machines/prize_wheel/PrizeWheelMachine.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/content/Resources.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCompute.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/controls/slotController.h"
#include "slots/machines/common/PopupGate.h"
#include "slots/machines/common/ReSpinRound.h"
#include "slots/machines/prize_wheel/WheelNames.h"
#include "ui/Utils.h"

using namespace wheelNames;

namespace {

// Twenty-four of these make the full 360 degrees.
constexpr float DegreesOfAWedge = 15;

}  // namespace

// ---- The camera

float PrizeWheelMachine::CameraSeconds(const std::string& move) const {
  // With no animator the move counts as 0 seconds, so whatever is timed by it still runs, only
  // sooner.
  return CameraAnimator ? CameraAnimator->ClipLength(_names.cameraClips + move) : 0;
}

// One word serves as the trigger and, behind the prefix in _names, as the clip's name, so the wait
// fits the clip just started.
void PrizeWheelMachine::MoveCamera(const std::string& move, float pause, Action<> after) {
  Fire(CameraAnimator, move);
  After(CameraSeconds(move) + pause, this, std::move(after));
}

// ---- Up to the wheel

// In bonus mode an automatic spin would turn the reels with nobody to stop them.
void PrizeWheelMachine::PauseAutoSpin() {
  // Reads the old mode and clears it in one step. The flag lasts until ReturnToReels uses it up or
  // the player presses the machine's own button.
  _resumesAutoSpin = std::exchange(slot->SpinMode, SlotSpinMode::none) == SlotSpinMode::autoSpin;
  slotController::instance->SpinBtn->StopIfInAutoSpin();
}

// All times count from this call and none waits for another. With a startDelay of 3 and a camera
// clip of 2 seconds, the camera leaves at 3 and the wheel is offered at 3 + 2 + 1 = 6. An override
// of MoveCameraUp doesn't shift that offer, which goes by the CAMERA_UP clip.
void PrizeWheelMachine::startBonusGame(float startDelay) {
  slot->setMode(SlotMode::bonusFeature);
  // No symbol there, or another than the wheel, means that nothing blinks; the round starts all
  // the same.
  if (auto symbol = slot->SymbolAt(2, PayRow); symbol && symbol->symbolIndex == WheelSymbol)
    Highlight(symbol, "WinBlink");
  PlayLater(0.5, JACKPOT_BELL);
  After(2, this, [this] {
    // StopOnWedge fades this to 0, so a second round would show nothing without the reset.
    JackpotsAnticipatorObject->Get<Graphic>()->SetAlpha(1);
    JackpotsAnticipatorObject->SetActive(true);
    setPaytableAnimation("Spin");
    ClearWinMeter("Spin the Wheel!");
  });
  MoveCameraUp(startDelay);
  After(startDelay, this, [] { SlotSounds::Play(SOUNDS_NAMES::bonusGameBg); });
  After(startDelay + CameraSeconds(CAMERA_UP) + 1, this, {this, &PrizeWheelMachine::OfferWheel});
}

// The two voices ignore startDelay; only the camera and its sound wait for it.
void PrizeWheelMachine::MoveCameraUp(float startDelay) {
  PlayLater(1, WOW_TEXT);
  PlayLater(3, WoW_ANNOUNCEMENT + ToText(Random::Int(1, 5)));
  After(startDelay, this, [this] { Fire(CameraAnimator, CAMERA_UP); });
  PlayLater(startDelay + 0.5, CAMERA_UP_SOUND);
}

// IsEnabled is more than looks: onSpinButtonClicked turns back when it is off.
void PrizeWheelMachine::AllowWheel(bool isAllowed) {
  WheelSpinButton->IsEnabled = isAllowed;
  WheelSpinButton->Get<Graphic>()->tint = isAllowed ? Color() : StateColors().disabled;
}

// Runs again when an answer fails, so it restores all that onSpinButtonClicked took away: the
// button, the handler, the leave to spin and the time limit.
void PrizeWheelMachine::OfferWheel() {
  AllowWheel(true);
  SpinButton::OnSpinButtonClicked.AddOnly(this, &PrizeWheelMachine::OnMachinesButtonClicked);
  AllowSpin(true);
  WaitForPlayer();
  OnWheelWaits(true);
}

void PrizeWheelMachine::WaitForPlayer() {
  // Kept as a job so that a click can kill it; left running, it could spin a wheel that has been
  // offered anew.
  autoSpinJob = After(autoSpinTimeDelay, this, {this, &PrizeWheelMachine::OnAutoSpinTimeOut});
}

// A prize over the wheel gives the player his time anew.
void PrizeWheelMachine::OnAutoSpinTimeOut() {
  if (PopupGate::IsAnyShown()) return WaitForPlayer();
  CheckForPopupsPreCallback({this, &PrizeWheelMachine::onSpinButtonClicked});
}

// A press here gives up the automatic spins. The time-out goes to onSpinButtonClicked directly, so
// after it they resume.
void PrizeWheelMachine::OnMachinesButtonClicked() {
  _resumesAutoSpin = false;
  onSpinButtonClicked();
}

// ---- Its turn

void PrizeWheelMachine::onSpinButtonClicked() {
  // The machine's button and the time-out both end here. The first one through switches the wheel
  // off, which keeps it to one request for each offer.
  if (!WheelSpinButton->IsEnabled) return;
  AllowWheel(false);
  autoSpinJob.Kill();
  AllowSpin(false);
  SpinButton::OnSpinButtonClicked.Remove(this, &PrizeWheelMachine::OnMachinesButtonClicked);
  SlotSounds::Play(WHEEL_BUTTON_CLICK);
  OnWheelWaits(false);
  ReSpinRound::Ask({this, &PrizeWheelMachine::setResult},
                   {_names.className + ": error -> {0}", _names.className + ": " + SelectorComplaints().wrongType});
}

void PrizeWheelMachine::setResult(ReSpinRound::Answer answer) {
  // Without an answer wheelOfWealthWin stays as it was, and the player may try again for the same
  // wedge.
  if (!answer) return OfferWheel();
  // Stored before the wheel turns, because addPrizeToUser reads it only after the stop.
  response = answer;
  try {
    spinWheel();
    if (answer->resetJackpot) slot->UpdateJackpots(answer->resetJackpot);
  } catch (const std::exception& error) {
    LogError(Format("Something went wrong on BonusGame {0}, ex -> {1}", slot->gameId, error.what()));
  }
}

// The wedge comes from the spin that won the wheel; the answer brings the money. The turn takes as
// long as the clip, so StopOnWedge comes as both end. Index 3 gives 15 * (3 - 1) = 30 degrees,
// index 1 gives 0.
void PrizeWheelMachine::spinWheel() {
  if (!wheelOfWealthWin) return LogError("'wheelOfWealthWin is NULL!");
  int index = wheelOfWealthWin->uiIndex;
  float seconds = Utils::GetAnimationDuration(WheelAnimator, _names.wheelClip);
  After(seconds, this, [this, index] { StopOnWedge(index); });

  WheelArrowON->SetActive(true);
  for (auto& animator : {CameraAnimator, WheelAnimator, BackLightsAnimator}) Fire(animator, "Spin");
  SlotSounds::Play(WHEEL_SPIN_SOUND);
  After(1, this, [] { ClearWinMeter(Utils::GetSpinMessage()); });
  // The clip makes the full turns.
  Tween::Rotate(WheelTransform, DegreesOfAWedge * (static_cast<float>(index) - 1), seconds).Ease(Ease::InOutSine);
}

// A wedge that the game data don't know pays all the same.
void PrizeWheelMachine::StopOnWedge(int index) {
  Fire(BackLightsAnimator, "Win");
  toggleWheelArrowBlinkTween(true);
  setPaytableAnimation("Reset");
  ParticlesConfettiUSD->GetObject().SetActive(true);
  // Switched off only when the fade is over, or it would vanish at once.
  Tween::Fade(JackpotsAnticipatorObject->Get<Graphic>(), 0, 0.5).OnDone([this] {
    JackpotsAnticipatorObject->SetActive(false);
  });
  PlayLater(3.5, FLYING_COINS);
  // An index outside the list counts as no jackpot instead of reading past its end.
  bool isJackpot = index >= 0 && index < std::ssize(wheelOfWealth) && wheelOfWealth[index].isJackpot;
  // A wide wedge takes its side from its index: 7 is odd and gets the left mask, 8 the right one.
  Fire(WheelWinMasksAnimator, !IsWide(isJackpot) ? WIN_MASK_NARROW
                              : index % 2        ? WIN_MASK_WIDE_LEFT
                                                 : WIN_MASK_WIDE_RIGHT);
  // Gets the width, not the jackpot flag, so a machine that overrides IsWide also decides which
  // wedges get the big celebration.
  Celebrate(IsWide(isJackpot));
}

void PrizeWheelMachine::toggleWheelArrowBlinkTween(bool isOn) {
  // Killed first, or a second call would leave two blinks flipping the arrow against each other.
  wheelArrowBlinkSequence.Kill();
  if (!isOn) return WheelArrowON->SetActive(false);
  auto flip = [this] { WheelArrowON->SetActive(!WheelArrowON->IsActive()); };
  wheelArrowBlinkSequence = Sequence(this).Wait(0.2).Call(flip).Loops(-1);
}

// ---- The prize

void PrizeWheelMachine::Celebrate(bool isJackpot) {
  if (Random::Float(0, 1) < 0.5f)
    Utils::PlaySoundWithDelay(1, this, "crowd", {}, nullptr, SOUNDS_NAMES::other, 0.6f);
  else
    PlayLater(1, CROWD);
  // Pays before the camera leaves. A plain wedge then goes down by itself, while a jackpot stays
  // up until onWinButtonClicked.
  onWheelStoppedSpinning();
  if (!isJackpot) {
    PlayLater(6, CAMERA_DOWN_SOUND);
    return MoveCamera(CAMERA_DOWN, 0, {this, &PrizeWheelMachine::postWheelWinLogic});
  }
  OfferWinButton(true);
  SlotSounds::Play(WHEEL_JACKPOT_WIN);
  SlotSounds::Play("crowd");
  PlayLater(4, WOW_TEXT);
  Fire(CameraAnimator, JACKPOT_WIN);
}

void PrizeWheelMachine::OfferWinButton(bool isOffered) {
  WinButton->IsEnabled = isOffered;
  WinButton->GetObject().SetActive(isOffered);
}

void PrizeWheelMachine::addPrizeToUser() {
  Fire(WheelWinMasksAnimator, "Reset");  // once the wedge has blinked
  if (!response) return LogError("'response' object is NULL!");
  // Has to come before the exchange, since SettleBalance reads response.
  ShowBalance();
  // Emptied here, so a second call ends in the log and shows no prize twice. The copy in the tween
  // keeps the answer alive while it counts.
  auto paid = std::exchange(response, nullptr);
  slotController::instance->UpdateWinAmount(paid->deltaVoraCoins, paid->deltaVoraCoinsStr, 0);
  slotController::instance->UpdateRemarksText("WoW!");
  PrizeText->GetObject().Parent()->SetActive(true);
  Tween::Number(PrizeText, 0, paid->deltaVoraCoins, 1.5, [this, paid](std::int64_t coins) {
    // A text from the server stands there whole from the first step; only without one does the
    // number count up.
    PrizeText->Set(paid->deltaVoraCoinsStr.empty() ? ToText(coins, "N0") : paid->deltaVoraCoinsStr);
  });
  resetWinningSymbolsAnimation();
}

void PrizeWheelMachine::ShowBalance() {
  if (auto coins = Resources::LoadTemplate("Prefab/CoinAnim"))
    Object::CopyAt(coins, WheelSpinButton->GetPlace().WorldPosition());
  SettleBalance();
}

// Needs a response that is set; it isn't checked here.
void PrizeWheelMachine::SettleBalance(CoinFlight flight) const {
  Slot::ShowBalance(response->totalVoraCoins, response->voraCoinsStr, std::move(flight));
}

// ---- Down again

void PrizeWheelMachine::onWinButtonClicked() {
  // Withdrawn first, so that a second press can't send the camera down twice.
  OfferWinButton(false);
  Fire(BackLightsAnimator, "Reset");
  SlotSounds::Play("press");
  SlotSounds::Stop(WHEEL_JACKPOT_WIN);
  SlotSounds::Play(CAMERA_DOWN_SOUND);
  MoveCamera(JACKPOT_DOWN, 0, {this, &PrizeWheelMachine::postWheelWinLogic});
}

void PrizeWheelMachine::postWheelWinLogic() {
  EndCelebration();
  Fire(BackLightsAnimator, "Reset");
  ReturnToReels();
}

void PrizeWheelMachine::EndCelebration() {
  ParticlesConfettiUSD->GetObject().SetActive(false);
  PrizeText->GetObject().Parent()->SetActive(false);
  toggleWheelArrowBlinkTween(false);
}

void PrizeWheelMachine::ReturnToReels() {
  SlotSounds::Stop(SOUNDS_NAMES::bonusGameBg);
  if (std::exchange(wheelOfWealthWin, nullptr)) slot->refs.compute->lineResultData.clear();  // WIN tells of the wheel
  slot->setMode(SlotMode::none);
  slot->setState(SlotState::ready);
  AllowSpin(true);
  UpdateWheelPrizes(slot->refs.credits->totalBet());
  // Used up here, so the next return doesn't start automatic spins by itself.
  if (std::exchange(_resumesAutoSpin, false)) {
    slot->SpinMode = SlotSpinMode::autoSpin;
    slotController::instance->SpinBtn->SetSpinButton(SpinButton::SpinButtonStates::AUTO);
  }
  // Last, when mode, state, bet prizes and spin button are already those of the reels.
  SlotPendingPopups::Instance().ShowPopups();
}
