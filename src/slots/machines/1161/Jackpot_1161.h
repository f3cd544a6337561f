// The Tide King's meters: a lock that comes and goes, and a light on the one that is won.
#pragma once

#include "engine/motion/Animator.h"
#include "slots/engine/jackpots/JackpotMeters.h"

class Jackpot_1161 : public JackpotClassic {
 public:
  // By the number of jackpot symbols.
  enum class JackpotHighlightsTypes { NONE = 0, ANY05 = 5, ANY06, ANY07, ANY08, ANY09 };
  BOOST_DESCRIBE_NESTED_ENUM(JackpotHighlightsTypes, NONE, ANY05, ANY06, ANY07, ANY08, ANY09)

  struct JackpotHighlight {
    JackpotHighlightsTypes Type{};
    std::string HighlightAnimatorTrigger;
    BOOST_DESCRIBE_CLASS(JackpotHighlight, (), (Type, HighlightAnimatorTrigger), (), ())
  };

  void HighlightSpecificJackpot(JackpotHighlightsTypes type, bool isLit);

 private:
  void OnCreated() override;
  void OnEnabled() override;
  void SetUp(const Settings& settings) override;
  void ShowLock(bool isLocked) override;
  void SetJackpotLoopTrigger(bool withTransition);
  void ToggleJackpotsObjects(bool shown);

  Ref<Animator> _jackpotEffectsAnimator, _jackpotSpecificHighlightsAnimator;
  Ref<Graphic> _jackpotLockSpriteRenderer;
  std::vector<JackpotHighlight> _jackpotHighlightContainers;
  bool _currentIsJackpotLockedState = true;  // as the template shows it

  BOOST_DESCRIBE_CLASS(Jackpot_1161, (JackpotClassic), (), (),
                       (_jackpotEffectsAnimator, _jackpotSpecificHighlightsAnimator, _jackpotLockSpriteRenderer,
                        _jackpotHighlightContainers))
};
