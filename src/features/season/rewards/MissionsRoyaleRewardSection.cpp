/*
 * Turns the season's state into a strip of tiers, keeps them up to date and scrolls to where the
 * player stands. BuildLadder replaces the whole strip at Init and when a season begins; other
 * updates go through OnUpdatedTiersDataHandler, which changes the tiers in place. Levels start at
 * 0 and tiersList keeps their order, so a level is also an index into it. Building only notes the
 * target in snapToTierIndex; the scrolling waits until the tab is enabled.
 */
#include "features/season/rewards/MissionsRoyaleRewardSection.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/widgets/Layout.h"
#include "features/season/MissionsRoyalePopup.h"

using objectLogic::MissionsRoyaleData;

REGISTER_COMPONENT(MissionsRoyaleRewardSection);

namespace {

using Season = MissionsRoyaleListener;
using Track = MissionsRoyaleTierPickUpBase::Track;

MissionsRoyaleTierBase::Progress ProgressOf(int level, const MissionsRoyaleData& state) {
  bool isCurrent = level == state.tierLevel;
  // With the player on level 4 at 30 percent, level 3 gets 100, level 4 gets 30 and level 5 gets
  // 0. The text below holds the current tier's points whatever the level.
  int percent = isCurrent ? state.tierLevelPercent : level < state.tierLevel ? 100 : 0;
  return {isCurrent, percent, Format("{0} / {1}", state.tierCurrentPoints, state.tierMaxPoints)};
}

// Searched by level and not by position, since a level may have no free reward; the result is then
// empty.
TierReward checkForFreemiumReward(int level, const MissionsRoyaleData& state) {
  for (auto& reward : state.freemiumRewardsByPointsReward)
    if (reward && reward->tierLevel == level) return reward;
  return {};
}

TierReward PremiumRewardOf(int level, const MissionsRoyaleData& state) {
  auto& rewards = state.premiumRewardsByPointsReward;
  // Premium rewards are found by position: level 1 is element 0. Level 0 and levels past the end
  // give null instead of reading outside the list.
  return level >= 1 && level <= std::ssize(rewards) ? rewards[level - 1] : nullptr;
}

}  // namespace

void MissionsRoyaleRewardSection::Init(const SeasonState& state, const Ref<MissionsRoyalePopup>& popup) {
  controller = popup;
  MissionsRoyalePopup::OnUpdatedTiersData.Add(this, &MissionsRoyaleRewardSection::OnUpdatedTiersDataHandler);
  MissionsRoyaleTierPickUpBase::OnRewardClaimClickedEvent.Add(
      this, [this](int, const auto&) { toggleCanvasGroupInteraction(false); });
  // Releases the touches that a claim has blocked for the whole section, so a second claim cannot
  // start before the server has answered the first.
  Season::OnServerResponseToRewardClaimedEvent.Add(this, [this] { toggleCanvasGroupInteraction(true); });
  if (VoraPassPriceText) Season::Instance->ShowVoraPassPrice(VoraPassPriceText);
  MissionsRoyalePopup::OnSeasonBegun.Add(this, &MissionsRoyaleRewardSection::BuildLadder);
  BuildLadder(state);
}

void MissionsRoyaleRewardSection::FollowNotification() {
  Season::ToggleRewardsTabNotificationEvent.Add(this, &MissionsRoyaleRewardSection::ToggleNotificationObject);
  // The event tells of later changes only, so the present value is fetched once here.
  ToggleNotificationObject(Season::Instance->ShowRewardsTabNotification());
}

void MissionsRoyaleRewardSection::ToggleNotificationObject(bool isOn) {
  if (TabNotificationObject) TabNotificationObject->SetActive(isOn && Season::Instance->IsTimeToCollectRewards());
}

// ---- The tiers

void MissionsRoyaleRewardSection::BuildLadder(const SeasonState& state) {
  // The list is emptied before its tiers are destroyed, so it does not hold dead ones meanwhile.
  for (auto& tier : std::exchange(tiersList, {})) tier->GetObject().Destroy();
  if (auto bonus = std::exchange(_rewardsBonusObject, nullptr)) bonus->GetObject().Destroy();
  buildTiers(*state);
  // Needs the tiers from the line above. It may also add the bonus, which thereby lands behind the
  // last tier in the container.
  OnUpdatedTiersDataHandler(state);
  snapToTierIndex = state->tierLevel;
  snapped = false;
}

void MissionsRoyaleRewardSection::buildTiers(const MissionsRoyaleData& state) {
  if (state.premiumRewardsByPointsReward.empty()) return;
  // The upper bound is included: 10 rewards make 11 tiers, from level 0, which has no premium
  // reward, to level 10.
  for (int level = 0; level <= std::ssize(state.premiumRewardsByPointsReward); ++level)
    AddTier(level, PremiumRewardOf(level, state), state);
}

