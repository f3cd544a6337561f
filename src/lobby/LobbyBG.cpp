/*
 * Downloads the background whose address the player's lobby design gives, and shows it at its own
 * proportions so that it covers its parent. Loading begins when the resources are ready or after a
 * relogin, and Show finishes it once the download has ended.
 */
#include "lobby/LobbyBG.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/widgets/Layout.h"
#include "records/design/ManagerDesignUnity.h"
#include "services/Pictures.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/InitScript.h"

using objectLogic::ManagerDesignUnity;

namespace Vora::Lobby {

REGISTER_COMPONENT(LobbyBG);

static std::string AddressForPlayer() {
  auto players = GameManager::GetCurrentUserLobbyDesignData();
  return players ? players->lobbyDynamicBackground : "";
}

void LobbyBG::OnStart() {
  // On a new phone, only the first login tells how long somebody has been playing.
  InitScript::OnUserLoginComplete.AddOnce({this, [this] {
                                             // The same address needs no second download.
                                             if (_address != AddressForPlayer()) LoadLobbyDynamicBackground();
                                           }});
  InitScript::OnGameResourceIsReadyToLoad.AddListener({this, &LobbyBG::LoadLobbyDynamicBackground});
  InitScript::OnReloginManager.AddListener({this, &LobbyBG::LoadLobbyDynamicBackground});
}

void LobbyBG::LoadLobbyDynamicBackground() {
  // Without a design it isn't known yet whether the player has a picture, so what is shown stays.
  if (!ManagerDesignUnity::Current().lobbyDesign) return;
  _address = AddressForPlayer();
  // No address means no picture for this player, so one from an earlier load is hidden.
  if (_address.empty()) return _lobbyImage->GetObject().SetActive(false);
  try {
    Utils::DownloadImageFromUrl(_address, _lobbyImage, {this, &LobbyBG::Show}, false, true, {0.5f, 0.5f});
  } catch (const std::exception& error) {
    log::Error("Failed to download background image {0}", ExceptionText(error));
  }
}

void LobbyBG::Show(bool hasCome) {
  if (!hasCome || _address.empty()) return;  // it may have come late, for those who are new
  _lobbyImage->GetObject().SetActive(true);
  auto fitter = _lobbyImage->Get<AspectFitter>();
  Vec2 size = _lobbyImage->sprite ? _lobbyImage->sprite->PixelSize() : Vec2{};
  if (!fitter || size.y <= 0) return;
  // A picture of 1920 by 1080 gives about 1.78. The check above keeps a height of 0 out of the
  // division.
  fitter->aspect = size.x / size.y;
  fitter->mode = AspectMode::CoverParent;
}

}  // namespace Vora::Lobby
