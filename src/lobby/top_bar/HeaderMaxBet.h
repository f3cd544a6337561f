// The booster that gives more experience at the highest bet: its mark on the level bar, and the hint that slides out.
#pragma once

#include "core/VoraMonoton.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "engine/text/Text.h"

class HeaderMaxBet : public VoraMonoton<HeaderMaxBet> {
 public:
  Routine SetMaxBetRush(Action<> done = {});  // shows the mark if the player has the booster
  void SetMaxBetSaga(bool isActive);          // the bet is the highest, or no longer
  void ToggleMaxBetSaga();
  void HideHint() { maxBetSagaHintSequence.Complete(); }

 protected:
  void OnStart() override;

 private:
  void RestBelowHighestBet();

  Ref<Animator> MaxBetSagaAnimator;
  Ref<Object> MaxBetSagaHint;
  Ref<Text> MaxBetSagaHintText;
  std::string hintPattern;  // {0}: so many per cent more
  Tween maxBetSagaHintSequence;
  BOOST_DESCRIBE_CLASS(HeaderMaxBet, (Component), (ToggleMaxBetSaga, HideHint), (),
                       (MaxBetSagaAnimator, MaxBetSagaHint, MaxBetSagaHintText, hintPattern))
};
