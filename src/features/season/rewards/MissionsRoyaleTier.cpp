/*
 * Hands the data of one rung on to its number, its bar and the two rewards that it has taken in.
 * InitTier comes first, because the later calls reach only the pick-ups it stored. The bar goes
 * through the virtual setTierProgress, which is empty in the base, so a tier without a bar can
 * take the same calls.
 */
#include "features/season/rewards/MissionsRoyaleTier.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(MissionsRoyaleTierBase);
REGISTER_COMPONENT(MissionsRoyaleTier);
REGISTER_COMPONENT(MissionsRoyaleFinalTier);

void MissionsRoyaleTierBase::InitTier(int level, const Ref<MissionsRoyaleTierPickUpBase>& premium,
                                      const Ref<MissionsRoyaleTierPickUpBase>& free) {
  tierLevel = level;
  GetObject().name = "Tier_" + std::to_string(level);
  TierLevelText->Set(std::to_string(level));
  premiumPickUpObject = premium;
  freePickUpObject = free;
  if (premium) premium->GetObject().SetParent(PremiumPickUpContainer, Keep::LocalPlace);
  if (free) free->GetObject().SetParent(FreePickUpContainer, Keep::LocalPlace);
}

void MissionsRoyaleTierBase::UpdateTierData(const Progress& progress, bool hasPass, const TierReward& premium,
                                            const TierReward& free) {
  setTierProgress(progress);
  if (premiumPickUpObject) premiumPickUpObject->UpdatePickUpObject(premium, hasPass);
  if (freePickUpObject) freePickUpObject->UpdatePickUpObject(free, hasPass);
}

void MissionsRoyaleTierBase::ResetTierData(bool isFirst, const std::string& text) {
  setTierProgress({isFirst, 0, text});
  for (auto& pickUp : {premiumPickUpObject, freePickUpObject})
    if (pickUp) pickUp->PlayIdleAnimation();
}

void MissionsRoyaleTier::setTierProgress(const Progress& progress) {
  TierProgressText->GetObject().SetActive(progress.isCurrent);
  TierProgressText->Set(progress.text);
  // The percentage is an int: without the cast 75 / 100 would be 0 instead of 0.75.
  TierProgressImage->SetFill(static_cast<float>(progress.percent) / 100);
}
