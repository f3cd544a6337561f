// Puts the high rollers' lounge into the game.
#include "features/high_rollers/HighRollersEntrances.h"
#include "features/high_rollers/HighRollersLoungeListener.h"
#include "features/high_rollers/PickSlot_HighRollersPopup.h"
#include "player/buttons/DynamicButtonManager.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"
#include "slots/tiles/Neighbours.h"

// Ties the lounge to the general button, panel and machine code by handing each of them a callback
// or a setting, so that they need not include the lounge's headers.
void PlugHighRollers() {
  GameUtils::SetAction(BtnActionType::OPEN_HIGH_ROLLERS, [](auto*) {
    // Without a listener the action does nothing.
    if (auto listener = HighRollersLoungeListener::Instance) listener->loadAndOpenHighRollersLounge();
  });
  DynamicButtonManager::SetButton<Lobby::Footer::LobbyHighRollersBtn>(LobbyButtonTypes::HIGHROLLERS);
  SideButtonsManager::SetButton(SideButtonType::HighRollersTournament, {.prefabPath = "HighRollers/SideButton"});
  SideButtonsManager::SetPanel(MachinePanelType::HighRollers,
                               {.isWanted = &HighRollersLoungeListener::IsInHighRollersLounge});
  // Both answers lead to goOn and the bool is dropped; the choice of the high rollers' game
  // travels in the preference that the popup writes before calling back.
  neighbours::openHighRollersPopup.Plug([](const SpritePtr& slotSprite, Action<> goOn) {
    New<OpenHighRollersPopupCommand>(slotSprite, Action<bool>([goOn](bool) { goOn(); }))->Execute();
  });
}
