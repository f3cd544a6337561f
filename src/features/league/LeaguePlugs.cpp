#include "features/league/LeaguePlugs.h"

#include "features/league/LeagueButtons.h"
#include "features/league/LeagueOfStarsModel.h"
#include "features/league/LeagueOfStarsService.h"
#include "player/analytics/Neighbours.h"
#include "player/buttons/DynamicButtonManager.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/sales/PrizePopups.h"
#include "selling/sales/Neighbours.h"
#include "services/GameUtils.h"

void PlugLeague() {
  SideButtonsManager::SetButton(SideButtonType::LeagueOfStars, {.prefabPath = "League/SideButton"});
  DynamicButtonManager::SetButton<Lobby::Side::LobbyLeagueOfStarsBtn>(LobbyButtonTypes::LEAGUEOFSTARS);
  GameUtils::SetAction(BtnActionType::OPEN_LEAGUE_OF_STARS,
                       [](auto*) { LeagueOfStarsService::Instance().ShowLeagueOfStars(); });
  neighbours::openLeagueResults.Plug([](auto& result) { LeagueOfStarsService::Instance().OpenResultsPopup(result); });
  neighbours::leagueCounter.Plug([] {
    auto& league = LeagueOfStarsModel::Instance().LeagueChallengesData();
    return league ? league->leagueCounter : -1;  // the old protocol has none
  });
}
