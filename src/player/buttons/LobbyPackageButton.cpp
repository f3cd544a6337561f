/*
 * Lets a press through to Open once the packages are stored; until then it only asks for them. The
 * sign is looked up again after each login.
 */
#include "player/buttons/LobbyPackageButton.h"

#include "core/StartState.h"
#include "kit/DownloadSign.h"
#include "services/GameUtils.h"

namespace Lobby::Base {

void LobbyPackageButton::OnStart() {
  LobbyDynamicButtonBase::OnStart();
  StartState::OnUserLoginComplete.AddListener({this, &LobbyPackageButton::ShowDownloadSign});
  ShowDownloadSign();
}

void LobbyPackageButton::ShowDownloadSign() {
  _downloadObject = DownloadSign::On(btn->GetObject(), GameUtils::GetAssetBundlesByActionType(_action));
}

void LobbyPackageButton::OnButtonClicked() {
  // Stopping here also leaves the badge and the press animation untouched.
  if (!_downloadObject->IsStoredElseFetch()) return;
  LobbyDynamicButtonBase::OnButtonClicked();
  Open();
}

}  // namespace Lobby::Base
