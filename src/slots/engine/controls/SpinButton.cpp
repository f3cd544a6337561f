/*
 * Turns presses into spins, early stops and auto-spin, and keeps the button's face and its
 * readiness for touches in line with the machine. A tap is acted on in OnTouchUp and a hold in
 * OnHeld, and both go through Click, which picks the machine's call by mode and state. The other
 * way round, Follow, OnSuppliedResults and OnLateFrame carry the machine's changes to SetAction.
 * isAutoSpin is only the face; slot->SpinMode is what the machine does, and CheckIfInAutoSpin
 * takes the face away once the machine has left auto-spin.
 */
#include "slots/engine/controls/SpinButton.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Preferences.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/StayPressed.h"
#include "player/analytics/ClientEventManager.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/controls/SlotModes.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(SpinButton);

namespace {

using Face = SpinButton::SpinButtonStates;
constexpr const char *PRESS = "Press", *RELEASE = "Release", *AUTO = "Auto", *RESET = "Reset";

// The states at rest, which get the spin face. Whether a spin may really start is a separate
// question, for TakesPlayersSpin.
bool TakesASpin(SlotState state) {
  return state == SlotState::ready || state == SlotState::playingwins || state == SlotState::playingAllwins;
}

// By a call, or by another app.
bool IsTakenAway(const Touch& touch) {
  return std::ranges::any_of(Input::Fingers(), [&](const Input::Finger& finger) {
    return finger.touch.finger == touch.finger && finger.phase == TouchPhase::Cancelled;
  });
}

}  // namespace

void SpinButton::OnCreated() {
  Slot::OnInitializing.Add(this, [this] { slot = Slot::instance; });
  Slot::OnSlotStateChangeTo.Add(this, &SpinButton::Follow);
  Slot::OnSuppliedResults.Add(this, &SpinButton::OnSuppliedResults);
  PopupManager::OnPopupDataCreated.Add(this, [this](auto&) { mouseDown = false; });  // it lies over the button now
}

// ---- The finger

// The finger may still be down, but the button takes no touches while the reels wait for their answer.
bool SpinButton::IsUnder(const Touch& touch) const {
  return GetPlace().WorldBox().Contains(touch.world);
}

bool SpinButton::IsListening() const {
  return slot && slot->GetSlotState() != SlotState::disabled;
}

// To end auto-spin between two spins is all that such a press does.
void SpinButton::OnTouchDown(const Touch& touch) {
  if (!IsListening()) return;
  bool onlyEndsAutoSpin = slot->SpinMode == SlotSpinMode::autoSpin && slot->GetSlotState() != SlotState::spinning;
  // A press that only ends auto-spin reaches the base class while the auto face still shows, any
  // other one after the face of the state is set. SaysTheSame is asked later, and has to fail for
  // the first kind so that no spin follows.
  if (onlyEndsAutoSpin) Button::OnTouchDown(touch);
  // Comes before ShowFaceOfState, because SetSpinButton refuses every face while isAutoSpin is
  // set.
  SetAuto(false);
  ShowFaceOfState();
  if (!onlyEndsAutoSpin) Button::OnTouchDown(touch);
  mouseDown = true;
  _startsAutoSpin = false;
  SpinButtonAnimator->ResetTrigger(RELEASE);
  SpinButtonAnimator->SetTrigger(PRESS);
  if (!IsInFreeSpins(slot->mode)) slot->SpinMode = SlotSpinMode::none;  // a free spin that is stopped ends nothing
  if (_disableButton) SetAction(false);                                 // it could only end auto-spin
  autoSpinCheck.Kill();
  autoSpinCheck = Every({.every = autoSpinTime, .first = autoSpinTime, .times = 1}, this, {this, &SpinButton::OnHeld});
}

void SpinButton::OnTouchLeave(const Touch& touch) {
  Button::OnTouchLeave(touch);
  if (IsListening() && !IsUnder(touch)) mouseDown = false;
}

void SpinButton::OnTouchUp(const Touch& touch) {
  Button::OnTouchUp(touch);
  bool counts = std::exchange(mouseDown, false) && IsUnder(touch) && !IsTakenAway(touch);
  if (!IsListening()) return;
  if (!IsInFreeSpins(slot->mode) && TakesASpin(slot->GetSlotState())) SetSpinButton(Face::SPIN);
  // If the hold has started auto-spin, lifting the finger stops the reels, but only while they
  // still turn.
  bool isMeant = _startsAutoSpin ? slot->GetSlotState() == SlotState::spinning : SaysTheSame(*this);
  if (counts && isMeant)
    Click();
  else if (counts)
    SlotSounds::Play("press");  // it has ended auto-spin, or comes too late
  if (!isAutoSpin) SpinButtonAnimator->SetTrigger(RELEASE);
}

void SpinButton::OnHeld() {
  // Lifting the finger does not kill the timer, so after a quick tap it still runs out here with
  // nothing pressed.
  if (!mouseDown) {
    if (!isAutoSpin) SpinButtonAnimator->SetTrigger(RELEASE);
    return;
  }
  if (!slot || IsInBonus(slot->mode) || !SaysTheSame(*this)) return;
  // A hold in free spins is no more than a click. Elsewhere the mode is set before Click, so that
  // the spin it fires is already one of auto-spin.
  bool startsAutoSpin = slot->mode != SlotMode::freeSpins && slot->TakesPlayersSpin();
  if (startsAutoSpin) {
    slot->SpinMode = SlotSpinMode::autoSpin;
    SetSpinButton(Face::AUTO);
  }
  Click();
  CheckIfInAutoSpin();
  _startsAutoSpin = startsAutoSpin;
}

