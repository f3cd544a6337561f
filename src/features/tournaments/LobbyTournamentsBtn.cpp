#include "features/tournaments/LobbyTournamentsBtn.h"

#include "core/StartState.h"
#include "engine/content/Describe.h"
#include "kit/DownloadSign.h"
#include "services/GameUtils.h"
#include "slots/tiles/LobbyStage.h"

namespace Lobby::Footer {

REGISTER_COMPONENT(LobbyTournamentsBtn);

void LobbyTournamentsBtn::OnStart() {
  setBtn();
  StartState::OnUserLoginComplete.AddListener({this, &LobbyTournamentsBtn::ShowDownloadSign});
  ShowDownloadSign();
}

void LobbyTournamentsBtn::ShowDownloadSign() {
  _downloadObject =
      DownloadSign::On(btn->GetObject(), GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_TOURNAMENTS));
}

void LobbyTournamentsBtn::OnButtonClicked() {
  if (!_downloadObject->IsStoredElseFetch()) return;
  LobbyDynamicButtonBase::OnButtonClicked();
  LobbyStage::OpenTournamentsHall();
}

}  // namespace Lobby::Footer
