// Tells how a season has ended for the player. Leaving it collects the prize.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/widgets/Widgets.h"
#include "features/season/SeasonPrizes.h"
#include "records/season/SeasonRecords.h"
#include "ui/PopupBase.h"

// Expects an objectLogic::SeasonScore as its data; without one it destroys itself before the
// button is wired, so nothing is collected.
class MissionsRoyaleSeasonEndedPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;

 private:
  // Takes the list by value because it reverses it; an empty list hides _extraRewardsObject.
  void SetRewards(AvailablePrizesUtils::Prizes prizes);
  void CollectAndClose(const objectLogic::SeasonScore& score);

  Ref<Text> _nameText, _rankText, _prizeAmountText;
  Ref<Animator> _popupAnimator;
  Ref<Button> _closeButton;
  Ref<Object> _extraRewardsObject, _prizesContainer;
  // Passed to ShowPictures together with _prizesContainer.
  Ref<PrizeCell> _rewardPrefab;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleSeasonEndedPopup, (PopupBase), (), (),
                       (_nameText, _rankText, _prizeAmountText, _popupAnimator, _closeButton, _extraRewardsObject,
                        _prizesContainer, _rewardPrefab))
};
