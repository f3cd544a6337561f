// Bubbles that tell for a few seconds what a chest or a bundle holds.
#pragma once

#include "engine/motion/Tween.h"
#include "player/prizes/PrizeCell.h"

namespace Vora::Features::QuestChallenges {

// As many as there are images; coins have no picture here.
void ShowRewardImages(const std::vector<Ref<Image>>& images, const AvailablePrizesUtils::Prizes& prizes);

class MilestoneWidgetBase : public Component {
 public:
  void ShowWidget();

 protected:
  void OnCreated() override { GetPlace().SetLocalScale(0); }

 private:
  static constexpr float WIDGET_TIMOUT = 4;

  Tween _showAnimation;
  Job _showWidgetJob;
  BOOST_DESCRIBE_CLASS(MilestoneWidgetBase, (Component), (), (), ())
};

class SingleRewardWidget : public MilestoneWidgetBase {
 public:
  void SetWidget(const AvailablePrizesUtils::Prize& prize);

 private:
  Ref<Object> _coinsLayoutContainer;
  Ref<Text> _coinsAmountText;
  Ref<PrizeCell> _itemLayoutContainer;
  BOOST_DESCRIBE_CLASS(SingleRewardWidget, (MilestoneWidgetBase), (), (),
                       (_coinsLayoutContainer, _coinsAmountText, _itemLayoutContainer))
};

class MultiRewardsWidget : public MilestoneWidgetBase {
 public:
  void SetWidget(AvailablePrizesUtils::Prizes prizes);

 private:
  Ref<Object> _coinsContainer;
  Ref<Text> _coinsAmountText;
  Ref<PrizeRow> _rewardContainers;
  BOOST_DESCRIBE_CLASS(MultiRewardsWidget, (MilestoneWidgetBase), (), (),
                       (_coinsContainer, _coinsAmountText, _rewardContainers))
};

}  // namespace Vora::Features::QuestChallenges
