/*
 * Registers the chase's side button, its lobby button and its answer to whether it is available in
 * a machine.
 */
#include "features/chase/VoraChaseBtn.h"
#include "features/chase/VoraChaseController.h"
#include "player/buttons/DynamicButtonManager.h"
#include "player/buttons/Neighbours.h"
#include "player/buttons/SideButtonsManager.h"

void PlugChase() {
  SideButtonsManager::SetButton(SideButtonType::VoraChase, {.prefabPath = "Chase/SideButton"});
  DynamicButtonManager::SetButton<Features::VoraChase::VoraChaseBtn>(LobbyButtonTypes::VORACHASE);
  // The controller is looked up at each call, so the answer is false while there is none.
  neighbours::isChaseAvailableInSlot.Plug(
      [] { return VoraChaseController::Instance && VoraChaseController::Instance->IsChaseAvailableInSlot(); });
}
