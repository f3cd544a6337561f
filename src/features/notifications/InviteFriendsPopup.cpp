/*
 * Passes the server's answer to the content component, shows it with title and close button, and
 * closes on that component's event; data of another type is logged and destroys the pop-up.
 */
#include "features/notifications/InviteFriendsPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"

REGISTER_COMPONENT(InviteFriendsPopup);

void InviteFriendsPopup::initPopup(const AnyData& data) {
  auto answer = data.As<objectLogic::InviteFriendsResponse>();
  if (!answer) {
    log::Error("{0} - Invalid popup data: {1}", "InviteFriendsPopup", data ? "of another type" : "");
    return DestroyPopup();
  }
  popupContent->Init(answer);
  popupContent->TogglePopupMode(true);
  popupContent->CloseButtonPressed.Add(this, &InviteFriendsPopup::DestroyPopup);
}
