/*
 * Connects the league to the rest of the game: its side button, its lobby button, the action that
 * opens it and the counter that analytics reads. PlugLeague only registers these; the callbacks
 * look up the service and the model when they run.
 */
#include "features/league/LeagueButtons.h"
#include "features/league/LeagueOfStarsModel.h"
#include "features/league/LeagueOfStarsService.h"
#include "player/analytics/Neighbours.h"
#include "player/buttons/DynamicButtonManager.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"

void PlugLeague() {
  SideButtonsManager::SetButton(SideButtonType::LeagueOfStars, {.prefabPath = "League/SideButton"});
  DynamicButtonManager::SetButton<Lobby::Side::LobbyLeagueOfStarsBtn>(LobbyButtonTypes::LEAGUEOFSTARS);
  GameUtils::SetAction(BtnActionType::OPEN_LEAGUE_OF_STARS,
                       [](auto*) { LeagueOfStarsService::Instance().ShowLeagueOfStars(); });
  // Reads the data directly, since GetLeagueCounter would log an error whenever there is none.
  neighbours::leagueCounter.Plug([] {
    auto& league = LeagueOfStarsModel::Instance().LeagueChallengesData();
    return league ? league->leagueCounter : -1;  // the old protocol has none
  });
}
