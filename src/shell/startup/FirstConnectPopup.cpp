/*
 * Gives the chosen login type as the dialog's response, then destroys the popup.
 */
#include "shell/startup/FirstConnectPopup.h"

#include "engine/Describe.h"

namespace UIlogic {

REGISTER_COMPONENT(FirstConnectPopup);

void FirstConnectPopup::Answer(LoginPref type) {
  DialogResponseObj(type);
  DestroyPopup();
}

}  // namespace UIlogic
