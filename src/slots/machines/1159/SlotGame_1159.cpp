/*
 * Ties the volcano, the glow of the reels and the sounds to the course of a spin and of the free
 * spins. Scatters are counted as they land, and OnSpinDone turns the count into a volcano stage,
 * then runs an entry into free spins that had to wait for the reels. That entry passes the pop-up
 * gate, erupts and only then shows its pop-up. LockSpins keeps the player from spinning meanwhile;
 * the end of a winning spin uses the same lock, so _isErupting tells its timer when to leave the
 * lock alone.
 */
#include "slots/machines/1159/SlotGame_1159.h"

#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "engine/platform/Device.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/SpinHold.h"
#include "slots/engine/controls/slotController.h"
#include "slots/engine/reel_features/RandomWilds.h"
#include "slots/machines/common/PopupGate.h"
#include "slots/machines/common/StickyBonus.h"

REGISTER_COMPONENT(SlotGame_1159);

namespace {

constexpr const char *IN = "In", *OUT = "Out", *ALL_IN = "All_In", *ALL_OUT = "All_Out";
constexpr const char *IDLE = "Idle", *STAGE_01 = "Stage01", *STAGE_02 = "Stage02", *STAGE_03 = "Stage03";
constexpr const char* Stages[] = {STAGE_01, STAGE_02, STAGE_03};
constexpr const char* Rumble = "VolcanoStage03_Loop";
constexpr double ExplosionSeconds = 3;

void AllowSpinButton(bool allow) {
  if (slotController::instance) slotController::instance->ToggleSpinButton(allow);
}

void OverrideMaxBet(bool overrides) {
  if (slotController::instance) slotController::instance->OverrideMaxBetButtonInteraction(overrides);
}

}  // namespace

void SlotGame_1159::OnStart() {
  BindReachedEndOfSpin();
  // Both events belong to their classes and not to one slot, so OnDisabled has to take these
  // handlers off again.
  Slot::OnPreFreeSpinsStart.AddOnly(this, &SlotGame_1159::OnPreFreeSpinsStart);
  SimpleRandomWild::OnRandomWildLanded.AddOnly(this, &SlotGame_1159::PlayShakeAnimation);
}

void SlotGame_1159::OnDisabled() {
  StickyMachine::OnDisabled();
  Slot::OnPreFreeSpinsStart.RemoveAllOf(this);
  SimpleRandomWild::OnRandomWildLanded.RemoveAllOf(this);
}

bool SlotGame_1159::IsFreeSpinsMode() const {
  // The second test keeps this true while the lava effects run, even if the slot itself is not in
  // free spins, as when a bonus game starts them.
  return slot->IsInFreeSpinsMode() || _freeSpinEffectOn;
}

// ---- A spin

// Not while a wild may still be thrown: before the answer of a free spin or a bonus, nobody knows.
bool SlotGame_1159::TakesStop() const {
  bool isFeature = slot->mode == SlotMode::freeSpins || slot->IsInBonusMode();
  // Once there is an answer, its randomWildLocation alone decides, even in a feature. Before that,
  // only a spin outside free spins and bonus can be stopped.
  return slot->SpinResponse ? !slot->SpinResponse->randomWildLocation : !isFeature;
}

void SlotGame_1159::OnSpinBegin(const SlotWinDataPtr& data) {
  StickyMachine::OnSpinBegin(data);
  if (!slot->IsInFreeSpinsMode()) SlotSounds::Play("SpinBegin");
  scatterSymbolsCount = 0;
}

void SlotGame_1159::OnHandleAnticipationOnReel(int reelIndex) {
  if (!slot->IsInFreeSpinsMode()) SetReelsAnticipationAnimation(IN, reelIndex);
}

void SlotGame_1159::OnSpecialSymbolLanded(SetsType, const Ref<Object>& symbolObject, int count) {
  auto symbol = symbolObject ? symbolObject->Get<SlotSymbol>() : nullptr;
  // Index 0 stands for a missing symbol. None of the three symbol constants may be 0, because
  // their branches and the trigger at the end use symbol without a test.
  int index = symbol ? symbol->symbolIndex : 0;
  if (index == WILD_SYMBOL) {
    // A running bonus is asked first: a wild that it takes as sticky makes no landing sound here,
    // but still gets its trigger below.
    if (auto bonus = RunningBonus(); !bonus || !bonus->CheckForStickySymbol(*symbol)) PlaySoon("WildLand");
  } else if (index == JACKPOT_SYMBOL) {
    PlaySoon("JackpotLand" + std::to_string(count));
  } else if (index == SCATTER_SYMBOL) {
    OnScatterLanded(count);
  } else {
    return;
  }
  if (auto animator = symbol->Get<Animator>()) animator->SetTrigger(index == SCATTER_SYMBOL ? "playwin" : "Stop");
}

