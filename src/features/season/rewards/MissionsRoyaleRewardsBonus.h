// After the last tier: a chest for every further stretch of crowns. Its prizes wait until the player has looked at
// them.
#pragma once

#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Sound.h"
#include "features/season/MissionsRoyaleListener.h"
#include "features/season/SeasonPrizes.h"

class MissionsRoyaleRewardsBonus : public Designed, public IPrizeMessageSubscriber {
 public:
  static inline Event<bool> OnPickUpClaimedEvent;

  void SetBonus(const objectLogic::InfiVoraPassRewards& rewards);
  // Reads back what the last SetBonus showed: true if at least one chest was left to collect.
  bool HasFullChest() const { return _collectContainer->IsActive(); }

  bool CanHandle(const PrizeMessage& message) override;
  // Expects a message that CanHandle has accepted and does not check its source again.
  void Handle(const PrizeMessage& message) override;

 protected:
  void OnStart() override;
  void OnDestroyed() override;

 private:
  static constexpr const char *START = "Start", *END = "End";

  void OnCollectClicked();
  void OnCollectFailed();
  void ShowClaimPopup(std::shared_ptr<objectLogic::MissionsRoyaleBonusTierData> answer);
  void OnClaimClicked();
  void PayWaitingPrizes();

  Ref<Image> _fillImage;
  Ref<Text> _progressionText, _bonusAmountText, _mainText;
  Ref<Object> _collectContainer, _rewardsContainer;
  Ref<Button> _collectButton, _claimButton;
  // Its object is the whole pop-up, which ShowClaimPopup may hang elsewhere and OnDestroyed
  // therefore removes by hand.
  Ref<Animator> _claimPopupAnimator;
  Ref<PrizeCell> _rewardPrefab;
  // May be empty; the pop-up then opens without a sound.
  SoundClipPtr PresentAnimationSound;

  // False from the start, so prizes that come before the first collect are kept, too.
  // PayWaitingPrizes sets it, the next collect clears it.
  bool _finishedClaiming = false;
  std::vector<PrizeMessage> _messages;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleRewardsBonus, (Designed), (), (),
                       (_fillImage, _progressionText, _bonusAmountText, _mainText, _collectContainer, _rewardsContainer,
                        _collectButton, _claimButton, _claimPopupAnimator, _rewardPrefab, PresentAnimationSound))
};
