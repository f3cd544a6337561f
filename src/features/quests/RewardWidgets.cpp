/*
 * Fills the reward bubbles and shows them for a limited time. SetWidget parts coins, which are
 * written as an amount, from the prizes that go into cells. ShowWidget scales the bubble up and
 * plans its way back; another call restarts both.
 */
#include "features/quests/RewardWidgets.h"

#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"

namespace Vora::Features::QuestChallenges {

REGISTER_COMPONENT(MilestoneWidgetBase);
REGISTER_COMPONENT(SingleRewardWidget);
REGISTER_COMPONENT(MultiRewardsWidget);

namespace {

bool IsCoins(const AvailablePrizesUtils::Prize& prize) {
  return prize && prize->giftType == AvailablePrizes::COINSMULTI;
}

}  // namespace

void ShowRewardImages(const std::vector<Ref<Image>>& images, const AvailablePrizesUtils::Prizes& prizes) {
  for (auto& image : images) image->GetObject().SetActive(false);
  auto next = images.begin();
  for (auto& prize : prizes) {
    // A skipped prize uses up no image: of null, coins and an item, the item gets the first image.
    // Prizes beyond the last image are left out.
    if (!prize || IsCoins(prize) || next == images.end()) continue;
    (*next)->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(prize));
    (*next++)->GetObject().SetActive(true);
  }
}

void MilestoneWidgetBase::ShowWidget() {
  auto scale = [this](float to, Ease ease) {
    // Stops the scaling that still runs, or two tweens would pull at the same scale.
    _showAnimation.Kill();
    _showAnimation = Tween::Scale(GetObject(), to, 0.3).Ease(ease);
  };
  GetPlace().SetLocalScale(0);
  scale(1, Ease::OutBack);
  _showWidgetJob.Kill();
  _showWidgetJob = After(WIDGET_TIMOUT, this, [scale] { scale(0, Ease::InBack); });
}

void SingleRewardWidget::SetWidget(const AvailablePrizesUtils::Prize& prize) {
  GetObject().SetActive(true);
  bool isCoins = prize->giftType == AvailablePrizes::COINS;
  _coinsLayoutContainer->SetActive(isCoins);
  _itemLayoutContainer->Show(isCoins ? nullptr : prize);
  if (isCoins) _coinsAmountText->Set(PrizeCell::AmountOf(prize));
}

void MultiRewardsWidget::SetWidget(AvailablePrizesUtils::Prizes prizes) {
  GetObject().SetActive(true);
  auto coins = std::ranges::find_if(prizes, IsCoins);
  _coinsContainer->SetActive(coins != prizes.end());
  if (coins != prizes.end()) _coinsAmountText->Set(PrizeCell::AmountOf(*coins));
  // Comes after the amount is read, because erasing invalidates the iterator. The list is a copy,
  // so the caller's prizes stay whole.
  std::erase_if(prizes, IsCoins);
  _rewardContainers->Show(prizes);
}

}  // namespace Vora::Features::QuestChallenges
