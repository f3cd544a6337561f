// Gorgon Garden: day turns to night for the free spins, and reels full of gorgons lead, one by one, to the jackpot.
#pragma once

#include "engine/motion/Routine.h"
#include "slots/machines/common/TwoScenesMachine.h"

// Swaps a day scene for a night scene through one transition, which the base class reaches by
// ChangeScene and other code may call directly. The fields listed in the description at the end
// are visible to reflection; the counters and flags left out of it are running state that begins
// with the values given here.
class SlotGame_1163 : public TwoScenesMachine {
 public:
  static constexpr const char* NIGHT_MUSIC = "Free_Spins_BG_Music";

  void ToggleDayNightTransition(bool toNight, Action<> callback);

 private:
  void OnStart() override;
  void OnDisabled() override;
  void OnPlayIntroSounds() override;
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnRegularSymbolLanded(int symbolIndex, int reelIndex, int rowIndex) override;
  void OnSpecialSymbolLanded(SetsType type, const Ref<Object>& symbolObject, int count) override;
  void OnReelLand(int reelIndex) override;
  void OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) override;
  void OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) override;
  void OnShowFreeSpinsSymbolsWin() override;
  void OnReachedEndOfSpin() override;
  // A scene change of the base class is the day and night transition itself: true goes to night,
  // false back to day, and the callback is handed on untouched.
  void ChangeScene(bool toFreeSpins, Action<> callback) override { ToggleDayNightTransition(toFreeSpins, callback); }

  void OnReelFullOfJackpots(int reelIndex);
  // The animator comes by value because a routine outlives the call that starts it, and a
  // reference could dangle after the first wait.
  Routine LoopJackpotSymbol(Ref<Animator> animator);
  Routine LoopScatterSymbol(Ref<Animator> animator);
  void LockSpins(bool isLocked);
  void ContinueComputingWinningProcess(const SlotWinSpin& win, std::int64_t timesBet);
  Routine FinishSpin();
  void ContinueSpinProcess();

  Ref<Animator> _dayNightTransitionAnimator;
  SoundControlPtr GoingToNightSound, GoingToDaySound;
  float _introSoundDelay = 0, _winSoundDelayOnHugeSymbolReceived = 2;
  float _scatterSymbolExtraPlayTime = 8;  // for all scatters of a visit together

  // Reel indexes start at 0, so -1 matches no reel until a jackpot has been seen.
  int _totalJackpotCount = 0, _sameReelJackpotCount = 0, _lastSeenJackpotReelIndex = -1;
  bool _isJackpotWinPossible = true;
  bool _isSpreadSymbolsStart = false, _isSpreadSymbolsEnd = false;
  bool _shouldStopPlayingScatterWinAnimations = false, _shouldStopPlayingJackpotWinAnimations = false;
  bool _shouldUseScatterExtraPlayTime = false;
  bool _isLocked = false;

  BOOST_DESCRIBE_CLASS(SlotGame_1163, (TwoScenesMachine), (), (),
                       (_dayNightTransitionAnimator, GoingToNightSound, GoingToDaySound, _introSoundDelay,
                        _winSoundDelayOnHugeSymbolReceived, _scatterSymbolExtraPlayTime))
};
