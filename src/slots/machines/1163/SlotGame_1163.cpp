/*
 * Runs a slot machine with a day and a night scene, whose jackpots and scatters dance while other
 * reels still turn. The landing callbacks count symbols and set flags; the dances are routines
 * that read those flags before each clip, so a raised flag ends them after the clip in progress.
 * At the end of a spin FinishSpin holds further spins until a spread symbol or a big win has had
 * its time, then ContinueSpinProcess releases them and passes the end on.
 */
#include "slots/machines/1163/SlotGame_1163.h"

#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/SpinHold.h"
#include "slots/engine/controls/slotController.h"
#include "slots/machines/1163/SpreadSymbols.h"
#include "slots/machines/common/GuardWinHook.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(SlotGame_1163);

namespace {

constexpr int JACKPOT_SYMBOL = 8, SCATTER_SYMBOL = 9;
constexpr int Reels = 5, Rows = 3;
constexpr const char *INTRO_SOUND = "Intro", *SPIN_BG_MUSIC = "Spin_BG_Music";
constexpr const char* SPIN_BUTTON_CLICKED = "SpinButtonClicked";
constexpr const char* MEDUSA_FREE_SPINS_IN_ANIMATION_NAME = "Medusa_FreespinsMode_In";
constexpr const char* MEDUSA_FREE_SPINS_OUT_ANIMATION_NAME = "Medusa_FreespinsMode_Out";

// The seconds that the clip takes.
float Dance(Animator& animator, const char* clip) {
  animator.SetTrigger(SlotSymbol::PLAY_WIN);
  return animator.ClipLength(clip);
}

}  // namespace

void SlotGame_1163::OnStart() {
  TwoScenesMachine::OnStart();
  BindReachedEndOfSpin();
  SpreadSymbols::OnShowSpreadSymbolsStart.AddOnly(this, [this] { _isSpreadSymbolsStart = true; });
  SpreadSymbols::OnShowSpreadSymbolsEnd.AddOnly(this, [this] { _isSpreadSymbolsEnd = true; });
  SpinButton::OnSpinButtonClicked.AddOnly(this, [] {
    // The usual press sound gives way to this machine's own.
    Utils::StopSound("press");
    SlotSounds::Play(SPIN_BUTTON_CLICKED);
  });
}

void SlotGame_1163::OnDisabled() {
  TwoScenesMachine::OnDisabled();
  // These events outlast the machine, so its listeners are taken off, or they would still be
  // called after it is disabled.
  SpreadSymbols::OnShowSpreadSymbolsStart.RemoveAllOf(this);
  SpreadSymbols::OnShowSpreadSymbolsEnd.RemoveAllOf(this);
  SpinButton::OnSpinButtonClicked.RemoveAllOf(this);
}

void SlotGame_1163::OnPlayIntroSounds() {
  SlotCallbacks::OnPlayIntroSounds();
  After(_introSoundDelay, this, [] { SlotSounds::Play(INTRO_SOUND); });
}

void SlotGame_1163::ToggleDayNightTransition(bool toNight, Action<> callback) {
  // The start pop-up has set this music going, so only the way back has something to stop.
  if (!toNight) SlotSounds::Stop(NIGHT_MUSIC);
  Travel(toNight, _dayNightTransitionAnimator,
         toNight ? Way{START, MEDUSA_FREE_SPINS_IN_ANIMATION_NAME, GoingToNightSound}
                 : Way{END, MEDUSA_FREE_SPINS_OUT_ANIMATION_NAME, GoingToDaySound},
         std::move(callback));
}

// ---- The reels turn and land

void SlotGame_1163::OnSpinBegin(const SlotWinDataPtr&) {
  _totalJackpotCount = _sameReelJackpotCount = 0;
  // Matches no reel, as they count from 1 in the landing callback, so the first jackpot always
  // opens a new count.
  _lastSeenJackpotReelIndex = -1;
  _shouldUseScatterExtraPlayTime = _isSpreadSymbolsStart = _isSpreadSymbolsEnd = false;
  if (slot->mode != SlotMode::freeSpins) SlotSounds::Play(SPIN_BG_MUSIC);
  slot->TintAllSymbols(true);
}

