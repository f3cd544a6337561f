// The board that sums up a spin: a small reel for each ring, which runs to its prize, and the total.
#pragma once

#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "sound/SoundControl.h"

// One entry on a reel. Its prefab may lack either text or the icon: only those present are filled.
class DailyFortuneWheelSummaryPrize : public Designed {
 public:
  // Formats the number and hands it to the overload below. Without a sprite the icon stays as it
  // is in the prefab.
  void SetPrize(std::int64_t amount, float multiplier = 0, const SpritePtr& sprite = nullptr);
  void SetPrize(const std::string& text, const SpritePtr& sprite);

 private:
  Ref<Text> Amount, MultiplierAmount;
  Ref<Image> Icon;
  BOOST_DESCRIBE_CLASS(DailyFortuneWheelSummaryPrize, (Designed), (), (), (Amount, MultiplierAmount, Icon))
};

// Put what a reel has won before calling FillReels, which only adds behind it. Reel indices run
// from 0 to ReelCount() - 1, and the Put methods throw beyond that.
class WheelSummary : public Designed {
 public:
  using Look = AvailablePrizesUtils::TextAndSprite;
  // This includes the prize itself.
  static constexpr int MAX_REEL_CHILD_COUNT = 5;

  // onCollected runs when the outro has ended, not at the press.
  void Open(bool isPremium, Action<> onCollected);
  size_t ReelCount() const { return reels.size(); }

  // The first thing on a reel is what it has won.
  void PutJackpot(size_t reel) { Object::Copy(JackpotPrizePrefab, reels.at(reel)); }
  void PutCoins(size_t reel, std::int64_t coins, float multiplier = 0);
  void PutItem(size_t reel, const Look& look);
  // Any other index is ignored.
  void ShowBeside(size_t reel, const Look& look);  // the second and third reel's item, beside the total
  void FillReels(const std::function<void(size_t reel)>& putOne);
  // onStart runs when the count begins or when the player collects, whichever comes first.
  void CountUp(std::int64_t total, Action<> onStart = {});

 private:
  void ShowTotal();
  void Collect(const Action<>& onCollected);

  Ref<Object> Prize1Container, Prize2Container;
  Ref<Button> CollectButton;
  std::vector<Ref<Object>> reels;
  Ref<Text> TotalAmount, Prize1Amount, Prize2Amount;
  Ref<Image> Prize1Icon, Prize2Icon;
  Ref<DailyFortuneWheelSummaryPrize> CoinsPrizePrefab, JackpotPrizePrefab, ItemPrizePrefab;
  SoundClipPtr regularPopupIntroSound, premiumPopupIntroSound, PopupOutroSound, AmazingTextSound,
      CollectButtonClickSound, CoinsFlyingSound;
  // Kept so that a press during the wait or the count can write the final sum.
  std::int64_t _total = 0;
  // Emptied as it is called, so it runs at most once for each CountUp.
  Action<> _onCountUp;
  // The delay before the count. ShowTotal has to stop both this and the count itself, or either
  // could write over the final sum.
  Job _waiting;
  Tween _counting;
  BOOST_DESCRIBE_CLASS(WheelSummary, (Designed), (), (),
                       (Prize1Container, Prize2Container, CollectButton, reels, TotalAmount, Prize1Amount, Prize2Amount,
                        Prize1Icon, Prize2Icon, CoinsPrizePrefab, JackpotPrizePrefab, ItemPrizePrefab,
                        regularPopupIntroSound, premiumPopupIntroSound, PopupOutroSound, AmazingTextSound,
                        CollectButtonClickSound, CoinsFlyingSound))
};
