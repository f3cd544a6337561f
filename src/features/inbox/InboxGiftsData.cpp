/*
 * Listens to UpdatedMessages while enabled and passes each signal on to the LobbyGiftsInboxBtn
 * beside it, if there is one.
 */
#include "features/inbox/InboxGiftsData.h"

#include "engine/content/Describe.h"
#include "features/inbox/LobbyGiftsInboxBtn.h"
#include "features/notifications/CollectCouponCommand.h"

REGISTER_COMPONENT(InboxGiftsData);

void InboxGiftsData::OnEnabled() {
  CollectCouponCommand::UpdatedMessages.Add(this, &InboxGiftsData::UpdateNotifications);
  // Catches up on updates that came while this was disabled and not listening.
  UpdateNotifications();
}

void InboxGiftsData::OnDisabled() {
  CollectCouponCommand::UpdatedMessages.RemoveAllOf(this);
}

void InboxGiftsData::UpdateNotifications() {
  if (auto button = Get<Lobby::Footer::LobbyGiftsInboxBtn>()) button->UpdateNotifications();
}
