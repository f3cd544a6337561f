// Neon Diner: lights that follow the game, and a last reel that keeps a winner waiting for its multiplier.
#pragma once

#include "engine/motion/Animator.h"
#include "slots/engine/SlotCallbacks.h"

class SlotGame_1134 : public SlotCallbacks {
 public:
  std::vector<std::vector<int>> SymbolsWithoutWin() const override;

 private:
  void OnInitializing() override;
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnReelLand(int reelIndex) override;
  void OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) override;
  void OnFreeSpinsStart(int number, bool fromStart) override;
  void OnFreeSpinsEnd() override;
  void RunLights(bool isOn);
  void RaiseMultiplier();
  void LowerMultiplier();

  Ref<Animator> LinesLeftAnimator, LinesRightAnimator, LogoAnimator, LastReelAnimator;
  Ref<SpriteRenderer> _multiplier;  // of the win that is shown
  int _orderAtRest = 0;

  BOOST_DESCRIBE_CLASS(SlotGame_1134, (SlotCallbacks), (), (),
                       (LinesLeftAnimator, LinesRightAnimator, LogoAnimator, LastReelAnimator))
};
