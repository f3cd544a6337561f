// The rewards' tab: a strip of tiers that is built once and then follows the server. One reward is claimed at a time.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/widgets/ScrollView.h"
#include "features/season/rewards/MissionsRoyaleRewardsBonus.h"
#include "features/season/rewards/MissionsRoyaleTier.h"

class MissionsRoyalePopup;

class MissionsRoyaleRewardSection : public Designed {
 public:
  void Init(const SeasonState& state, const Ref<MissionsRoyalePopup>& popup);
  void RestartRewardSection(const SeasonState& state);  // after the pass was renewed
  Ref<MissionsRoyaleTierBase> GetFirstTierObject() const { return tiersList.empty() ? nullptr : tiersList.front(); }
  void FollowNotification();  // its tab's badge, also before the tab was shown
  void ToggleNotificationObject(bool isOn);

 protected:
  void OnEnabled() override { TrySnapping(); }

 private:
  static constexpr double _introDuration = 2;

  void BuildLadder(const SeasonState& state);
  void buildTiers(const objectLogic::MissionsRoyaleData& state);
  void AddTier(int level, const TierReward& premium, const objectLogic::MissionsRoyaleData& state);
  void OnUpdatedTiersDataHandler(const SeasonState& state);
  void toggleCanvasGroupInteraction(bool isOn) { Get<FadeGroup>()->takesTouches = isOn; }
  void TrySnapping();
  void SnapToTier();
  void SnapToTransform(const Ref<Object>& element);

  Ref<Text> VoraPassPriceText;
  Ref<Object> TiersContainer, TabNotificationObject;
  Ref<Object> _ladderLoader;  // until the strip has faded in
  Ref<MissionsRoyaleTier> Tier_PREFAB;
  Ref<MissionsRoyaleFinalTier> FinalTier_PREFAB;
  Ref<MissionsRoyaleTierPickUp> PremiumPickUp_PREFAB, FreePickUp_PREFAB;
  Ref<MissionsRoyaleRewardsBonus> RewardsBonus_PREFAB;
  Ref<ScrollView> ScrollRect;

  Ref<MissionsRoyalePopup> controller;
  std::vector<Ref<MissionsRoyaleTierBase>> tiersList;  // by level
  Ref<MissionsRoyaleRewardsBonus> _rewardsBonusObject;
  bool snapped = false;
  int snapToTierIndex = -1;
  Tween _scrollIn;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleRewardSection, (Designed), (), (),
                       (VoraPassPriceText, TiersContainer, TabNotificationObject, Tier_PREFAB, FinalTier_PREFAB,
                        PremiumPickUp_PREFAB, FreePickUp_PREFAB, RewardsBonus_PREFAB, ScrollRect, _ladderLoader))
};