void SlotGame_1159::OnScatterLanded(int count) {
  ++scatterSymbolsCount;
  PlaySoon("ScatterLand" + std::to_string(count));
  if (slot->IsInFreeSpinsMode()) {
    PlaySoon("VolcanoExplosion");
    if (!ScatterExplosionsContainer || !ExplosionParticleSystem_TEMPLATE) return;
    auto explosion = Object::Copy(ExplosionParticleSystem_TEMPLATE, ScatterExplosionsContainer);
    After(ExplosionSeconds, explosion, [explosion] { explosion->Destroy(); });
  } else if (scatterSymbolsCount == 3) {
    PlayShakeAnimation();
    Device::Vibrate();
  }
}

void SlotGame_1159::OnReelLand(int) {
  After(0.01, this, [] { SlotSounds::Play("ReelStop" + std::to_string(Random::Int(1, 4))); });
}

void SlotGame_1159::OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) {
  StickyMachine::OnSpinDone(totalWon, totalBet);
  if (!IsFreeSpinsMode()) SetReelsAnticipationAnimation(ALL_OUT);
  // The test guards the table of stages, which is read at the count minus one.
  if (scatterSymbolsCount > 0) SetVolcanoAnimationStage(scatterSymbolsCount);
  // The callback leaves the member before it is called, so it runs for this spin only. It comes
  // last so that the eruption starts from the stage just set.
  std::exchange(OnSpinDoneCallback, {})();
}

void SlotGame_1159::OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) {
  for (auto& animator : OnWinAnimators) animator->SetTrigger(START);
  StickyMachine::OnShowWin(win, answer);
}

void SlotGame_1159::OnLineWinDisplayed(const SlotWinDataPtr& win, bool isFirstLoop) {
  if (win && isFirstLoop) SlotSounds::Play("DisplayPayline");
  StickyMachine::OnLineWinDisplayed(win, isFirstLoop);
}

void SlotGame_1159::OnReachedEndOfSpin() {
  if (!slot->SpinResponse || slot->SpinResponse->winningLine.empty()) return SlotCallbacks::OnReachedEndOfSpin();
  LockSpins(true);
  // A timer left from an earlier spin could otherwise release the lock too soon.
  endOfSpinJob.Kill();
  endOfSpinJob = After(postWinDelay, this, [this] {
    // If free spins were entered during the delay, the lock now belongs to the eruption, and Erupt
    // releases it.
    if (!_isErupting) LockSpins(false);
    SlotCallbacks::OnReachedEndOfSpin();
  });
}

// ---- The volcano and the glow of the reels

void SlotGame_1159::PlaySoon(std::string sound) {
  After(0.1, this, [sound] { SlotSounds::Play(sound); });
}

void SlotGame_1159::PlayShakeAnimation() {
  if (ShakeTweenAnimation) ShakeTweenAnimation->Restart();
}

void SlotGame_1159::SetVolcanoAnimationStage(int scatters) {
  // Three scatters give Stage03. Four give an empty stage, which clears the stage triggers and
  // sets none.
  if (!IsFreeSpinsMode()) SetVolcanoAnimationStage(scatters <= std::ssize(Stages) ? Stages[scatters - 1] : "");
}

void SlotGame_1159::SetVolcanoAnimationStage(const std::string& stage) {
  for (const char* each : Stages) {
    // Clears all three, so that a trigger not yet used cannot move the volcano to an old stage
    // later.
    VolcanoAnimator->ResetTrigger(each);
    if (stage == each) PlaySoon("Volcano" + stage);
  }
  // Has to be read before the next line overwrites it: the sound of calming down belongs only to
  // the way from Stage03 to Idle.
  if (stage == IDLE && previousAnimationStage == STAGE_03) PlaySoon("VolcanoStage03_ToIdle");
  previousAnimationStage = stage;
  if (!stage.empty()) VolcanoAnimator->SetTrigger(stage);
}

