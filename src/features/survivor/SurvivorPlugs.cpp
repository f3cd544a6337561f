/*
 * Connects the survivor tournament to the rest of the game. PlugSurvivor() registers two things:
 * the button action that opens the tournament and the side panel shown in machines. Both ask the
 * service at the time of use, so it needs to be called just once.
 */
#include "features/survivor/TournamentRoyalLobbyEntrance.h"
#include "features/survivor/TournamentRoyalService.h"
#include "kit/ActionWhile.h"
#include "kit/BringTemplate.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/BtnActionType.h"
#include "records/ShownScene.h"

using namespace Vora::TournamentRoyal;

namespace {

// Leaving a machine resets the tournament, so from anywhere else the way leads through the lobby.
void PressEntrance() {
  auto entrance = TournamentRoyalLobbyEntrance::Instance;
  // Does nothing without an entrance, or when the player is already in the tournament's machine.
  if (!entrance || Service().IsInTournamentRoyalSlot()) return;
  ShownScene::IsLobby() ? entrance->ClickOnEntrance() : Service().TransferToRoyalTournamentSlot();
}

void LoadPanel(const std::string& name, Action<Ref<Object>> onLoaded) {
  BringTemplateFromPackage(AssetBundleControllerType::TOURNAMENT_ROYAL, name, onLoaded);
}

}  // namespace

void PlugSurvivor() {
  // The action counts only while the lobby entrance exists, so its condition is asked again
  // instead of being fixed here.
  SetActionWhile([] { return bool(TournamentRoyalLobbyEntrance::Instance); },
                 BtnActionType::OPEN_TOURNAMENT_ROYAL_SURVIVOR, &PressEntrance);
  // The panel is wanted while the service is active, and its template comes from the tournament's
  // asset package.
  SideButtonsManager::SetPanel(MachinePanelType::TournamentRoyal,
                               {.isWanted = [] { return Service().IsActive(); }, .LoadPrefab = &LoadPanel});
}
