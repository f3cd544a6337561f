// Savanna Horns: the herd has to begin on the first reel, and every reel that joins it is heard.
#pragma once

#include "engine/motion/Animator.h"
#include "slots/machines/buffalo/BuffaloMachine.h"

class SlotGame_1166 : public BuffaloMachine {
 public:
  SlotGame_1166() { _animatesSpread = true; }

 private:
  void OnReelLand(int reelIndex) override;
  void ShowJackpot() override { JackpotAnimator->SetTrigger(START); }
  void OnJackpotEnded() override { JackpotAnimator->SetTrigger(END); }
  void OnFreeSpinsStart(int number, bool fromStart) override;
  void OnFreeSpinsEnd() override { bgAnimator->SetTrigger("Out"); }

  Ref<Animator> bgAnimator, JackpotAnimator;
  BOOST_DESCRIBE_CLASS(SlotGame_1166, (BuffaloMachine), (), (), (bgAnimator, JackpotAnimator))
};