void MissionsRoyaleRewardSection::AddTier(int level, const TierReward& premium, const MissionsRoyaleData& state) {
  Ref<MissionsRoyaleTierBase> tier;
  Ref<MissionsRoyaleTierPickUpBase> premiumPickUp, freePickUp;
  // The last level gets the final tier even if no reward is flagged as final. That tier brings its
  // own premium pick-up, while an ordinary one is given a copy.
  if (premium && (premium->isFinalReward || level == std::ssize(state.premiumRewardsByPointsReward))) {
    auto last = Object::Copy(FinalTier_PREFAB, TiersContainer);
    tier = last;
    premiumPickUp = last->FinalTierPickUp;
  } else {
    tier = Object::Copy(Tier_PREFAB, TiersContainer);
    if (premium) premiumPickUp = Object::Copy(PremiumPickUp_PREFAB, GetObject());
  }
  if (premiumPickUp) premiumPickUp->InitPickUpObject(premium, Track::Premium, state.isPremiumChallengesUnlocked);
  if (auto free = checkForFreemiumReward(level, state)) {
    freePickUp = Object::Copy(FreePickUp_PREFAB, GetObject());
    freePickUp->InitPickUpObject(free, Track::Free, false);
  }
  tier->InitTier(level, premiumPickUp, freePickUp);
  tiersList.push_back(tier);
}

void MissionsRoyaleRewardSection::OnUpdatedTiersDataHandler(const SeasonState& state) {
  // Logged, but not a reason to stop: the tiers are still refreshed, with no premium reward.
  if (state->premiumRewardsByPointsReward.empty())
    log::Error("{0} - No premium rewards received in the last response", "MissionsRoyaleRewardSection");
  for (auto& tier : tiersList) {
    int level = tier->GetTierLevel();
    tier->UpdateTierData(ProgressOf(level, *state), state->isPremiumChallengesUnlocked, PremiumRewardOf(level, *state),
                         checkForFreemiumReward(level, *state));
  }
  if (!state->infiVoraPassRewards) return;
  // Made on the first update that brings bonus data and reused from then on. A later state without
  // such data leaves the bonus as it was.
  if (!_rewardsBonusObject) _rewardsBonusObject = Object::Copy(RewardsBonus_PREFAB, TiersContainer);
  _rewardsBonusObject->SetBonus(*state->infiVoraPassRewards);
}

void MissionsRoyaleRewardSection::RestartRewardSection(const SeasonState& state) {
  for (auto& tier : tiersList) tier->ResetTierData(tier->GetTierLevel() == 0, ProgressOf(0, *state).text);
  // Goes straight to SnapToTier, past the conditions of TrySnapping, since the strip has to move
  // again although it has already snapped once.
  snapToTierIndex = state->tierLevel;
  SnapToTier();
}

// ---- The way from the last reward down to where the player stands, unless a chest is to be opened there

void MissionsRoyaleRewardSection::TrySnapping() {
  // Leaving here does not set snapped, so the next time the tab is enabled it tries again.
  if (snapped || !controller || !controller->IsFirstRewardsSectionSnap() || Season::CheckForTutorial()) return;
  // With 11 tiers, index 10 is the top and index 9 is not. At the top the bonus is the next goal,
  // so the strip goes there.
  bool isAtTheTop = snapToTierIndex + 1 >= std::ssize(tiersList);
  if (_rewardsBonusObject && (isAtTheTop || _rewardsBonusObject->HasFullChest()))
    return SnapToTransform(_rewardsBonusObject->GetObject());
  SnapToTier();
}

void MissionsRoyaleRewardSection::SnapToTier() {
  // Covers the initial -1, an empty ladder and a level beyond the last tier: nothing scrolls then.
  if (snapToTierIndex >= 0 && snapToTierIndex < std::ssize(tiersList))
    SnapToTransform(tiersList[snapToTierIndex]->GetObject());
}

void MissionsRoyaleRewardSection::SnapToTransform(const Ref<Object>& element) {
  snapped = true;
  auto strip = TiersContainer->Get<FadeGroup>();
  strip->SetAlpha(0);
  strip->takesTouches = false;
  _ladderLoader->SetActive(true);
  // Stops an earlier intro and the slide it may have begun, or both would go on setting the same
  // scroll position.
  _scrollIn.Kill();
  ScrollRect->Animate({});
  After(0.5, this, [=, this] {
    auto layout = TiersContainer->Get<Layout>();
    // Arranged before anything is measured, because the width and position read below depend on
    // the layout.
    layout->Arrange();
    // At least 1, so that the division below cannot be by zero.
    float length = std::max(TiersContainer->place.Width() - layout->margins.right, 1.f);
    float left = element->place.LocalPosition().x + element->place.LocalBox().min.x;
    // With margins of 100 and a width of 2100, the length is 2000; a tier whose left edge is at
    // 600 gives 500 / 2000 = 0.25. The clamp keeps the result within the scroll range.
    float end = std::clamp((left - layout->margins.left) / length, 0.f, 1.f);
    if (element->Get<MissionsRoyaleRewardsBonus>()) end = 1;  // it is wider than a tier, and has to show whole
    // Jumps to the far right while the strip is still transparent, so the jump is not seen.
    ScrollRect->SetHorizontal(1);
    auto scroll = [this](double position) { ScrollRect->SetHorizontal(static_cast<float>(position)); };
    // The fade and the return of touches both come one second into the sequence.
    _scrollIn = Sequence(this).Insert(1, Tween::Fade(strip, 1, 0.2)).CallAt(1, [=, this] {
      strip->takesTouches = true;
      _ladderLoader->SetActive(false);
      // The time shrinks with the distance, which keeps the average pace equal: 0.25 takes 2 *
      // 0.75 = 1.5 seconds, and a target of 1 takes none. The slide waits one more second, leaving
      // the last reward in view first.
      ScrollRect->Animate(Tween::Value(this, 1, end, _introDuration * (1 - end), scroll).Delay(1));
    });
  });
}
