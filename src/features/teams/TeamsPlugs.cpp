// Puts the teams into the game.
#include "features/teams/LobbyTeamsButton.h"
#include "features/teams/OpenTeamsPopups.h"
#include "features/teams/TeamsLooks.h"
#include "features/teams/TeamsModel.h"
#include "kit/ActionWhile.h"
#include "kit/BringTemplate.h"
#include "player/buttons/DynamicButtonManager.h"
#include "player/buttons/SideButtonsManager.h"
#include "player/prizes/Neighbours.h"
#include "records/AssetBundleControllerType.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/prizes/AvailablePrizes.h"

// Hooks the teams into the lobby, the prizes, the button actions and the neighbours through
// callbacks. The callbacks read the login or the model when they are called, so nothing here needs
// a login to have happened yet. Opening the screen depends on teams being active, the side button
// on the player having a team.
void PlugTeams() {
  using namespace Teams;
  // Some ask before the model has read the login.
  neighbours::isTeamActive.Plug(
      [] { return GameState::user && GameState::user->teamData && GameState::user->teamData->isActive; });
  SetActionWhile([] { return Model().IsTeamActive(); }, BtnActionType::OPEN_TEAMS,
                 [] { New<OpenTeamsMainScreenCommand>()->Execute(); });
  // Both upgrades share one callback, which ignores its arguments. It need not mark anything as
  // bought, since TeamsService::TakePurchase does that.
  for (auto upgrade : {AvailablePrizes::TEAMS_PREMIUM_PASS, AvailablePrizes::TEAMS_TICKET_UPGRADE})
    PrizeMessageService::SetPrize(upgrade, [](auto&, auto&) { WhenPrizesAreSeen(); });
  DynamicButtonManager::SetButton<LobbyTeamsButton>(LobbyButtonTypes::TEAMS);
  SideButtonsManager::SetButton(SideButtonType::Teams, {.isAvailable = [] { return Model().IsUserInTeam(); },
                                                        .LoadPrefab =
                                                            [](auto& name, auto onLoaded) {
                                                              // The template is looked up by name in the bundle of
                                                              // the teams.
                                                              BringTemplateFromPackage(AssetBundleControllerType::TEAMS,
                                                                                       name, onLoaded);
                                                            }});
}
