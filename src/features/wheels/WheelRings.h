// The parts of the daily wheel and of the spin of fortune: rings of wedges, each with a prize or a jackpot.
#pragma once

#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "sound/SoundControl.h"

struct WedgeData {
  SpritePtr Sprite;
  std::int64_t PrizeAmount = 0;
  std::int64_t PremiumPrizeAmount = 0;  // counted up to when the ring is upgraded
  std::string PrizeText;                // where there is no amount
  Ref<Object> jackpotObj;
  bool shouldRenewWedgeJackpot = false;
  bool isDirectPremiumWedgeTextUpdate = false;  // there was no announcement

  const char* UpgradeTrigger() const { return isDirectPremiumWedgeTextUpdate ? "PremiumSolo" : "Premium"; }
};

void PlayWheelSound(const SoundClipPtr& clip, float volume = 1);

class DailyFortuneWheelPrize : public Designed {
 public:
  virtual void InitPrize(const SpritePtr& sprite, std::int64_t amount, const std::string& prizeText);
  virtual void SwitchToPremium(const WedgeData& data, const SoundClipPtr& sound);
  void HidePrizeImage(bool hide);
  void updateCurrentAmount(std::int64_t amount);

 private:
  Ref<Image> RewardIcon;
  Ref<Text> AmountText;
  std::int64_t currentAmount = 0;
  Tween _count;
  BOOST_DESCRIBE_CLASS(DailyFortuneWheelPrize, (Designed), (), (), (RewardIcon, AmountText))
};

// On the outer ring.
class DailyFortuneWheelPrizeTier1 : public DailyFortuneWheelPrize {
 public:
  void SwitchToPremium(const WedgeData& data, const SoundClipPtr& sound) override;
  BOOST_DESCRIBE_CLASS(DailyFortuneWheelPrizeTier1, (DailyFortuneWheelPrize), (), (), ())
};

class DailyFortuneWheelWedge : public Designed {
 public:
  void SetWedge(const WedgeData& data);
  bool IsJackpot() const { return bool(jackpotObj); }
  void HighlightJackpots(const SoundClipPtr& blink);
  void SwitchToPremium(const SoundClipPtr& sound);

 private:
  Ref<DailyFortuneWheelPrize> prize;
  Ref<Animator> jackpotAnimator;
  Ref<Object> jackpotObj;
  WedgeData wedgeData;
  BOOST_DESCRIBE_CLASS(DailyFortuneWheelWedge, (Designed), (), (), ())
};

// Turned to i times the wedge angle, it has wedge i under the pointer. The full turns are the screen's animation.
class DailyFortuneWheelTier : public Designed {
 public:
  void InitWheel(int wedgeAngle);
  void Reset() { WinningAnimator->SetTrigger("Reset"); }
  void OnSpinEnded() { WinningAnimator->SetTrigger("Start"); }
  void SetPrizes(const std::vector<WedgeData>& wedges);
  int GetWheelWedgesCount() const { return static_cast<int>(WheelWedges.size()); }
  void Spin(int wedge, float animationDelay, float animationDuration);
  bool CheckForJackpot(int wedge) const;
  void HighlightJackpots(const SoundClipPtr& blink);
  void SwitchToPremium(const SoundClipPtr& sound);

 private:
  Ref<Object> wheelTransform;
  Ref<Animator> WinningAnimator;
  std::vector<Ref<DailyFortuneWheelWedge>> WheelWedges;
  int degreeOffset = 0;
  BOOST_DESCRIBE_CLASS(DailyFortuneWheelTier, (Designed), (), (), (wheelTransform, WinningAnimator, WheelWedges))
};

// Called by the clips of a spin.
class DailyFortuneWheelPlaySound : public Designed {
 public:
  void PlayTickSound();

 private:
  SoundClipPtr SingleTickSound;
  std::vector<SoundClipPtr> MultipleTicksSound;
  BOOST_DESCRIBE_CLASS(DailyFortuneWheelPlaySound, (Designed), (PlayTickSound), (),
                       (SingleTickSound, MultipleTicksSound))
};
