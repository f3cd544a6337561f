// Puts the squads event into the game.
#include "features/squads/SquadsCoreManager.h"
#include "kit/ActionWhile.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "shell/startup/Neighbours.h"

// Each lambda looks the manager up when it runs, not when it is plugged in, so this may be called
// before a manager exists. By the time one runs, there has to be one.
void PlugSquads() {
  using Features::Squads::General::SquadsCoreManager;
  neighbours::checkForSquadEvent.Plug([] { SquadsCoreManager::Find()->CheckForSquadEvent(); });
  SetActionWhile([] { return SquadsCoreManager::Find()->GetCurrentData() != nullptr; }, BtnActionType::OPEN_SQUADS,
                 [] { SquadsCoreManager::Find()->SendHttpGetSquadsRanking(); });
  SideButtonsManager::SetButton(SideButtonType::Squads, {.prefabPath = "SquadsSideButton"});
}
