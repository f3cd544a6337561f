/*
 * Fills the hooks in neighbours with functions that look at the lobby or the running machine only
 * when they are called. Where a lobby, a machine or its settings may be absent, most of them
 * answer with false or an empty value.
 */
#include "lobby/AssetBundleIconsController.h"
#include "lobby/LobbyController.h"
#include "player/buttons/Neighbours.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "records/design/PopupDesign.h"
#include "records/slots/GameDataRecords.h"
#include "screens/Neighbours.h"
#include "services/GameUtils.h"
#include "shell/startup/Neighbours.h"
#include "slots/engine/Slot.h"
#include "slots/tiles/LobbySlotIcons.h"

namespace {

void TellSideBarOfMachines() {
  Slot::OnDestroySlot.Add([] {
    if (SideButtonsManager::Instance) SideButtonsManager::Instance->OnDestroySlot();
  });
  neighbours::hasMachineBoosters.Plug([] { return bool(Slot::instance); });
  neighbours::machineBooster.Plug([](BoosterUtils::BoosterType type) -> Shared<BoosterUtils::BoosterData> {
    if (!Slot::instance || !Slot::instance->Settings) return {};
    if (type == BoosterUtils::BoosterType::MiniGames) return Slot::instance->Settings->miniGameBoosterData;
    // Every type but MiniGames gets the album's booster.
    return Slot::instance->Settings->albumBoosterData;
  });
}

}  // namespace

void PlugLobby() {
  TellSideBarOfMachines();
  // A reference to the static pointer, not a copy of it: the functions below see whichever lobby
  // exists when they are called, and being static it needs no capture.
  static auto& lobby = LobbyController::Instance;
  neighbours::lobbyTiles.Plug([] {
    return lobby ? neighbours::LobbyTiles{lobby->GetSlotsScrollRect(), lobby->GetSlotsContainer()}
                 : neighbours::LobbyTiles{};
  });
  neighbours::isLobbySetUp.Plug([] { return lobby && lobby->GetLobbySlotsSetupState(); });
  neighbours::connectToLobby.Plug([] { lobby->ConnectedToLobby(); });
  neighbours::checkSocialLogin.Plug(&LobbyController::CheckFacebookLogin);
  neighbours::logInWithSocialNetwork.Plug(&LobbyController::LoginByFacebook);
  neighbours::areStampsAndAlbumDownloaded.Plug([] {
    // Both downloads must be through: a count of 1, or no icons in the scene, gives false.
    auto icons = World::FindFirst<AssetBundleIconsController>();
    return icons && icons->FinishedDownloadingStamps() == 2;
  });
  GameUtils::SetAction(BtnActionType::GO_TO_GAME, [](GameUtils::Data data) {
    if (data) LobbySlotIcons::Instance->Play(std::to_string(data->gameId));
  });
}
