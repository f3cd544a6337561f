/*
 * Ties the tournaments to the rest of the game in one place: the actions of two button types, the
 * lobby's button, the side buttons with their prefabs, the machine panel, and two hooks in
 * neighbours. The hooks let other code ask for an update or for a tournament's kind without
 * including these types.
 */
#include "features/tournaments/LobbyTournamentsBtn.h"
#include "features/tournaments/RequestTournamentUpdateCommand.h"
#include "player/buttons/DynamicButtonManager.h"
#include "player/buttons/Neighbours.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "records/tournaments/TournamentRecords.h"
#include "services/GameUtils.h"
#include "slots/tiles/LobbyStage.h"

void PlugTournaments() {
  GameUtils::SetAction(BtnActionType::OPEN_TOURNAMENTS, [](auto*) { LobbyStage::OpenTournamentsHall(); });
  GameUtils::SetAction(BtnActionType::OPEN_CHANPION_OF_THE_DAY, [](auto*) { LobbyStage::OpenChampionOfTheDayPopup(); });
  DynamicButtonManager::SetButton<Lobby::Footer::LobbyTournamentsBtn>(LobbyButtonTypes::TOURNAMENTS);

  SideButtonsManager::SetButton(SideButtonType::ChampionOfTheDay, {.prefabPath = "Tournaments/ChampionSideButton"});
  SideButtonsManager::SetButton(SideButtonType::Tournament, {.prefabPath = "Tournaments/SideButton"});
  SideButtonsManager::SetButton(SideButtonType::WildTournament, {.prefabPath = "Tournaments/WildSideButton"});
  SideButtonsManager::SetPanel(MachinePanelType::Tournament, {});
  neighbours::requestTournamentUpdate.Plug(&RequestTournamentUpdateCommand::ForOpenMachine);
  // Has three outcomes: true or false for a tournament with players, and none for one without
  // players or for an answer of another type. Casting a pointer gives null on a mismatch, where
  // casting a reference would throw.
  neighbours::isWildTournament.Plug([](const convertableObjects& answer) {
    auto* tournament = dynamic_cast<const objectLogic::TournamentResponse*>(&answer);
    return tournament && tournament->players ? std::optional(tournament->isWildTournament) : std::nullopt;
  });
}
