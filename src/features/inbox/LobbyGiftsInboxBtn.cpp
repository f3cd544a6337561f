/*
 * Keeps the inbox button's badge in step with the player's messages. A completed login, a change
 * of messages and a support reply all lead to UpdateNotifications, which reads the count afresh
 * from the user instead of keeping one here. Binding data and opening the inbox recount as well.
 */
#include "features/inbox/LobbyGiftsInboxBtn.h"

#include "core/StartState.h"
#include "engine/content/Describe.h"
#include "features/inbox/InboxGiftsData.h"
#include "network/socketProvidor.h"
#include "player/balance/header.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "services/GameUtils.h"

namespace Lobby::Footer {

REGISTER_COMPONENT(LobbyGiftsInboxBtn);

void LobbyGiftsInboxBtn::OnStart() {
  LobbyPackageButton::OnStart();
  StartState::OnUserLoginComplete.AddListener({this, &LobbyGiftsInboxBtn::UpdateNotifications});
  header::OnUpdateMessagesEvent.Add(this, &LobbyGiftsInboxBtn::UpdateNotifications);
  GetObject().Add<InboxGiftsData>();
  socketProvidor::socketDelegate(socketDelegateEnum::NEW_REPLY_FROM_SUPPORT) = {
      this, [this](auto, auto) { UpdateNotifications(); }};
  UpdateNotifications();
}

void LobbyGiftsInboxBtn::BindData(const Shared<objectLogic::DynamicButtonData>& entry) {
  LobbyDynamicButtonBase::BindData(entry);
  UpdateNotifications();
}

void LobbyGiftsInboxBtn::UpdateNotifications() {
  // Before a login there may be no user; the count is then 0 and the badge is hidden.
  int count = GameState::user ? GameState::user->GetRelevantMessageCounter() : 0;
  toggleNotification(count > 0, std::to_string(count));
}

void LobbyGiftsInboxBtn::Open() {
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_INBOX);
  UpdateNotifications();
}

}  // namespace Lobby::Footer
