// The rewards on the ladder. Each shows the state that the server gives it, and has a button that claims it.
#pragma once

#include "engine/content/Designed.h"
#include "engine/motion/Job.h"
#include "features/season/MissionsRoyaleListener.h"
#include "features/season/SeasonPrizes.h"

class MissionsRoyaleTierPickUpBase : public Designed {
 public:
  enum class Track { Free, Premium };

  static inline Event<> OnRewardButtonClickedEvent;                        // on one that needs the pass
  static inline Event<int, const Ref<Object>&> OnRewardClaimClickedEvent;  // its id, and its button

  void InitPickUpObject(const TierReward& reward, Track track, bool hasPass);
  void UpdatePickUpObject(const TierReward& reward, bool hasPass);  // without a reward its state stays
  void PlayIdleAnimation() { setPickUpAnimationState(IN_PROGRESS); }

 protected:
  virtual void setPickUpObjects(const SeasonPrizes::Display& prizes) = 0;
  virtual void OnClaimPressed() = 0;
  virtual void setAsClaimed(bool isClaimed) {}
  void OnEnabled() override;
  void OnClaimButtonClicked();

  Ref<Button> ClaimButton, RewardButton;
  bool isPremiumReward = false;
  TierReward tierRewardData;

 private:
  // States, and the triggers that show them.
  static constexpr std::string_view IN_PROGRESS = "InProgress", READY = "Ready", CLAIM = "Claim", CLAIMED = "Claimed",
                                    PREMIUM_LOCKED = "PremiumLocked", PREMIUM_UNLOCKED = "PremiumUnlocked";

  std::string_view StateFromData() const;
  void ShowStateFromData() { setPickUpAnimationState(StateFromData()); }
  void setPickUpAnimationState(std::string_view state);

  std::string_view currentState;
  SeasonPrizes::Display _shown;
  Job _transition;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleTierPickUpBase, (Designed), (), (ClaimButton, RewardButton), ())
};

class MissionsRoyaleTierPickUp : public MissionsRoyaleTierPickUpBase {
 public:
  static inline Event<bool> OnPickUpClaimedEvent;  // true: one of the pass

 private:
  static constexpr float REWARDS_OFFSET = 15;

  void setPickUpObjects(const SeasonPrizes::Display& prizes) override;
  void OnClaimPressed() override;

  Ref<Object> RewardsContainer;
  Ref<PrizeCell> Reward_PREFAB;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleTierPickUp, (MissionsRoyaleTierPickUpBase), (), (),
                       (RewardsContainer, Reward_PREFAB))
};

// The pass's last reward: coins, and as many further prizes as it has places for.
class MissionsRoyaleFinalTierPickUp : public MissionsRoyaleTierPickUpBase {
 public:
  static inline Event<> OnFinalPickUpClaimedEvent;

 private:
  void setPickUpObjects(const SeasonPrizes::Display& prizes) override;
  void OnClaimPressed() override;
  void setAsClaimed(bool isClaimed) override;
  void OnDestroyed() override;

  std::vector<Ref<Image>> PrizeImages;
  std::vector<Ref<Text>> PrizeTexts;
  Ref<Text> CoinsAmountText;
  Color ClaimedColor;
  Job _claim;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleFinalTierPickUp, (MissionsRoyaleTierPickUpBase), (), (),
                       (PrizeImages, PrizeTexts, CoinsAmountText, ClaimedColor))
};
