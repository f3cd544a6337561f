/*
 * Fills a row of the score page from one ranking record and looks up names, sprites and prizes
 * through the manager. A freshly copied row needs just its Init call. The player's row also
 * decides whether it stands for the local player, which selects its background and where its
 * picture comes from.
 */
#include "features/squads/SquadsRows.h"

#include "core/NumberText.h"
#include "player/prizes/IconsManager.h"
#include "player/prizes/ProfileButton.h"
#include "player/prizes/ProfileSpriteService.h"

namespace Features::Squads::Popups::Data {

REGISTER_COMPONENT(SquadsRankLeadarboard);
REGISTER_COMPONENT(SquadsPlayerLeaderboard);

void SquadsRankLeadarboard::Init(const SquadsCoreManager& manager, const SquadsRankingData& squad) {
  _points->Set(ToText(squad.squadPoints, "N0"));
  _reward->Set(Utils::ToNumberFormatted(squad.grandPrize, 1));
  _placement->Set(Utils::GetRankText(squad.squadRank));
  _squadName->Set(manager.GetSquadNameById(squad.squadId));
  _squadImage->SetSprite(manager.GetSquadSpriteById(squad.squadId));
  _ownSquadIndicator->SetActive(manager.IsSquadIsLocalUserSquad(squad));
  manager.SetPrizesActiveUiByData(squad.availablePrizesDataForWinner, _plus, _prizeContainer);
}

void SquadsPlayerLeaderboard::Init(const SquadsCoreManager& manager, const SquadsPlayerRankingData& player) {
  constexpr std::int64_t MostPointsInFull = 10'000'000;
  _playerName->Set(player.name);
  // Exactly 10,000,000 is still written in full; 10,000,001 takes the short form.
  _points->Set(player.pointsReward > MostPointsInFull ? Utils::ToNumberFormatted(player.pointsReward, 1)
                                                      : ToText(player.pointsReward, "N0"));
  // A rank of -1 puts Unqualified in place of the coins. The rank label is hidden for it below,
  // and for 0 as well.
  _reward->Set(player.playerRank == -1 ? "Unqualified" : Utils::ToNumberFormatted(player.voraCoins, 1));
  _rank->GetObject().SetActive(player.playerRank > 0);
  _rank->Set(Format("#{0}", player.playerRank));
  _coinIcon->SetSprite(IconsManager::Instance->GetVoraCoinsSprite());

  // The fixed cell counts as the player's own even when its record doesn't say so, as with the
  // bare record made for a player who isn't in the ranking.
  bool isOwn = isLocalPlayer || player.isCurrentPlayer == true;
  _background->SetSprite(isOwn ? localPlayerSprite : defaultSprite);
  if (isOwn)
    _profileImage->SetSprite(ProfileButton::Instance->GetUserSprite());
  else
    ProfileSpriteService::Instance().Show(player.avatar.empty() ? player.img : player.avatar, _profileImage);
  SetPlayerIndicator(player);
  manager.SetPrizesActiveUiByData(player.availablePrizesData, _plus, _prizeContainer);
}

void SquadsPlayerLeaderboard::SetPlayerIndicator(const SquadsPlayerRankingData& player) {
  if (!_arrow) return;
  std::string name = player.rankStatus.value_or("");
  auto status = RankStatus::NONE;
  // A name that matches no enumerator leaves status at NONE, since nothing is written then. The
  // spelling must be exact: UP is found, up is not.
  boost::describe::enum_from_string(name.c_str(), status);
  _arrow->GetObject().SetActive(!rankStatusData.empty() && !name.empty() && status != RankStatus::SAME);
  for (auto& entry : rankStatusData)
    if (entry.Type == status && entry.ArrowSprite) return _arrow->SetSprite(entry.ArrowSprite);
}

}  // namespace Features::Squads::Popups::Data
