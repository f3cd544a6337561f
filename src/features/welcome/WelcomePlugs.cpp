/*
 * Hooks the welcome missions into the side bar: the activity check, the button and the panel. When
 * all missions are collected, it has the bar, if there is one, initialize the tournament.
 */
#include "features/welcome/WelcomeMissionsManager.h"
#include "player/buttons/Neighbours.h"
#include "player/buttons/SideButtonsManager.h"

void PlugWelcome() {
  neighbours::isWelcomeMissionsActive.Plug(&WelcomeMissionsManager::IsWelcomeMissionsActive);
  SideButtonsManager::SetButton(SideButtonType::WelcomeMissions, {.prefabPath = "Welcome/SideButton"});
  SideButtonsManager::SetPanel(MachinePanelType::WelcomeMissions, {});
  WelcomeMissionsManager::OnCompletedAllWelcomeMissionsEvent.Add([] {
    if (auto bar = SideButtonsManager::Instance) bar->InitializeTournament();
  });
}
