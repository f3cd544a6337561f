/*
 * Runs a yes-or-no popup: initPopup wires the buttons and starts the intro, then either answer
 * sends an outside event, passes true or false to DialogResponse, closes and reports the click. It
 * asks the system for no permission itself and only announces the choice.
 */
#include "screens/AllowNotificationPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "screens/Touchable.h"
#include "services/Analytics.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(AllowNotificationPopup);

namespace {

void Tell(const std::string& what, EventNameTypes happened = EventNameTypes::click) {
  neighbours::sendClientEvent({"ftue", "approve_notifications", what, happened});
}

}  // namespace

void AllowNotificationPopup::initPopup(const AnyData&) {
  try {
    closeBtn->OnPress.Add(this, &AllowNotificationPopup::OnExit);
    approveBtn->OnPress.Add(this, &AllowNotificationPopup::OnAccept);
    _popupAnimator->SetTrigger(START);
    Tell("", EventNameTypes::impression);
  } catch (const std::exception& error) {
    // A failed setup counts as a no: OnExit sends the declined event and answers false, so the
    // dialog still gets its response.
    log::Error("{0}: Error init popup! ex -> {1}", "AllowNotificationPopup", ExceptionText(error));
    OnExit();
  }
}

void AllowNotificationPopup::OnAccept() {
  neighbours::sendOutsideEvent({.name = "LOCAL_AUTHORIZED_NOTIFICATIONS"});
  DialogResponse(true);
  Close();
  Tell("approve");
}

void AllowNotificationPopup::OnExit() {
  neighbours::sendOutsideEvent({.name = "LOCAL_DECLINED_NOTIFICATIONS"});
  DialogResponse(false);
  Close();
  Tell("exit");
}

void AllowNotificationPopup::Close() {
  // Both buttons go dead before the outro plays, so a second press cannot send another answer.
  SetTouchable(approveBtn, false);
  SetTouchable(closeBtn, false);
  // OnExit also runs after a failed setup, when closeBtn may be unset.
  if (closeBtn) Utils::DoPressAnimation(closeBtn);
  // Names the base's OnExit outright, since this class's own would send the declined event and
  // start closing again.
  DestroyAfterOutro(_popupAnimator, "Popup_FromTop_Outro", {this, [this] { PopupBase::OnExit(); }});
}
