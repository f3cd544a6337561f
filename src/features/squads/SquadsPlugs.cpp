// Puts the squads event into the game.
#include "features/squads/SquadsCoreManager.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"
#include "shell/startup/Neighbours.h"

void PlugSquads() {
  using Features::Squads::General::SquadsCoreManager;
  neighbours::checkForSquadEvent.Plug([] { SquadsCoreManager::Find()->CheckForSquadEvent(); });
  GameUtils::SetAction(BtnActionType::OPEN_SQUADS, [](auto*) {
    if (auto manager = SquadsCoreManager::Find(); manager->GetCurrentData()) manager->SendHttpGetSquadsRanking();
  });
  SideButtonsManager::SetButton(SideButtonType::Squads, {.prefabPath = "SquadsSideButton"});
}
