/*
 * Runs the bonus from the welcome screen to the payout. The progress bar handed to initPopup
 * supplies the prize and the spins shown first, and it goes with each request for a turn. The
 * server decides the turn: WheelResponse keeps the answer and turns the wheel to its angle, then
 * OnWheelStopped adds the multiplier and either offers another turn or moves on to the summary.
 * Later steps read the kept answer, so it has to be stored before the wheel moves.
 */
#include "slots/machines/common/LeprechaunWheel.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "network/httpAPICommand.h"
#include "records/slots/MachineFeatureRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/popups/FeatureStep.h"
#include "slots/machines/common/DrawnBonus.h"
#include "ui/Utils.h"

namespace UIlogic {

REGISTER_COMPONENT(LeprechaunWheel);

namespace {

using Turn = objectLogic::LeprechaunWheelResponse;

// The bar's own text wins over its number. Without one, 999,999 is written out in full, while
// 1,000,000 and more goes through the shorter format.
std::string PrizeText(const objectLogic::ProgressBar& bar) {
  if (!bar.amountStr.empty()) return bar.amountStr;
  return bar.amount < 1'000'000 ? ToText(bar.amount, "N0") : Utils::ToNumberFormatted(bar.amount, 2);
}

}  // namespace

void LeprechaunWheel::initPopup(const AnyData& data) {
  ProgressBarData = data.As<objectLogic::ProgressBar>();
  // Each request for a turn sends this bar, so without it the popup closes before anything is
  // shown.
  if (!ProgressBarData) {
    log::Error("Error parsing popupData to progressBar object");
    return DestroyPopup();
  }
  PrizeAmountText->Set(PrizeText(*ProgressBarData));
  RemainingSpinsText->Set(std::to_string(ProgressBarData->spinsLeft));
  if (Particles) Particles->Play();
  SlotSounds::PlayOn(GetObject(), SOUNDS_NAMES::freeSpinsBg);
  SlotSounds::Play("spin_the_wheel");
}

void LeprechaunWheel::SpinTheWheel() {
  Tween::Fade(WelcomeSprite, 0, 0.2);
  SpinBtn->GetObject().SetActive(false);
  SpinAgain();
}

void LeprechaunWheel::SpinAgain() {
  showHideArrowAndSpinsRemaining(false);
  SendStep<Turn>(httpAPICommand::SLOTS_PROGRESS_BAR_SPIN, ProgressBarData,
                 [wheel = Ref<LeprechaunWheel>(this)](const auto& answer, auto) {
                   // The popup may have been closed while the request was under way.
                   if (!wheel) return;
                   wheel->WheelResponse(answer);
                   NoteStep(!wheel, !wheel);
                 });
}

// Hiding doesn't touch the answer, which is still null before the first turn; showing needs one.
void LeprechaunWheel::showHideArrowAndSpinsRemaining(bool show) {
  ArrowSpinSprite->SetActive(show);
  SpinAgainBtn->GetObject().SetActive(show);
  if (show) RemainingSpinsText->Set(std::to_string(leprechaunWheelResponse->remainingSpins));
  // A badge still sliding out would otherwise be pulled two ways when it is called back.
  _badgeMove.Kill();
  _badgeMove = Tween::MoveLocal(CircleRemainingSprite, show ? spinsRemainingPosition : Vec2{-1000, -1000}, 1);
}

void LeprechaunWheel::WheelResponse(const std::shared_ptr<Turn>& answer) {
  // An answer that carries error text ends the bonus just as a missing one does.
  if (!answer || !answer->error.value_or("").empty()) {
    log::Error("Leprechaun spin wheel response is null!");
    return DestroyPopup();
  }
  leprechaunWheelResponse = answer;
  SlotSounds::Play("bonus_wheel_sound");
  // The sign is reversed for the turn: 90 in the answer is passed on as -90.
  DrawnBonus::TurnWheel(Wheel, static_cast<float>(-answer->deg)).OnDone([this] { Start(this, OnWheelStopped()); });
}

Routine LeprechaunWheel::OnWheelStopped() {
  const int left = leprechaunWheelResponse->remainingSpins;
  Ref<Object> flying = MultiplierAnimAmountText->GetObject();
  // The text flies away from here and is put back once it has faded out, so that the next turn
  // starts from the same place.
  const Vec2 home = flying->place.LocalPosition();
  MultiplierAnimAmountText->Set(Format("X{0}", leprechaunWheelResponse->winMultiplier));
  // Multipliers add up: X2 followed by X3 shows X5. The sum is for display, as the total win comes
  // from the server.
  winTotalMultiplier += leprechaunWheelResponse->winMultiplier;
  // The sound follows the turns left: win7 with two to go, win5 after the last.
  SlotSounds::Play(Format("win{0}", left + 5));

  co_await Tween::Fade(MultiplierAnimAmountText, 1, 1);
  co_await Tween::MoveLocal(flying, Vec2(560, 419), 2);
  co_await Tween::Fade(MultiplierAnimAmountText, 0, 0.3);
  MultiplierAmountText->Set(Format("X{0}", winTotalMultiplier));
  flying->place.SetLocalPosition(home);
  if (left < 1) {
    co_await onCompleteWheel();
    co_return;
  }
  showHideArrowAndSpinsRemaining(true);
  SlotSounds::Play(Format("spin_again_{0}", left));
}

Routine LeprechaunWheel::onCompleteWheel() {
  SlotSounds::Play("win1");
  SlotSounds::Play(SOUNDS_NAMES::spreadedWild);
  SlotSounds::Play("crowd");
  SummarySprite->GetObject().SetActive(true);
  co_await Tween::Fade(SummarySprite, 1, 1);

  // Neither move is awaited, so both holders slide while the total is being counted.
  Tween::MoveLocal(PrizeHolderSprite, Vec2(-173, 54), 2);
  Tween::MoveLocal(MultiplierHolderSprite, Vec2(173, 54), 2);
  // Text from the server is shown as it is; a bare number counts up first, and the collect button
  // waits for it.
  if (leprechaunWheelResponse->totalWinStr.empty())
    co_await Utils::TweenTextEffect(TotalWinAmountText, leprechaunWheelResponse->totalWin, 2);
  else
    TotalWinAmountText->Set(leprechaunWheelResponse->totalWinStr);
  CollectBtn->GetObject().SetActive(true);
}

void LeprechaunWheel::OnClose() {
  // Comes first, so that a second press can't collect again during the two seconds before the
  // outro.
  CollectBtn->SetInteractable(false);
  SlotSounds::Stop(SOUNDS_NAMES::pbFill);
  SlotSounds::Stop(SOUNDS_NAMES::freeSpinsBg);
  // With no answer yet, or no balance in it, there is nothing to show and the popup goes at once.
  if (!leprechaunWheelResponse || leprechaunWheelResponse->totalVoraCoins < 1) return DestroyPopup();
  Slot::ShowBalance(leprechaunWheelResponse->totalVoraCoins, leprechaunWheelResponse->voraCoinsStr,
                    New<PlayCoinFlyEffectCommand>()->WithFrom(GetObject()));
  After(2, this, [this] { DestroyAfterOutro(Get<Animator>(), "Popup_Outro"); });
}

}  // namespace UIlogic
