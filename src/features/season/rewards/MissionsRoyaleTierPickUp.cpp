/*
 * Drives each reward as a small state machine whose states are the names of animator triggers.
 * InitPickUpObject wires the buttons, and UpdatePickUpObject redraws changed prizes and derives
 * the state from the data. Every change of state goes through setPickUpAnimationState, which also
 * sets the button and plans the step out of a passing state. A press runs the subclass's
 * OnClaimPressed and then OnClaimButtonClicked, which shows the claim at once and sends it out as
 * an event.
 */
#include "features/season/rewards/MissionsRoyaleTierPickUp.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/StayPressed.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(MissionsRoyaleTierPickUpBase);
REGISTER_COMPONENT(MissionsRoyaleTierPickUp);
REGISTER_COMPONENT(MissionsRoyaleFinalTierPickUp);

// ---- What all of them do

void MissionsRoyaleTierPickUpBase::InitPickUpObject(const TierReward& reward, Track track, bool hasPass) {
  // Set before the update, which needs it to decide on PREMIUM_LOCKED.
  isPremiumReward = track == Track::Premium;
  UpdatePickUpObject(reward, hasPass);
  ClaimButton->OnPress.AddOnly(this, &MissionsRoyaleTierPickUpBase::OnClaimPressed);
  if (RewardButton) RewardButton->OnPress.AddOnly(this, [] { OnRewardButtonClickedEvent(); });
}

void MissionsRoyaleTierPickUpBase::UpdatePickUpObject(const TierReward& reward, bool hasPass) {
  if (RewardButton) RewardButton->GetObject().SetActive(!hasPass && MissionsRoyaleListener::IsSeasonActive());
  if (!reward) return;
  auto prizes = SeasonPrizes::DisplayOf(reward->availablePrizesData);  // each day may bring others
  // The first data is drawn even if it equals the empty _shown; after that the cells are rebuilt
  // only for other prizes.
  if (!tierRewardData || prizes != _shown) setPickUpObjects(_shown = prizes);
  tierRewardData = reward;
  setPickUpAnimationState(isPremiumReward && !hasPass ? PREMIUM_LOCKED : StateFromData());
}

// The first match wins and tierRewardData must be set. With isUnlockedNow and isUnlocked both
// true, the reward shows PREMIUM_UNLOCKED first and READY only after that clip.
std::string_view MissionsRoyaleTierPickUpBase::StateFromData() const {
  if (tierRewardData->isCollected) return CLAIMED;
  if (tierRewardData->isUnlockedNow) return PREMIUM_UNLOCKED;
  return tierRewardData->isUnlocked ? READY : IN_PROGRESS;
}

void MissionsRoyaleTierPickUpBase::setPickUpAnimationState(std::string_view state) {
  auto animator = Get<Animator>();
  currentState = state;
  animator->SetTrigger(state);
  ClaimButton->SetInteractable(state == READY);
  setAsClaimed(state == CLAIM || state == CLAIMED);

  // Drops the step planned by the previous state, which could otherwise put CLAIMED over a newer
  // one.
  _transition.Kill();
  if (state == CLAIM)
    _transition = After(Utils::GetAnimationDuration(animator, "MissionsPickup_Claim"), this,
                        [this] { setPickUpAnimationState(CLAIMED); });
  if (state == PREMIUM_UNLOCKED) {
    // Used up here, or ShowStateFromData would choose this same state again after each clip.
    tierRewardData->isUnlockedNow = false;
    _transition = After(Utils::GetAnimationDuration(animator, "MissionsPickup_PremiumUnlocked"), this,
                        [this] { ShowStateFromData(); });
  }
}

void MissionsRoyaleTierPickUpBase::OnEnabled() {
  if (!currentState.empty()) Get<Animator>()->SetTrigger(currentState);
}

