// A rung of the season's ladder: its number, its stretch of the bar, a free reward and one of the pass.
#pragma once

#include "features/season/rewards/MissionsRoyaleTierPickUp.h"

class MissionsRoyaleTierBase : public Designed {
 public:
  struct Progress {
    bool isCurrent = false;
    int percent = 0;
    std::string text;
  };

  // The tier takes the pick-ups in. Either may be none.
  void InitTier(int level, const Ref<MissionsRoyaleTierPickUpBase>& premium,
                const Ref<MissionsRoyaleTierPickUpBase>& free);
  void UpdateTierData(const Progress& progress, bool hasPass, const TierReward& premium, const TierReward& free);
  void ResetTierData(bool isFirst, const std::string& text);

  int GetTierLevel() const { return tierLevel; }
  Ref<MissionsRoyaleTierPickUpBase> GetFreePickUpObject() const { return freePickUpObject; }

 protected:
  virtual void setTierProgress(const Progress& progress) {}

 private:
  Ref<Text> TierLevelText;
  Ref<Object> FreePickUpContainer, PremiumPickUpContainer;
  Ref<MissionsRoyaleTierPickUpBase> freePickUpObject, premiumPickUpObject;
  int tierLevel = 0;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleTierBase, (Designed), (), (),
                       (TierLevelText, FreePickUpContainer, PremiumPickUpContainer))
};

class MissionsRoyaleTier : public MissionsRoyaleTierBase {
  void setTierProgress(const Progress& progress) override;

  Ref<Image> TierProgressImage;
  Ref<Text> TierProgressText;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleTier, (MissionsRoyaleTierBase), (), (), (TierProgressImage, TierProgressText))
};

// The bar ends here, and the pass's reward is a part of the tier.
class MissionsRoyaleFinalTier : public MissionsRoyaleTierBase {
 public:
  Ref<MissionsRoyaleFinalTierPickUp> FinalTierPickUp;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleFinalTier, (MissionsRoyaleTierBase), (FinalTierPickUp), (), ())
};
