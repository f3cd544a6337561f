// The main bar: the points of this round, the prizes along it, and the ultimate ones behind the button at its end.
#pragma once

#include "engine/widgets/Widgets.h"
#include "kit/MilestoneBar.h"
#include "records/infinite/InfiniteChallengesRecords.h"

namespace Features::InfiniteChallenges {

class ChallengesProgressBar : public Component {
 public:
  // The bar begins where it stood before the points that are still to be shown.
  void InitChallengesProgressBar(const InfiniteChallengesData& state, int earned);
  void CountCompletion(int earned);
  void UpdateProgress(const InfiniteChallengesData& state);
  bool Shows(const InfiniteChallengesData& state) const;

 private:
  void CreatePrizes(const InfiniteChallengesData& state);
  void ShowPoints(int points);
  void ShowRound(const InfiniteChallengesData& state);
  void ShowLabel(std::int64_t points);
  void animateBigPrizeTooltip();

  Ref<MilestoneBar> progressBar;
  Ref<Text> progressionText;
  Ref<Object> prizePrefab;  // with a PrizeCell
  Ref<Button> UltimateRewardButton;
  Ref<FadeGroup> UltimateRewardTooltip;  // with a PrizeRow
  std::vector<Ref<Object>> roundTwoObjects;
  float topPos = 0, bottomPos = 0;  // of the tooltip, shown and hidden

  int _points = 0, _previousPointsInText = 0, _maximum = 0;
  Tween _counting;
  BOOST_DESCRIBE_CLASS(ChallengesProgressBar, (Component), (), (),
                       (progressBar, progressionText, prizePrefab, UltimateRewardButton, UltimateRewardTooltip,
                        roundTwoObjects, topPos, bottomPos))
};

}  // namespace Features::InfiniteChallenges
