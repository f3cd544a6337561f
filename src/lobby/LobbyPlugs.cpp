#include "lobby/LobbyPlugs.h"

#include "lobby/LobbyController.h"
#include "records/PopupDesign.h"
#include "screens/Neighbours.h"
#include "services/GameUtils.h"
#include "shell/startup/Neighbours.h"
#include "slots/tiles/LobbySlotIcons.h"

void PlugLobby() {
  static auto& lobby = LobbyController::Instance;
  neighbours::lobbyTiles.Plug([] {
    return lobby ? neighbours::LobbyTiles{lobby->GetSlotsScrollRect(), lobby->GetSlotsContainer()}
                 : neighbours::LobbyTiles{};
  });
  neighbours::isLobbySetUp.Plug([] { return lobby && lobby->GetLobbySlotsSetupState(); });
  neighbours::connectToLobby.Plug([] { lobby->ConnectedToLobby(); });
  neighbours::checkSocialLogin.Plug(&LobbyController::CheckFacebookLogin);
  neighbours::logInWithSocialNetwork.Plug(&LobbyController::LoginByFacebook);
  GameUtils::SetAction(BtnActionType::GO_TO_GAME, [](GameUtils::Data data) {
    if (data) LobbySlotIcons::Instance->GoToSlotIconOnLobbyByIdAndClick(std::to_string(data->gameId));
  });
}
