#include "features/inbox/LobbyGiftsInboxBtn.h"

#include "core/StartState.h"
#include "engine/content/Describe.h"
#include "features/inbox/InboxGiftsData.h"
#include "kit/DownloadSign.h"
#include "network/socketProvidor.h"
#include "player/balance/Neighbours.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/User.h"
#include "services/GameUtils.h"

namespace Lobby::Footer {

REGISTER_COMPONENT(LobbyGiftsInboxBtn);

void LobbyGiftsInboxBtn::OnStart() {
  LobbyDynamicButtonBase::OnStart();
  StartState::OnUserLoginComplete.AddListener({this, &LobbyGiftsInboxBtn::OnLoginComplete});
  header::OnUpdateMessagesEvent.Add(this, &LobbyGiftsInboxBtn::UpdateNotifications);
  GetObject().Add<InboxGiftsData>();
  socketProvidor::socketDelegate(socketDelegateEnum::NEW_REPLY_FROM_SUPPORT) = {
      this, [this](auto, auto) { UpdateNotifications(); }};
  OnLoginComplete();
}

void LobbyGiftsInboxBtn::BindData(const Shared<objectLogic::DynamicButtonData>& entry) {
  LobbyDynamicButtonBase::BindData(entry);
  UpdateNotifications();
}

void LobbyGiftsInboxBtn::OnLoginComplete() {
  UpdateNotifications();
  if (GameState::user)
    _downloadObject =
        DownloadSign::On(btn->GetObject(), GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_INBOX));
}

void LobbyGiftsInboxBtn::UpdateNotifications() {
  int count = GameState::user ? GameState::user->GetRelevantMessageCounter() : 0;
  toggleNotification(count > 0, std::to_string(count));
}

void LobbyGiftsInboxBtn::OnButtonClicked() {
  if (!_downloadObject || _downloadObject->IsStoredElseFetch()) {
    LobbyDynamicButtonBase::OnButtonClicked();
    neighbours::openGiftsMenu(true);
  }
  UpdateNotifications();
}

}  // namespace Lobby::Footer