void SpinButton::Click() {
  if (!slot) return;
  SlotSounds::Play("press");
  OnSpinButtonClicked();
  // Read after the listeners have run, so that a change of state made by them counts.
  bool isSpinning = slot->GetSlotState() == SlotState::spinning;
  if (SpinsByItself(slot->mode)) {
    if (isSpinning) slot->Snap();
  } else if (isSpinning) {
    // For reels that already turn the call is spin(), for those at rest FireSpin(). Where the
    // machine spins by itself, a press can only hurry a running spin.
    slot->spin();
  } else if (slot->TakesPlayersSpin()) {
    slot->FireSpin();
  }
}

// ---- Following the machine

// At any time: the reels remember the press until their answer is there.
bool SpinButton::EndsAutoSpin() const {
  if (!slot || slot->SpinMode != SlotSpinMode::autoSpin) return false;
  return slot->GetSlotState() != SlotState::spinning || !SpinsByItself(slot->mode);
}

void SpinButton::Follow(SlotState state) {
  if (!slot) return;
  // In these two states the button keeps the face and the readiness it had.
  if (state != SlotState::playingwinsWithDisable && state != SlotState::dirty) {
    SetAction(slot->TakesPlayersSpin() || EndsAutoSpin());
    SetSpinButton(TakesASpin(state) ? Face::SPIN : Face::STOP);
  }
  CheckIfInAutoSpin();
}

// Between two states pop-ups come and go.
void SpinButton::OnLateFrame() {
  bool takesSpin = slot && slot->TakesPlayersSpin();
  // Goes on only when the answer differs from the last frame's, and so leaves alone what the
  // events have set in between.
  if (takesSpin == std::exchange(_takesSpin, takesSpin)) return;
  if (slot && TakesASpin(slot->GetSlotState()) && !SpinsByItself(slot->mode)) SetAction(takesSpin || EndsAutoSpin());
}

// The reels can't be stopped before it is known where.
void SpinButton::OnSuppliedResults() {
  if (slot && slot->TakesStop()) SetAction(true);
}

void SpinButton::CheckIfInAutoSpin() {
  if (!slot) return;
  if (slot->SpinMode == SlotSpinMode::autoSpin || SpinsByItself(slot->mode)) {
    ReportFirstAutoSpin();
    // While the reels turn, or in plain auto-spin, the button stays as it is. Between the spins of
    // a feature it is shut.
    if (slot->GetSlotState() == SlotState::spinning || !SpinsByItself(slot->mode)) return;
    SetAction(false);
    if (IsInFreeSpins(slot->mode)) SetSpinButton(Face::AUTO);
  } else if (isAutoSpin) {
    SetAuto(false);
    SpinButtonAnimator->ResetTrigger(AUTO);
    SpinButtonAnimator->SetTrigger(RESET);
    ShowFaceOfState();
  }
}

void SpinButton::StopIfInAutoSpin() {
  if (!isAutoSpin) return;
  SetAuto(false);
  SpinButtonAnimator->SetTrigger(RESET);
  if (slot) slot->SpinMode = SlotSpinMode::none;
  SetSpinButton(Face::SPIN);
}

void SpinButton::ReportFirstAutoSpin() {
  // The flag spares the lookup after the first call; the stored key keeps the event from being
  // sent again in later sessions.
  if (std::exchange(pixelOnce, true) || Preferences::Has("FirstTimeSpin")) return;
  Preferences::SetInt("FirstTimeSpin", 1);
  ClientEventManager::SendEvent(ClientEvents::INITIATED_AUTO_SPIN,
                                AnalyticType::Attribution | AnalyticType::AnalyticsService);
}

// ---- What it shows

void SpinButton::SetSpinButton(Face face) {
  // Whoever wants to leave the auto face must call SetAuto(false) first. If the spin or the stop
  // picture is missing, even AUTO does nothing.
  if (isAutoSpin || !SpinImage || !StopImage) return;
  if (face == Face::AUTO) {
    SpinButtonAnimator->SetTrigger(AUTO);
    SetAuto(true);
  }
  SpinImage->SetActive(face == Face::SPIN);
  StopImage->SetActive(face == Face::STOP);
}

void SpinButton::ShowFaceOfState() {
  SetSpinButton(TakesASpin(slot->GetSlotState()) ? Face::SPIN : Face::STOP);
}

void SpinButton::SetAuto(bool isAuto) {
  isAutoSpin = isAuto;
  if (AutoImage) AutoImage->SetActive(isAuto);
}

void SpinButton::ToggleSpinButton(bool state) {
  // Set first, because SetAction reads it.
  _disableButton = !state;
  SetAction(state);
}

void SpinButton::SetAction(bool isOn) {
  // While the button is switched off the wish of the caller is dropped, so results that come in
  // can't open it.
  if (_disableButton) isOn = EndsAutoSpin();
  Get<Image>()->takesTouches = isOn;
  Color look = StateColors().Of(isOn ? ButtonState::Normal : ButtonState::Disabled);
  if (SpinButtonImage) SpinButtonImage->tint = look;
  for (auto& face : {StopImage, AutoImage})
    if (face) face->Get<Image>()->tint = look;
}
