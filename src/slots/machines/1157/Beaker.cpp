// The beaker that fills towards a dive, the bets that it belongs to, and the hints that explain it.
#include "slots/machines/1157/SlotGame_1157.h"

#include "engine/basics/Random.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/controls/slotController.h"
#include "slots/machines/1157/Tooltip1157.h"

namespace {

// Runs from 0 to 1, while the percentages here run from 0 to 100.
constexpr const char* GaugeLevel = "_GaugeLevel";
constexpr int RaisedBetTooltip = 2;

}  // namespace

// ---- The beaker

void SlotGame_1157::updateProgressBar(float percent) {
  if (!underwaterProgressBar || !ProgressBarRenderer || !ProgressBarRenderer->material) return;
  // A negative percent asks for the level in the record: the multiplier bar under water, the
  // breaker bar above it.
  if (percent < 0)
    percent = isUnderWater ? underwaterProgressBar->multiplierBarPercent : underwaterProgressBar->breakerBarPercent;
  auto gauge = ProgressBarRenderer->material;
  // Two tweens must not write the same level. The new one starts from wherever the old one has
  // left the gauge.
  fillGaugeTween.Kill();
  // 35 percent becomes a level of 0.35, reached in one second. Emptying the beaker takes three.
  fillGaugeTween = Tween::Value(this, gauge->Number(GaugeLevel), percent / 100, percent == 0 ? 3 : 1,
                                [gauge](double level) { gauge->Set(GaugeLevel, static_cast<float>(level)); });
  if (!BeakerBarSounds.empty()) PlayClip(BeakerBarSounds[Random::Int(0, std::ssize(BeakerBarSounds))]);
}

void SlotGame_1157::checkForCurrentMaxBetTooltip() {
  if (isUnderWater) return;
  // Above defaultBet the beaker is shown empty, though the record keeps its level. The two flags
  // let each sound play once per change: with a level of 40, raising the bet plays the emptying
  // sound, further raises are silent, and coming back to 40 plays the refill sound and readies the
  // first one again.
  if (slot->refs.credits->getCurrentBet() > defaultBet) {
    showTooltip(RaisedBetTooltip);
    updateProgressBar(0);
    if (std::exchange(playedEmptyBeakerBarSound, true)) return;
    playedRaiseBackBeakerBarSound = false;
    return PlayClip(EmptyBeakerBarSound);
  }
  auto bar = underwaterProgressBar;
  if (!bar) return;
  float value = bar->isUnderwater ? bar->multiplierBarPercent : bar->breakerBarPercent;
  // previousValue is the last level shown at an allowed bet, as the branch above does not touch
  // it. A negative one means that there is nothing yet to compare with.
  if (!playedRaiseBackBeakerBarSound && previousValue >= 0 && value >= previousValue) {
    playedRaiseBackBeakerBarSound = true;
    playedEmptyBeakerBarSound = false;
    PlayClip(RaiseBackBeakerBarSound);
  }
  // Stored only now, after the comparison with the old value.
  updateProgressBar(previousValue = value);
}

// ---- Bets

void SlotGame_1157::OnChangedBet() {
  checkForCurrentMaxBetTooltip();
  if (!isUnderWater) updateBetOptions();
}

// A bet that the player has used stays on offer, and stays chosen.
void SlotGame_1157::updateBetOptions() {
  // Without new options from the server the present offer stays.
  if (!slot->SpinResponse || slot->SpinResponse->betOptions.empty()) return;
  slot->Settings->betOptions = getNewBetOptionsWithCurrentBetOption();
  slot->ChangeBetOptions(slot->Settings->betOptions);
  setNewBetIndex();
}

std::vector<double> SlotGame_1157::getNewBetOptionsWithCurrentBetOption() {
  // Read before the offer changes, because setNewBetIndex looks for this same amount in the new
  // list.
  currentBetOption = slot->refs.credits->getCurrentBetOption();
  if (std::ranges::count(previousBetOptions, currentBetOption) == 0) previousBetOptions.push_back(currentBetOption);
  // The set sorts and drops doubles: used bets 1 and 5, a current bet of 2 and an answer of 5 and
  // 10 give 1, 2, 5, 10.
  std::set<double> options(previousBetOptions.begin(), previousBetOptions.end());
  options.insert(slot->SpinResponse->betOptions.begin(), slot->SpinResponse->betOptions.end());
  return {options.begin(), options.end()};
}

void SlotGame_1157::setNewBetIndex() {
  auto& options = slot->Settings->betOptions;
  // The list was built with currentBetOption in it, unaltered, so the exact comparison of doubles
  // finds it.
  slot->refs.credits->setBetIndex(static_cast<int>(std::ranges::find(options, currentBetOption) - options.begin()));
}

// ---- The count of spins under water

void SlotGame_1157::checkForUnderwaterSpinsTooltip() {
  toggleUnderwaterSpinsTooltip(isUnderWater && !IsInFeature() && HasUnderwaterSpins(), false);
}

void SlotGame_1157::toggleUnderwaterSpinsTooltip(bool state, bool doImmediate) {
  if (!underwaterTooltip) {
    // The hint is copied on first need, and a later call tries again if the controls are not there
    // yet.
    if (!UnderwaterTooltip_TEMPLATE || !slotController::instance) return;
    underwaterTooltip = Object::Copy(UnderwaterTooltip_TEMPLATE, slotController::instance->GetObject().Find("hints"));
    underwaterTooltip->MoveFirst();
    underwaterTooltip->SetActive(false);
  }
  if (!underwaterProgressBar) return;
  // A negative count leaves the old text.
  if (int left = underwaterProgressBar->underwaterSpinsLeft; left >= 0)
    underwaterTooltip->GetInChildren<Text>(true)->Set("Underwater spins: <color=#ffea89>" + std::to_string(left));

  underwaterTooltipTween.Kill();
  // It must be active before it slides in, and when it goes it is switched off only after the
  // slide. doImmediate matters only for hiding.
  if (state) underwaterTooltip->SetActive(true);
  underwaterTooltipTween =
      Tween::MoveLocalY(underwaterTooltip, state ? endValueY : startValueY, doImmediate && !state ? 0 : 0.5)
          .Ease(state ? Ease::OutBack : Ease::InBack)
          .OnDone([tooltip = underwaterTooltip, state] { tooltip->SetActive(state); });
}

// ---- Hints

void SlotGame_1157::showTooltip(int tipNum, bool forceClose) {
  // Under water, or with a number outside the list such as -1, nothing opens and the call only
  // closes. Without forceClose it then spares the tooltip that was opened last.
  bool opens = !isUnderWater && tipNum >= 0 && tipNum < std::ssize(TooltipObjects);
  // The tooltips all stand in one place, so the one that opens sends the last one away.
  for (auto& tooltip : TooltipObjects)
    if (opens ? tooltip != TooltipObjects[tipNum] : forceClose || tooltip->Name() != activeTooltipName)
      tooltip->ToggleTooltip(false);
  if (!opens) return;
  TooltipObjects[tipNum]->ToggleTooltip(true);
  activeTooltipName = TooltipObjects[tipNum]->Name();
}

void SlotGame_1157::ShowTooltips(int first, int later) {
  showTooltip(first);
  // The later call is forced, so a number that opens nothing clears them all, and so does a dive
  // in the meantime.
  After(6, this, [this, later] { showTooltip(later, true); });
}
