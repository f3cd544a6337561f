// Sums up the free spins of machines that have no pop-up of their own for it, and ends them when it is closed.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "slots/engine/SlotKitData.h"
#include "sound/SoundControl.h"
#include "ui/PopupBase.h"

// One object serves one summary: the flags and marks below start at rest and are not set back, so
// another count needs a new object. The state moves one way, from counting to ended to closing.
class GenericFreeSpinsEndPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;
  void ExitPopup();  // ends the free spins, and goes at once

 private:
  void ShowPopup();
  void SetSpinsNumber(int spins);
  void CalculateRunningNumbersData();
  void ActivateRunningNumbers();
  void RaiseTitle(std::int64_t currentAmount);
  void ShowEpic();
  void Announce(const SoundControlPtr& sound, float delay);
  static void TogglePopupSound(const SoundControlPtr& sound, bool play);
  void EndRunningProcess();
  void OnMainButtonClicked();
  void SetEndProcess();
  void OnFreeSpinsSpecialEndTransitionEnd();
  // EndRunningProcess stops this music at the end of the count; this covers a pop-up that is
  // removed while still counting.
  void OnRemoved() override { TogglePopupSound(_backGroundMusic, false); }

  Ref<Text> _totalSpinsNumberTMP, _totalWinAmountTMP;
  Ref<Button> _mainButton;
  Ref<Animator> _popupAnimator;
  Ref<FadeGroup> _popupCanvasGroup;
  Ref<Particles> _rightCoinsParticleSystem, _leftCoinsParticleSystem;
  SoundControlPtr _backGroundMusic, _awesome, _amazing, _epic, _endBoop;
  float _timeDuration = 22;
  float _awesomeDelayTime = 1, _amazingDelayTime = 1, _epicDelayTime = 1;  // from a title to its sound
  float _popupEndDestroyDelayTime = 2;

  // A copy, since the count reads it on its steps, after initPopup has returned.
  FreeSpinsSummary _summaryData;
  // Doubles as the ticket for a delayed sound: Announce plays one only if it is still the one held
  // here.
  SoundControlPtr _fanfare;                                      // the latest
  std::int64_t _amountForAmazingWin = 0, _amountForEpicWin = 0;  // 0: never
  // The first two keep a title from being triggered twice, the third turns a press from skipping
  // into closing, and the last lets ClosePopup run once.
  bool _isAmazingWinShowing = false, _isEpicWinShowing = false, _hasProcessEnded = false, _isClosing = false;
  Tween _amountTweener;
  BOOST_DESCRIBE_CLASS(GenericFreeSpinsEndPopup, (PopupBase), (ExitPopup), (),
                       (_totalSpinsNumberTMP, _totalWinAmountTMP, _mainButton, _popupAnimator, _popupCanvasGroup,
                        _rightCoinsParticleSystem, _leftCoinsParticleSystem, _backGroundMusic, _awesome, _amazing,
                        _epic, _endBoop, _timeDuration, _awesomeDelayTime, _amazingDelayTime, _epicDelayTime,
                        _popupEndDestroyDelayTime))
};
