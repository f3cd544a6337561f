#include "ui/NoInternetPopup.h"

#include "engine/Describe.h"

namespace UIlogic {

REGISTER_COMPONENT(NoInternetPopup);

void NoInternetPopup::OnTryAgainClick() {
  DialogResponse(true);
  DestroyPopup();
}

}  // namespace UIlogic
