// Lava Isle: a volcano that wakes with every scatter, and erupts for the free spins, whose wins stick.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "engine/motion/TweenAnimation.h"
#include "slots/machines/common/StickyMachine.h"

// A fresh entry into free spins goes through EnterFreeSpins and Erupt to StartFreeSpinsEffects. A
// new bonus game and resumed free spins reach StartFreeSpinsEffects without Erupt, so _isErupting
// stays unset for them.
class SlotGame_1159 : public StickyMachine {
 public:
  bool TakesStop() const override;

 private:
  void OnStart() override;
  void OnDisabled() override;

  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnHandleAnticipationOnReel(int reelIndex) override;
  void OnSpecialSymbolLanded(SetsType type, const Ref<Object>& symbolObject, int count) override;
  void OnReelLand(int reelIndex) override;
  void OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) override;
  void OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) override;
  void OnLineWinDisplayed(const SlotWinDataPtr& win, bool isFirstLoop) override;
  void OnReachedEndOfSpin() override;
  void OnFreeSpinsStart(int number, bool fromStart) override;
  void OnFreeSpinsEnd() override;

  bool IsFreeSpinsMode() const override;
  void StartBonusGame() override;
  void ResumeBonusGame(int freeSpins) override;
  void ResumeFreeSpins(int freeSpins) override;

  void OnScatterLanded(int count);
  void PlaySoon(std::string sound);
  void PlayShakeAnimation();
  void SetVolcanoAnimationStage(int scatters);
  void SetVolcanoAnimationStage(const std::string& stage);
  // At the default of 0 the state decides for the whole row; from 1 on, the index does.
  void SetReelsAnticipationAnimation(std::string_view state, int reelIndex = 0);

  void CheckForPopupsPreCallback(Action<> action);
  void LockSpins(bool isLocked);
  void OnPreFreeSpinsStart();
  void EnterFreeSpins();
  Routine Erupt();
  void StartFreeSpinsEffects();
  void EndFreeSpinsEffects();

  Ref<Animator> VolcanoAnimator;
  std::vector<Ref<Animator>> OnWinAnimators, _reelsAnticipatorAnimators;
  Ref<Object> ScatterExplosionsContainer, ExplosionParticleSystem_TEMPLATE;
  Ref<TweenAnimation> ShakeTweenAnimation;
  // Seconds for which a spin with a winning line holds back the next one.
  float postWinDelay = 1.5f;

  // Set two seconds after the effects start, and cleared by EndFreeSpinsEffects. While it is set,
  // landed scatters no longer change the volcano's stage.
  bool _freeSpinEffectOn = false;
  bool _isErupting = false;  // the pop-up of the free spins is still to come
  std::string previousAnimationStage = "Idle";
  // Scatters of the current spin: OnSpinBegin sets it to 0, and a count of 2 at the end gives
  // Stage02.
  int scatterSymbolsCount = 0;
  Job endOfSpinJob;
  // Filled only when free spins are announced while the reels are spinning or snapping.
  Action<> OnSpinDoneCallback;

  BOOST_DESCRIBE_CLASS(SlotGame_1159, (StickyMachine), (), (),
                       (VolcanoAnimator, OnWinAnimators, _reelsAnticipatorAnimators, ScatterExplosionsContainer,
                        ExplosionParticleSystem_TEMPLATE, ShakeTweenAnimation, postWinDelay))
};
