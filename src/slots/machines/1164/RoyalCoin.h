// The coins of Royal Nile, their flight, and the panel that they fly into.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/text/Text.h"

// A coin symbol that can be dimmed, labelled with its worth and lifted above the reels. The
// machine makes copies of it that outlast the symbols underneath.
class RoyalCoin : public Designed {
 public:
  void Tint(bool state);  // true lights it
  void SetWinAmount(std::int64_t amount);
  std::int64_t WinAmount() const { return _winAmount; }
  void IgnoreMasking();  // lifts it out of the window of the reels

 private:
  void OnCreated() override { GetSpriteRenderers(); }
  // A coin that was dimmed lights up again whenever its object is enabled.
  void OnEnabled() override { Tint(true); }
  const std::vector<Ref<SpriteRenderer>>& GetSpriteRenderers();

  Ref<Text> _coinText;
  Color _tintColor{0.4f, 0.4f, 0.4f, 1};
  Ref<SpriteRenderer> _ignoredSpriteRenderer;
  std::optional<std::vector<Ref<SpriteRenderer>>> _spriteRenderers;
  // Stays at -1 until SetWinAmount gives the coin a worth.
  std::int64_t _winAmount = -1;
  BOOST_DESCRIBE_CLASS(RoyalCoin, (Designed), (), (), (_coinText, _tintColor, _ignoredSpriteRenderer))
};

// Carries the object it sits on to a target. Set the target and callbacks first, since
// PlayAnimation uses the target at once.
class RoyalMatchLinkCoinIncomingExperience : public Component {
 public:
  using Flight = RoyalMatchLinkCoinIncomingExperience;

  Flight& WithTargetTransform(Ref<Object> target);
  Flight& WithReachedTargetCallback(Action<> action);
  Flight& WithAnimationCompletedCallback(Action<> action);
  Flight& WithDestroyObjectOnCompletion(bool destroys);
  Flight& PlayAnimation();

 private:
  void Arrive();

  // With these defaults a coin lands after 1 second and is done after 1.5.
  float moveToTargetDuration = 1, destroyTimeDelay = 0.5f;
  Ref<Object> _target;
  Action<> _onReachedTargetCallback, _onAnimationCompleteCallback;
  bool _shouldDestroyOnComplete = false;
  BOOST_DESCRIBE_CLASS(RoyalMatchLinkCoinIncomingExperience, (Component), (), (),
                       (moveToTargetDuration, destroyTimeDelay))
};

// Shows the sum of the coins that have landed, and repeats it in the slot controller's win text.
class LuckyLinkWinPanel1164 : public Designed {
 public:
  void TogglePanel(bool state);
  void UpdateWinPanelAmount(std::int64_t amount);  // adds it

 private:
  static constexpr const char *START = "Start", *END = "End";
  // The tween is optional; without one the amount simply changes with no effect.
  void OnStart() override { _winAmountTween = _winAmountText->Get<TweenAnimation>(); }

  Ref<Text> _winAmountText;
  Ref<Animator> _animator;
  Ref<TweenAnimation> _winAmountTween;
  // The amount now on show, which follows the count step by step and is not the final sum while a
  // count runs.
  std::int64_t _currentRunningWinAmount = 0;
  Tween _count;
  BOOST_DESCRIBE_CLASS(LuckyLinkWinPanel1164, (Designed), (), (), (_winAmountText, _animator))
};