void SlotGame_1163::OnReelLand(int) {
  SlotSounds::Play("ReelStop" + std::to_string(Random::Int(1, 6)));
}

void SlotGame_1163::OnSpinDone(std::int64_t, std::int64_t) {
  if (slot->mode != SlotMode::freeSpins) SlotSounds::Stop(SPIN_BG_MUSIC);
}

void SlotGame_1163::OnRegularSymbolLanded(int symbolIndex, int reelIndex, int rowIndex) {
  // Reels count from 1 here and the last is 5; in OnSpecialSymbolLanded colIndex counts from 0 and
  // the last is 4.
  if (reelIndex == Reels) _shouldStopPlayingScatterWinAnimations = true;
  if (reelIndex == 1) {
    _isJackpotWinPossible = true;
    _shouldStopPlayingJackpotWinAnimations = false;
  }
  if (symbolIndex != JACKPOT_SYMBOL) {
    _isJackpotWinPossible = false;
    _shouldStopPlayingJackpotWinAnimations = true;
    _sameReelJackpotCount = 0;
    _lastSeenJackpotReelIndex = -1;
    return;
  }
  ++_totalJackpotCount;
  // The exchange gives the reel of the jackpot before this one. Another reel starts the count
  // afresh, the same one goes on, and the third in a reel makes it full.
  if (std::exchange(_lastSeenJackpotReelIndex, reelIndex) != reelIndex) _sameReelJackpotCount = 0;
  if (++_sameReelJackpotCount == Rows) OnReelFullOfJackpots(reelIndex);
}

void SlotGame_1163::OnReelFullOfJackpots(int reelIndex) {
  // The flag alone can't tell, as a later jackpot on reel 1 raises it again after a miss. With two
  // jackpots on reel 1 and three on reel 2 the total is 5, not 3 * 2 = 6, and the progression
  // stops.
  bool isEveryReelSoFar = _totalJackpotCount == Rows * reelIndex;
  if (reelIndex == Reels || !_isJackpotWinPossible || !isEveryReelSoFar) {
    _shouldStopPlayingJackpotWinAnimations = true;
    // After the last reel there is nothing left to build up, so the dances end; the sound is kept
    // for all 15 cells being jackpots.
    if (_totalJackpotCount == Rows * Reels) SlotSounds::Play(SOUNDS_NAMES::scatterSymbolWinAnim);
    return;
  }
  SlotSounds::Play("JP_Progression_" + std::to_string(reelIndex));
  // Three more loops join those of the earlier reels, which go on dancing.
  for (int row = 0; row < Rows; ++row)
    Start(this, LoopJackpotSymbol(slot->SymbolAt(objectLogic::ReelKeyOf(reelIndex), row)->Get<Animator>()));
  slot->ReelAt(reelIndex)->SetAnticipation(false, false);
}

void SlotGame_1163::OnSpecialSymbolLanded(SetsType, const Ref<Object>& symbolObject, int count) {
  auto symbol = symbolObject ? symbolObject->Get<SlotSymbol>() : nullptr;
  if (!symbol) return;
  bool isOnLastReel = symbol->colIndex == Reels - 1;
  // A special symbol takes a cell that a full set of jackpots would need.
  _shouldStopPlayingJackpotWinAnimations = true;
  if (isOnLastReel) _shouldStopPlayingScatterWinAnimations = true;
  if (symbol->symbolIndex != SCATTER_SYMBOL) return;
  _isJackpotWinPossible = false;
  if (isOnLastReel || count < 1) return;
  // From the second scatter on, the dances may go on for a while after the stop flag is raised.
  if (count > 1) _shouldUseScatterExtraPlayTime = true;
  _shouldStopPlayingScatterWinAnimations = false;
  Start(this, LoopScatterSymbol(symbol->Get<Animator>()));
  SlotSounds::Stop("special_sound_" + std::to_string(count));
  SlotSounds::Play("Scatter_Progressive" + std::to_string(count));
}

