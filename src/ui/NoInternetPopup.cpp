/*
 * Passes the retry tap to the asker, then ends the pop-up.
 */
#include "ui/NoInternetPopup.h"

#include "engine/content/Describe.h"

namespace UIlogic {

REGISTER_COMPONENT(NoInternetPopup);

void NoInternetPopup::OnTryAgainClick() {
  DialogResponse(true);
  DestroyPopup();
}

}  // namespace UIlogic
