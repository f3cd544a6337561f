// The pop-ups that bring the gorgon's night and end it, and the wilds that fly in meanwhile.
#pragma once

#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "slots/engine/popups/FreeSpinsPopups.h"

// Takes the place of the symbol that it sits on, until that leaves its reel.
class FlyingWildSymbol_1163 : public Designed {
  void OnStart() override;
  void OnDisabled() override;
  void InitSymbol();
  void HideParentSymbol();

  Ref<Animator> _flyingWildSymbolAnimator;
  // Null until the fly-in clip is over, so hiding or restoring the symbol before then does
  // nothing.
  Ref<SpriteRenderer> _ParentSymbolSpriteRenderer;
  // Holds a value of the symbol's only once the renderer above is set.
  Color _previousParentSymbolColor;

  BOOST_DESCRIBE_CLASS(FlyingWildSymbol_1163, (Designed), (), (), (_flyingWildSymbolAnimator))
};

class FreeSpins_1163 : public UIlogic::FreeSpins {
 public:
  void initPopup(const AnyData& data) override;
  void OnStartPressed() override;

 private:
  void BringNight();
  // Only raises a flag: the routine may still be dropping wilds, and it starts the free spins
  // itself.
  void OnTransitionComplete() { _hasTransitionCompleted = true; }
  Routine StartFlyingSymbolsSequence();

  Ref<FadeGroup> _popupCanvasGroup;
  Ref<Object> _ParticlesObject, _flyingWildSymbolTemplate;
  // Seconds from one wild to the next: at 1, fifteen cells take fifteen seconds.
  float _flyingSymbolsInstantiationDuration = 1;
  bool _hasTransitionCompleted = false;

  BOOST_DESCRIBE_CLASS(FreeSpins_1163, (UIlogic::FreeSpins), (), (),
                       (_popupCanvasGroup, _ParticlesObject, _flyingWildSymbolTemplate,
                        _flyingSymbolsInstantiationDuration))
};

// The inherited pop-up under a name of its own, with neither wilds nor a transition.
class ReFreeSpins_1163 : public UIlogic::FreeSpins {
  BOOST_DESCRIBE_CLASS(ReFreeSpins_1163, (UIlogic::FreeSpins), (), (), ())
};

class FreeSpinsEnd_1163 : public UIlogic::FreeSpinsEndPopup {
 public:
  void initPopup(const AnyData& data) override;
  // A close that doesn't come from the button brings the day in the same way.
  void ClosePopup() override { BringDay(); }

 private:
  void Show(const AnyData& data);
  void BringDay();
  void EndFreeSpins();

  Ref<FadeGroup> _popupCanvasGroup;
  // Seconds from initPopup to Show, while the pop-up is transparent.
  float _initDelayTime = 2;
  // Not lowered again once BringDay has raised it, so the pop-up closes once.
  bool _isClosing = false;

  BOOST_DESCRIBE_CLASS(FreeSpinsEnd_1163, (UIlogic::FreeSpinsEndPopup), (), (), (_popupCanvasGroup, _initDelayTime))
};
