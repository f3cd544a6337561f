/*
 * Draws the panel's player rows and the divider between survivors and those about to burn. A row
 * takes its labels from a player record and its state from SetPlayerState(), firing animator
 * triggers only on changes. The divider computes its place among the rows from the current circle,
 * waits for its outro clip's length, then animates the layout and scrolls to itself. Its
 * _isInFireZone flag ties these steps together.
 */
#include "features/survivor/PanelRows.h"

#include "core/NumberText.h"
#include "engine/content/Describe.h"
#include "engine/widgets/ScrollView.h"
#include "features/survivor/TournamentRoyalModel.h"
#include "player/prizes/ProfileButton.h"
#include "player/prizes/ProfileSpriteService.h"
#include "ui/Utils.h"

namespace Vora::TournamentRoyal {

// ---- A player

REGISTER_COMPONENT(TournamentRoyalPlayerView);

// IsPlayer must be set before this call: it decides whether the picture comes from the profile
// button or from the player's record.
void TournamentRoyalPlayerView::SetPlayer(const TournamentRoyalPlayer& player) {
  UpdatePlayer(player);
  if (IsPlayer && ProfileButton::Instance)
    _profileImage->SetSprite(ProfileButton::Instance->GetUserSprite());
  else
    ProfileSpriteService::Instance().Show(player.image, _profileImage);
}

void TournamentRoyalPlayerView::UpdatePlayer(const TournamentRoyalPlayer& player) {
  SetLabels(player);
  CheckForIncomingGemsAnimation(player.score);
}

void TournamentRoyalPlayerView::SetLabels(const TournamentRoyalPlayer& player) {
  _isZero = player.score == 0;
  // A rank of 0 or less means no place yet and shows as a dash.
  _rankLabel->Set(player.rank > 0 ? std::to_string(player.rank) : "-");
  _scoreLabel->Set(Utils::ToNumberFormatted(player.score, 1, 80, Utils::RoundingType::Closest));
}

// The effect lies inside the row, so it is seen only on the row or copy that is seen.
void TournamentRoyalPlayerView::CheckForIncomingGemsAnimation(std::int64_t score) {
  // Only a rise of the local player's score plays the effect. Scores of 0, 120, 100, 150 play it
  // at 120 and 150; the 100 leaves _previousScore at 120.
  if (!IsPlayer || score <= _previousScore) return;
  _previousScore = score;
  PlayIncomingGemsAnimation();
}

void TournamentRoyalPlayerView::PlayIncomingGemsAnimation() {
  if (_gemsAnimator) _gemsAnimator->SetTrigger(GemsAnimationTrigger);
}

// Burnt outranks danger when both are true. A new row starts as Safe, so a first call with Safe
// fires no trigger.
void TournamentRoyalPlayerView::SetPlayerState(bool isBurnt, bool isInFire) {
  State state = isBurnt ? State::Burnt : isInFire ? State::Danger : State::Safe;
  if (std::exchange(_state, state) != state)
    Get<Animator>()->SetTrigger(isBurnt ? BurntTrigger : isInFire ? DangerTrigger : SafeTrigger);
}

// Works through alpha, so the object stays active and keeps its animator state.
void TournamentRoyalPlayerView::SetVisibility(bool isVisible) {
  Get<FadeGroup>()->SetAlpha(isVisible ? 1 : 0);
}

// ---- The line

REGISTER_COMPONENT(TournamentRoyalPanelFireZoneDivider);

void TournamentRoyalPanelFireZoneDivider::ToggleFireZone(bool isInFireZone) {
  _isInFireZone = isInFireZone;
  _animator->SetTrigger(isInFireZone ? StartTrigger : EndTrigger);
}

void TournamentRoyalPanelFireZoneDivider::ShowFireZone() {
  if (!_isInFireZone) ToggleFireZone(true);
}

// Start is triggered before Active, and only if the zone isn't shown yet; the divider is moved on
// each call.
void TournamentRoyalPanelFireZoneDivider::SetFireZoneAsActive() {
  ShowFireZone();
  CenterToFireZone();
  _animator->SetTrigger(ActiveTrigger);
}

void TournamentRoyalPanelFireZoneDivider::EndFireZone() {
  if (!_isInFireZone) return;
  // Clears a Start or Active trigger still waiting, which could otherwise play after End.
  _animator->ResetAllTriggers();
  ToggleFireZone(false);
  FocusOnFireZoneDivider();  // where the next fire will be, away from those who have burnt
}

void TournamentRoyalPanelFireZoneDivider::SetSiblingIndex() {
  auto circle = Model().CurrentCircle();
  if (!circle) return;
  // The survivors' count is the index just below the last of them: 20 players with 5 burnt after
  // this circle give 15.
  int survivors = static_cast<int>(Model().PlayersByRank().size()) - circle->PlayersBurntAfterThisCircle;
  // Keeps at least one row above the divider and stays within the children: 0 becomes 1, and with
  // 8 children 9 becomes 7.
  SetSiblingIndex(std::min(std::max(1, survivors), _layoutView->GetObject().ChildCount() - 1));
}

void TournamentRoyalPanelFireZoneDivider::CenterToFireZone() {
  SetSiblingIndex();
  Start(this, UpdateLayoutRoutine());
}

Routine TournamentRoyalPanelFireZoneDivider::UpdateLayoutRoutine() {
  co_await Seconds(Utils::GetAnimationDuration(_animator, "FireZoneDivider_Outro"));
  _layoutView->LayoutAnimate();
  // The zone may have ended during the wait, and EndFireZone() has then already done its own
  // focusing.
  if (_isInFireZone) FocusOnFireZoneDivider();
}

// A line that can be seen, and not far from where it should be, stays where it is.
void TournamentRoyalPanelFireZoneDivider::FocusOnFireZoneDivider() {
  constexpr float NearEnough = 250;
  auto view = GetInParents<ScrollView>();
  // Index minus one leaves one row visible above the divider. At height 100 and index 7 the target
  // is 600, capped by the view's room.
  float target = std::min(GetPlace().Height() * static_cast<float>(GetObject().Index() - 1), view->Room().y);
  float distance = target - view->content->place.AnchoredPosition().y;
  // For a target of 600, a view scrolled to 400 stays, since 200 is near enough. At 300 it is too
  // far, and at 650 the distance is negative, so both scroll.
  if (distance >= 0 && distance <= NearEnough) return;
  view->Stop();
  view->Animate(Tween::MoveAnchored(view->content, {0, std::max(target, 0.0f)}, _focusSpeed));
}

}  // namespace Vora::TournamentRoyal
