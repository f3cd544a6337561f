/*
 * Runs three decorations of the tournament's machine. The fire listens to tournament events and
 * derives its state afresh from the model each time, so repeated or late events do no harm to the
 * animation. The tooltip plays one slide sequence that can be restarted at any moment. The cheer
 * shows the circle count with a random sound and removes itself when its clip has run.
 */
#include "features/survivor/MachineDecorations.h"

#include "core/TimeLeft.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "features/survivor/TournamentRoyalModel.h"
#include "slots/engine/SlotEvents.h"
#include "sound/VoraSoundManager.h"
#include "ui/Utils.h"

namespace Vora::TournamentRoyal {

REGISTER_COMPONENT(TournamentRoyalSlotFire);

void TournamentRoyalSlotFire::OnStart() {
  for (auto* event : {&Events().CircleStateChanged, &Events().TournamentStarted})
    event->AddListener({this, &TournamentRoyalSlotFire::ResolveFireStatus});
  // Both events destroy the whole object, and OnDestroyed() then silences the fire sound.
  for (auto* event : {&Events().TournamentEnded, &Events().ExitTournamentSlot})
    event->AddListener({this, &TournamentRoyalSlotFire::EndFire});
  SlotEvents::OnDestroySlot.Add(this, &TournamentRoyalSlotFire::EndFire);  // a new login tells no exit
  // The fire zone may already be running when this object appears, and then no event would
  // announce it.
  ResolveFireStatus();
}

// Burns only with a current circle and the FireZone state. On the change from off to on it also
// books a second look at the circle's end date.
void TournamentRoyalSlotFire::ResolveFireStatus() {
  auto circle = Model().CurrentCircle();
  bool burns = circle && Model().ActiveState() == TournamentRoyalActiveState::FireZone;
  // After the last circle nobody tells before the result is there.
  if (burns && !_fireOn) OnDate(circle->CircleEndDate, this, {this, &TournamentRoyalSlotFire::ResolveFireStatus});
  // Has to follow the timer check above: StartFire() sets _fireOn, and with the flag already set
  // no second look would be booked.
  burns ? StartFire() : StopFire();
  ToggleFireZoneSound(burns);
}

// The flag lets the trigger through once per change, so a second call while it burns doesn't
// restart the animation.
void TournamentRoyalSlotFire::StartFire() {
  if (!std::exchange(_fireOn, true)) _animator->SetTrigger(StartTrigger);
}

void TournamentRoyalSlotFire::StopFire() {
  if (std::exchange(_fireOn, false)) _animator->SetTrigger(EndTrigger);
}

// Does nothing when the sound is already in the wanted state, so a running loop isn't started
// twice. The sound manager may be missing, as this is also called on destruction.
void TournamentRoyalSlotFire::ToggleFireZoneSound(bool isOn) {
  auto sounds = VoraSoundManager::Instance;
  if (!_fireZoneSoundControl || !sounds || sounds->IsPlayingSound(_fireZoneSoundControl->name) == isOn) return;
  isOn ? sounds->PlayEffect(_fireZoneSoundControl) : sounds->StopEffect(_fireZoneSoundControl);
}

}  // namespace Vora::TournamentRoyal

REGISTER_COMPONENT(TournamentRoyalTooltip);

void TournamentRoyalTooltip::ShowTooltip() {
  constexpr double SlideSeconds = 0.5, ShownSeconds = 5;
  // A call during a running sequence starts over from the bottom. One full showing takes 0.5 + 5 +
  // 0.5 = 6 seconds.
  _sequence.Kill();
  GetPlace().SetLocalY(startYPos);
  _sequence = Sequence(this)
                  .Append(Tween::MoveLocalY(GetObject(), endYPos, SlideSeconds).Ease(Ease::OutBack))
                  .Wait(ShownSeconds)
                  .Append(Tween::MoveLocalY(GetObject(), startYPos, SlideSeconds));
}

REGISTER_COMPONENT(SurvivedFireZoneTextExperience);

void SurvivedFireZoneTextExperience::OnStart() {
  auto& model = Vora::TournamentRoyal::Model();
  model.CurrentCircle();  // the server may count its circles from 1
  _fireZoneText->Set(Format("{0} / {1}!", model.CurrentCircleIndex(), model.TotalCirclesCount()));
  if (!_keepWinningSounds.empty()) VoraSoundManager::Instance->PlayEffect(Random::Pick(_keepWinningSounds));
  _animator->SetTrigger(START);
  After(Utils::GetAnimationDuration(_animator, "RoyaleSurvivor_YouSurvived_TextExperience"), this,
        [this] { DestroyPopup(); });
}

// The sound picked at the start isn't remembered, so each candidate is stopped.
void SurvivedFireZoneTextExperience::OnRemoved() {
  if (!VoraSoundManager::Instance) return;
  for (const auto& sound : _keepWinningSounds) VoraSoundManager::Instance->StopEffect(sound);
}
