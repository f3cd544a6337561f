/*
 * Shows the banner that belongs to the user's club and chooses it again after each club, platinum,
 * initial data or login event.
 */
#include "player/prizes/ClubIndicator.h"

#include "core/StartState.h"
#include "core/VoraEventSystem.h"
#include "engine/content/Describe.h"
#include "records/PlayState.h"
#include "shell/startup/GameManager.h"

using Vora::Clubs::ClubType;

REGISTER_COMPONENT(ClubIndicator);

void ClubIndicator::OnStart() {
  Action<> update{this, &ClubIndicator::UpdateClub};
  VoraEventSystem::Instance().ClubUpdated.AddListener(update);
  VoraEventSystem::Instance().PlatinumClubUpdated.AddListener(update);
  GameManager::OnInitDataReady.AddListener(update);
  StartState::OnUserReLogin.Add(update);
  // The events may have fired before this object started, so the first choice cannot wait for one.
  UpdateClub();
}

void ClubIndicator::UpdateClub() {
  auto& user = GameState::user;
  auto club = user && user->club ? user->club->clubEnum() : ClubType::NONE;
  // Platinum outranks the user's own club, and counts even without a user.
  if (PlayState::isInPlatinumClub) club = ClubType::PLATINUM;
  auto found = std::ranges::find(Indicators, club, &ClubIndicatorField::ClubType);
  _banner->SetSprite(found == Indicators.end() ? nullptr : found->ClubIndicatorBanner);
  _banner->GetObject().SetActive(_banner->sprite != nullptr);
}
