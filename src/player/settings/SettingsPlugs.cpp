/*
 * Hooks the rating popup and the delayed account offer up to the rest of the game, once at
 * startup.
 */
#include "player/settings/RateUsCommands.h"
#include "player/settings/SaveProgressionPostPurchasePopup.h"
#include "records/ShownScene.h"
#include "shell/devtools/Neighbours.h"

void PlugSettings() {
  neighbours::openRateUs.Plug([] { New<ShowRateUsPopupCommand>()->Execute(); });
  ShownScene::MovedScene.Add(&CheckForSaveProgressionPostPurchasePopupCommand::GoOnInLobby);
}
