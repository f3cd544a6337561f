// A big win counts up under a title that grows with it. A tap skips to the end, the next one closes.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/motion/Animator.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "player/analytics/GameEvents.h"
#include "slots/engine/SlotKitData.h"
#include "ui/PopupBase.h"

// What both kinds have in common.
class BigWinPopupBase : public PopupBase {
 public:
  void initPopup(const AnyData& given) override;  // anything but a BigWinData ends it at once
  void ClosePopup() override;
  void IncreaseWinAmount();  // starts the count, once
  void OnSkipAnim();
  void SendImpressionEvent(GameEvent event) const;

 protected:
  virtual void Open() = 0;
  virtual Tween StartCount() = 0;
  virtual void PrepareSkip() = 0;
  void OnDisabled() override;

  BigWinData data;
  bool isSkip = false;  // the count is over

 private:
  void EndCount();

  Tween amountTweener;
  bool _hasStarted = false, _pressedGreat = false, _isLeaving = false;
  BOOST_DESCRIBE_CLASS(BigWinPopupBase, (PopupBase), (IncreaseWinAmount, OnSkipAnim), (), ())
};

namespace Slots {

// For machines without one of their own. Its titles go by the time, so every win passes all three.
class GenericBigWinEndPopup : public BigWinPopupBase {
 public:
  enum class BigWinState { Idle = 0, Big, Mega, Legendary, End };
  void ChangeState(BigWinState state);  // only forwards

 private:
  void OnCreated() override;
  void Open() override;
  Tween StartCount() override;
  void PrepareSkip() override;
  void ReadDesign();
  void Announce(const char* outsideEvent, const char* trigger, const char* sound, const GameEvent& impression);

  Ref<Animator> _popupAnimator, _bigGreenButtonAnimator;
  Ref<Text> _winAmount;
  Ref<Button> _allPopupButton, _bigGreenButton;
  Ref<TweenAnimation> textEnterAnimation;
  BigWinState _currentState = BigWinState::Idle;
  float _totalAnimationDuration = 15;
  float _megaWinPercentage = 0.5f, _legendaryWinPercentage = 0.9f;  // shares of that time
  BOOST_DESCRIBE_CLASS(GenericBigWinEndPopup, (BigWinPopupBase), (), (),
                       (_popupAnimator, _bigGreenButtonAnimator, _winAmount, _allPopupButton, _bigGreenButton,
                        textEnterAnimation))
};

}  // namespace Slots

namespace UIlogic {

// A machine's own. Its titles go by the size of the win; its template starts the count.
class BigWin : public BigWinPopupBase {
 private:
  void Open() override;
  Tween StartCount() override;
  void PrepareSkip() override;
  void Show(std::int64_t currentAmount);
  static void ChangeTitle(const Ref<Image>& from, const Ref<Image>& to, const char* outsideEvent, const char* sound);

  Ref<Image> BigWinTitle, MegaWinTitle, LegendaryWinTitle;
  Ref<Text> WinAmount;
  Ref<Particles> ParticlesCoins, ParticlesSunshine;
  float maxTime = 22;
  bool _isLegendaryWin = false;
  std::int64_t amountForMegaWin = 0;  // 0: the first title stays
  bool isMegaWinShowing = false, isLegendaryWinShowing = false;
  BOOST_DESCRIBE_CLASS(BigWin, (BigWinPopupBase), (), (),
                       (BigWinTitle, MegaWinTitle, LegendaryWinTitle, WinAmount, ParticlesCoins, ParticlesSunshine,
                        maxTime))
};

}  // namespace UIlogic
