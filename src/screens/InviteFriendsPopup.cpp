/*
 * Shows the invitation view as a pop-up and, for the inbox, binds four buttons to one way of
 * sharing each. Without the server's answer the pop-up logs an error and goes; otherwise the view
 * does all the showing.
 */
#include "screens/InviteFriendsPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "records/InviteFriends.h"
#include "screens/Neighbours.h"

REGISTER_COMPONENT(InviteFriendsPopup);
REGISTER_COMPONENT(OldInboxInvite);

void InviteFriendsPopup::initPopup(const AnyData& data) {
  auto answer = data.As<objectLogic::InviteFriendsResponse>();
  if (!answer) {
    // The last part stays blank when there was no data at all, which tells that case from a wrong
    // type.
    log::logMsg(LogLevel::Error,
                fmt::format("{0} - Invalid popup data: {1}", "InviteFriendsPopup", data ? "of another type" : ""));
    return DestroyPopup();
  }
  popupContent->Init(answer);
  popupContent->TogglePopupMode(true);
  // The view only reports the press; closing is up to the pop-up.
  popupContent->CloseButtonPressed.Add(this, &InviteFriendsPopup::DestroyPopup);
}

void OldInboxInvite::OnStart() {
  using neighbours::ShareType;
  btn_gmail->OnPress.Add(this, [] { neighbours::shareCouponLink(ShareType::Email); });
  btn_whatsapp->OnPress.Add(this, [] { neighbours::shareCouponLink(ShareType::WhatsApp); });
  btn_messenger->OnPress.Add(this, [] { neighbours::shareCouponLink(ShareType::Messenger); });
  btn_share->OnPress.Add(this, [] { neighbours::shareCouponLink(ShareType::ShareSheet); });
}
