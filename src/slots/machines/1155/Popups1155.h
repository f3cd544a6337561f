// The pop-ups of the machines that link and collect coins.
#pragma once

#include "engine/motion/TweenAnimation.h"
#include "slots/engine/popups/BonusPopups.h"
#include "slots/engine/popups/FreeSpinsPopups.h"
#include "slots/machines/common/CountedJackpot.h"

namespace UIlogic {

// This pop-up only shows the jackpot: the spin or the bonus that has won it pays it.
class Jackpot1155 : public CountedJackpot {
 public:
  void initPopup(const AnyData& data) override;

 private:
  enum class PopupMode { Skip = 0, Collect };

  void OnCreated() override;
  void PlayOpeningSounds() override;
  void updateCollectText() override;
  void Pay() override {}
  void Leave() override;
  void RegisterButtonEvents();
  void UpdateCollectBtn();

  Ref<Button> CollectBtn, SkipBtn;      // the second may be left out
  Ref<TweenAnimation> _tweenAnimation;  // its start begins the count
  bool playDefaultSound = true;
  PopupMode _mode = PopupMode::Skip;

  BOOST_DESCRIBE_CLASS(Jackpot1155, (CountedJackpot), (), (), (CollectBtn, SkipBtn, _tweenAnimation, playDefaultSound))
};

class FreeSpinsEndPopup1155 : public FreeSpinsEndPopup {
  BOOST_DESCRIBE_CLASS(FreeSpinsEndPopup1155, (FreeSpinsEndPopup), (), (), ())
};

}  // namespace UIlogic

class FeatureLinkEndPopup1155 : public FeatureLinkEndPopup {
  BOOST_DESCRIBE_CLASS(FeatureLinkEndPopup1155, (FeatureLinkEndPopup), (), (), ())
};