// With a reel, that one glows and all after it.
void SlotGame_1159::SetReelsAnticipationAnimation(std::string_view state, int reelIndex) {
  for (int number = 1; auto& glow : _reelsAnticipatorAnimators) {
    // With five glows and reelIndex 3, numbers 1 and 2 go out and 3 to 5 light up, whatever the
    // state says. The number is advanced before the null test, so an empty entry still counts as a
    // reel.
    bool isLit = reelIndex < 1 ? state == ALL_IN : number++ >= reelIndex;
    if (!glow) continue;
    glow->ResetAllTriggers();
    glow->SetTrigger(isLit ? IN : OUT);
  }
}

// ---- Free spins

void SlotGame_1159::CheckForPopupsPreCallback(Action<> action) {
  GetObject().GetOrAdd<PopupGate>()->CheckForPopupsPreCallback(std::move(action));
}

void SlotGame_1159::LockSpins(bool isLocked) {
  AllowSpinButton(!isLocked);
  isLocked ? HoldSpins(this) : ReleaseSpins(this);
}

void SlotGame_1159::OnPreFreeSpinsStart() {
  auto state = slot->GetSlotState();
  if (state != SlotState::spinning && state != SlotState::snapping) return EnterFreeSpins();
  // The reels still turn, so the entry waits for OnSpinDone.
  OnSpinDoneCallback = {this, &SlotGame_1159::EnterFreeSpins};
}

void SlotGame_1159::EnterFreeSpins() {
  // Flag and lock are set before the pop-up gate, whose wait may outlast the delay after a win.
  LockSpins(_isErupting = true);
  CheckForPopupsPreCallback({this, [this] { Start(this, Erupt()); }});
}

Routine SlotGame_1159::Erupt() {
  co_await Seconds(0.5);
  StartFreeSpinsEffects();
  co_await Seconds(5);
  // The lock must be gone before the pop-ups come, about five and a half seconds after the routine
  // began.
  LockSpins(_isErupting = false);
  if (slot->SpinResponse && slot->SpinResponse->isFreeSpinsWin > 0) slot->ShowFreeSpinsPopup(slot->FreeSpins);
  SlotPendingPopups::Instance().ShowPopups();
}

void SlotGame_1159::StartFreeSpinsEffects() {
  // Stands before the early return, so the bet button is overridden even when the effects already
  // run.
  OverrideMaxBet(true);
  if (_freeSpinEffectOn) return;
  SetVolcanoAnimationStage(STAGE_03);
  After(2, this, [this] {
    // Two calls within these two seconds both get this far, but only the first finds the flag
    // unset and starts the rumble.
    if (!std::exchange(_freeSpinEffectOn, true)) SlotSounds::Play(Rumble);
  });
}

void SlotGame_1159::OnFreeSpinsStart(int, bool) {
  SetReelsAnticipationAnimation(ALL_IN);
}

void SlotGame_1159::OnFreeSpinsEnd() {
  CheckForPopupsPreCallback({this, [this] { After(0.5, this, {this, &SlotGame_1159::EndFreeSpinsEffects}); }});
}

void SlotGame_1159::EndFreeSpinsEffects() {
  // This overload skips the test for free spins, so the volcano can calm down although
  // _freeSpinEffectOn is still set.
  SetVolcanoAnimationStage(IDLE);
  SetReelsAnticipationAnimation(ALL_OUT);
  SlotSounds::Stop(Rumble);
  SlotSounds::Stop(SOUNDS_NAMES::freeSpinsBg);
  SlotSounds::Play("EndFreeSpins");
  _freeSpinEffectOn = false;
  if (slotController::instance)
    slotController::instance->OverrideMaxBetButtonInteraction(false, slot->TakesPlayersSpin());
}

void SlotGame_1159::StartBonusGame() {
  StartFreeSpinsEffects();
  StickyMachine::StartBonusGame();
}

void SlotGame_1159::ResumeBonusGame(int freeSpins) {
  CheckForPopupsPreCallback({this, [this, freeSpins] { StickyMachine::ResumeBonusGame(freeSpins); }});
}

void SlotGame_1159::ResumeFreeSpins(int freeSpins) {
  auto erupt = [this, freeSpins] {
    LockSpins(true);
    slot->setState(SlotState::playingwinsWithDisable);  // the free spins keep their bet
    StartFreeSpinsEffects();
    After(4.5, this, [this, freeSpins] {
      // State and lock are given back before the base class resumes the free spins.
      slot->setState(SlotState::ready);
      LockSpins(false);
      StickyMachine::ResumeFreeSpins(freeSpins);
    });
  };
  CheckForPopupsPreCallback({this, erupt});
}
