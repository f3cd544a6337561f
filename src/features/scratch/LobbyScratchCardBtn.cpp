#include "features/scratch/LobbyScratchCardBtn.h"

#include "core/StartState.h"
#include "features/scratch/ScratchCardService.h"
#include "kit/DownloadSign.h"
#include "records/GameState.h"
#include "records/User.h"
#include "services/GameUtils.h"

namespace Lobby::Footer {

REGISTER_COMPONENT(LobbyScratchCardBtn);

void LobbyScratchCardBtn::OnStart() {
  setBtn();
  ScratchCardService::Instance().ScratchCardAmountUpdated.Add(this, &LobbyScratchCardBtn::UpdateButtonNotification);
  StartState::OnUserLoginComplete.AddListener({this, &LobbyScratchCardBtn::ShowDownloadSign});
  ShowDownloadSign();
}

void LobbyScratchCardBtn::ShowDownloadSign() {
  _downloadObject =
      DownloadSign::On(btn->GetObject(), GameUtils::GetAssetBundlesByActionType(BtnActionType::SHOW_SCRATCH_CARD));
}

void LobbyScratchCardBtn::OnButtonClicked() {
  if (!_downloadObject->IsStoredElseFetch()) return;
  LobbyDynamicButtonBase::OnButtonClicked();
  ScratchCardService::ShowScratchCard(true);
  int held = GameState::user->newScratchCardAmount;
  toggleNotification(held > 0, std::to_string(held));
}

}  // namespace Lobby::Footer
