// On the object of a machine whose wins are multiplied by a number of its own, which an animator shows.
#pragma once

#include "core/Names.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"

class AnimatedWinMultiplier : public Component {
 public:
  virtual void SetWinMultiplier();
  virtual void ShowWinMultiplier();

 protected:
  Ref<Animator> _multiplierAnimator;
  Ref<Text> _winMultiplierText;
  std::string _startTrigger = "Start";
  int _multiplierValue = 2;
  bool _isSmallText = false;  // "x2" for "X2"
  BOOST_DESCRIBE_CLASS(AnimatedWinMultiplier, (Component), (),
                       (_multiplierAnimator, _winMultiplierText, _startTrigger, _multiplierValue, _isSmallText), ())
};
