#include "core/StartState.h"
#include "core/configurationManager.h"
#include "features/profile/AvatarSelectionController.h"
#include "services/Neighbours.h"

void PlugProfile() {
  neighbours::socialNetworkAddress.Plug(
      [] { return configurationManager::GetConfigValue("socialNetworkAddress").value_or(""); });
  // The next login may be somebody else's.
  StartState::OnUserReLogin.Add([] { AvatarSelectionController::socialAvaterSprite = nullptr; });
}
