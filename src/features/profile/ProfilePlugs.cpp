#include "features/profile/ProfilePlugs.h"

#include "core/StartState.h"
#include "core/configurationManager.h"
#include "features/clubs/ClubPlugs.h"
#include "features/profile/AvatarSelectionController.h"
#include "features/profile/Neighbours.h"
#include "services/Neighbours.h"

void PlugProfile() {
  neighbours::openClubOfProfile.Plug(OnClick_PqnClub);
  neighbours::socialNetworkAddress.Plug(
      [] { return configurationManager::GetConfigValue("socialNetworkAddress").value_or(""); });
  // The next login may be somebody else's.
  StartState::OnUserReLogin.Add([] { AvatarSelectionController::socialAvaterSprite = nullptr; });
}