// The animator is taken by value: the caller passes a temporary, and a reference to it would
// dangle after the first wait.
Routine SlotGame_1163::LoopJackpotSymbol(Ref<Animator> animator) {
  while (animator && !_shouldStopPlayingJackpotWinAnimations) co_await Seconds(Dance(*animator, "Symbol_08"));
}

Routine SlotGame_1163::LoopScatterSymbol(Ref<Animator> animator) {
  while (animator && !_shouldStopPlayingScatterWinAnimations) co_await Seconds(Dance(*animator, "Symbol_09"));
  // All scatter loops draw on the same remaining time: with 4 seconds left and clips of 2, two
  // loops get one more clip each.
  while (animator && _shouldUseScatterExtraPlayTime && _scatterSymbolExtraPlayTime > 0) {
    float seconds = Dance(*animator, "Symbol_09");
    // A clip without length would use up no time, and the loop would never end.
    if (seconds <= 0) break;
    _scatterSymbolExtraPlayTime -= seconds;
    co_await Seconds(seconds);
  }
}

// ---- The end of a spin

void SlotGame_1163::LockSpins(bool isLocked) {
  // Only a change goes further, so each hold is matched by one release however often the same
  // value comes in.
  if (std::exchange(_isLocked, isLocked) == isLocked) return;
  if (slotController::instance) slotController::instance->ToggleSpinButton(!isLocked);
  isLocked ? HoldSpins(this) : ReleaseSpins(this);
}

void SlotGame_1163::OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) {
  bool isHuge = slot->SpinResponse && slot->SpinResponse->hugeSymbolUI;
  if (isHuge) LockSpins(true);
  slot->TintAllSymbols(false);  // at once: those that pay are lit next
  // The win is copied into the callback, since the reference may not last through the delay. A
  // huge symbol gets its delay here, with spins already locked; other wins have none.
  After(isHuge ? _winSoundDelayOnHugeSymbolReceived : 0, this,
        [=, this] { ContinueComputingWinningProcess(win, timesBet); });
}

void SlotGame_1163::ContinueComputingWinningProcess(const SlotWinSpin& win, std::int64_t timesBet) {
  GuardWinHook(1163, [&] { SlotCallbacks::OnAllWinsComputed(win, timesBet); });
}

// Beside a big symbol the scatters' dance doesn't end the spin.
void SlotGame_1163::OnShowFreeSpinsSymbolsWin() {
  SlotCallbacks::OnShowFreeSpinsSymbolsWin();
  if (slot->SpinResponse && slot->SpinResponse->hugeSymbolUI) After(2, this, [this] { OnReachedEndOfSpin(); });
}

void SlotGame_1163::OnReachedEndOfSpin() {
  // A routine, because the end of the spin may have to wait.
  Start(this, FinishSpin());
}

Routine SlotGame_1163::FinishSpin() {
  // A spread symbol that has begun is waited for until it reports its end; otherwise a big win
  // gets 2 seconds, and any other spin goes on at once. If both apply, only the spread symbol
  // counts.
  if (_isSpreadSymbolsStart) {
    LockSpins(true);
    Until played([this] { return _isSpreadSymbolsEnd; });
    co_await played;
  } else if (slot->SpinResponse && slot->SpinResponse->isBigWin) {
    LockSpins(true);
    co_await Seconds(2);
  }
  ContinueSpinProcess();
}

void SlotGame_1163::ContinueSpinProcess() {
  _isSpreadSymbolsStart = _isSpreadSymbolsEnd = false;
  // Undoes the lock of OnAllWinsComputed as well as that of FinishSpin; if neither has locked,
  // nothing happens.
  LockSpins(false);
  // The base version is named, as this class's own would start FinishSpin again.
  SlotCallbacks::OnReachedEndOfSpin();
}
