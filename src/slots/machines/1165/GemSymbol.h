// The symbols of Geode Grotto: gems that carry their own amount, and the stones that may hide one.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/text/Text.h"

// The base of the symbols below. Callers work through the virtual methods, so a kind of symbol can
// change its timing without their knowing.
class GemSymbol : public Designed {
 public:
  static constexpr int DIAMOND_SYMBOL = 1, FREE_SPINS_SYMBOL = 2;
  // Empty for a symbol that is no jackpot, so test the result before using it as an index.
  static std::optional<int> JackpotLevelOf(int symbol);  // from 0, the mini, to 4, the super

  virtual void InitSymbol(std::int64_t amount);
  virtual void ToggleWinAmountText(bool show);
  virtual void PlayWinAnimation(bool isLoop, Action<> onFinished = {});
  virtual void StopWinAnimation() { Trigger("Stop"); }
  virtual void PlaySpawnAnimation(bool shouldHide) { Trigger(shouldHide ? "Hidden" : "In"); }
  virtual void PlayParticleAnimation(bool isEnd);
  virtual void ResetParticleAnimation();
  virtual void UpdateWinAmount(std::int64_t finalAmount, double seconds, Action<> onFinished = {});
  virtual void SetSpriteActiveVisibility(bool isVisible);

  // Gives 0 without an animator, so a delay built on it shrinks to nothing instead of failing.
  float ClipLength(std::string_view clip) const { return _animator ? _animator->ClipLength(clip) : 0; }

 protected:
  void OnStart() override;
  void OnDisabled() override;
  void Trigger(std::string_view trigger) const;

  Ref<SpriteRenderer> _targetSpriteRenderer;
  Ref<Text> _winAmountText;
  Ref<Animator> _animator, _particleAnimator;

 private:
  // Looked up on the text's object in OnStart; it stays empty if there is no text.
  Ref<TweenAnimation> _winAmountTween;
  Tween _count;
  // The amount last written by InitSymbol, and the point from which the next count starts.
  std::int64_t _currentRunningWinAmount = 0;

  BOOST_DESCRIBE_CLASS(GemSymbol, (Designed), (), (_targetSpriteRenderer, _winAmountText, _animator, _particleAnimator),
                       ())
};

// Its amount is a number of spins, and shows only once it has turned over.
class FreeSpinsSymbol : public GemSymbol {
 public:
  void PlayWinAnimation(bool isLoop, Action<> onFinished = {}) override;
  // Wraps the base's count between scaling up and scaling down.
  void UpdateWinAmount(std::int64_t finalAmount, double seconds, Action<> onFinished = {}) override;

 private:
  // Needed on each enabling, because the base's OnDisabled switches the text on again when the
  // symbol is put away.
  void OnEnabled() override { ToggleWinAmountText(false); }

  BOOST_DESCRIBE_CLASS(FreeSpinsSymbol, (GemSymbol), (), (), ())
};

// Adds no behaviour to GemSymbol, but gives the symbol a component type of its own; the two
// classes below do the same.
class DiamondSymbol : public GemSymbol {
  BOOST_DESCRIBE_CLASS(DiamondSymbol, (GemSymbol), (), (), ())
};

class JackpotSymbol : public GemSymbol {
  BOOST_DESCRIBE_CLASS(JackpotSymbol, (GemSymbol), (), (), ())
};

class StoneSymbol : public GemSymbol {
  BOOST_DESCRIBE_CLASS(StoneSymbol, (GemSymbol), (), (), ())
};