void MissionsRoyaleTierPickUpBase::OnClaimButtonClicked() {
  if (tierRewardData->id == 0) return log::Error("MissionsRoyaleTierPickUp: 'RewardID' can't be 0 !!!");
  // Shown before the server has answered. isCollected is not touched, so after a failure
  // ShowStateFromData finds the earlier state again.
  setPickUpAnimationState(CLAIM);
  using Season = MissionsRoyaleListener;
  Season::OnRewardClaimFailedEvent.AddOnly(this, &MissionsRoyaleTierPickUpBase::ShowStateFromData);
  auto isAnswered = std::make_shared<bool>(false);
  engine::ShowWaitOn(GetObject(), [isAnswered] { return *isAnswered; });  // until then no other can be claimed
  Season::OnServerResponseToRewardClaimedEvent.AddOnly(this, [this, isAnswered] {
    *isAnswered = true;
    // The event is shared by all rewards: a later failure of another one must not reset this one.
    Season::OnRewardClaimFailedEvent.RemoveAllOf(this);
  });
  OnRewardClaimClickedEvent(tierRewardData->id, ClaimButton->GetObject());
}

// ---- A usual one

// Of several prizes each peeps out behind the next, and the last tells its amount.
void MissionsRoyaleTierPickUp::setPickUpObjects(const SeasonPrizes::Display& prizes) {
  RewardsContainer->DestroyChildren();
  // Three prizes get x = -30, 0 and 30, and the last also y = -15; a single one stays at 0, 0.
  // Without prizes last wraps around, but the loop does not run.
  for (size_t i = 0, last = prizes.size() - 1; i < prizes.size(); ++i) {
    auto prize = prizes[i];
    if (i != last) prize.first.clear();
    Vec2 place{2 * static_cast<float>(i) - static_cast<float>(last), i == last && i > 0 ? -1.0f : 0.0f};
    SeasonPrizes::AddCell(Reward_PREFAB, RewardsContainer, prize)->GetPlace().SetLocalPosition(place * REWARDS_OFFSET);
  }
}

void MissionsRoyaleTierPickUp::OnClaimPressed() {
  OnPickUpClaimedEvent(isPremiumReward);
  OnClaimButtonClicked();
}

// ---- The last one

void MissionsRoyaleFinalTierPickUp::setPickUpObjects(const SeasonPrizes::Display& prizes) {
  if (!prizes.empty()) CoinsAmountText->Set(prizes.front().first);
  // Prize 0 is the coins, so slot n shows prize n + 1: three prizes fill slots 0 and 1. Spare
  // slots are hidden, surplus prizes are left out.
  for (size_t slot = 0; slot < std::min(PrizeImages.size(), PrizeTexts.size()); ++slot) {
    bool isFilled = slot + 1 < prizes.size();
    PrizeImages[slot]->GetObject().SetActive(isFilled);
    PrizeTexts[slot]->GetObject().SetActive(isFilled);
    if (!isFilled) continue;
    PrizeTexts[slot]->Set(prizes[slot + 1].first);
    PrizeImages[slot]->SetSprite(prizes[slot + 1].second);
  }
}

// News of the season may free the button meanwhile.
void MissionsRoyaleFinalTierPickUp::OnClaimPressed() {
  ClaimButton->SetInteractable(false);
  if (_claim.IsPending()) return;
  OnFinalPickUpClaimedEvent();
  _claim = After(1, this, [this] { OnClaimButtonClicked(); });
}

// Who leaves within that second gets it, too.
void MissionsRoyaleFinalTierPickUp::OnDestroyed() {
  // Sends the event directly, since the waiting job would go through the animation and the button
  // of an object that is ending.
  if (_claim.IsPending() && World::IsRunning()) OnRewardClaimClickedEvent(tierRewardData->id, {});
}

void MissionsRoyaleFinalTierPickUp::setAsClaimed(bool isClaimed) {
  for (auto& picture : PrizeImages) picture->color = isClaimed ? ClaimedColor : Color();
}
