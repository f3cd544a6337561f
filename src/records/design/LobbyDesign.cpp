/*
 * Registers the lobby's record types and looks up side buttons by type.
 */
#include "records/design/LobbyDesign.h"

#include "records/BtnActionType.h"

#include <strings.h>

namespace objectLogic {

REGISTER_RECORD(ImageURL);
REGISTER_RECORD(DynamicButtonData);
REGISTER_RECORD(LobbyDesign);
REGISTER_RECORD(ManagerSideButtons);
REGISTER_RECORD(UserLobbyDesignData);
REGISTER_RECORD(UserLobbyDesign);
REGISTER_RECORD(DynamicLobbyIcon);
REGISTER_RECORD(HighRollersLoungeLobbyIconDesign);
REGISTER_RECORD(advertising);
REGISTER_RECORD(InboxAndGifts);
REGISTER_RECORD(LobbySound);
REGISTER_RECORD(LobbyBg);
REGISTER_RECORD(LobbyAnnouncement);

// Null entries are skipped, and the first match wins if a type occurs twice.
Shared<DynamicButtonData> ManagerSideButtons::Find(const std::string& type) const {
  for (const auto& button : sideButtons) {
    if (button && strcasecmp(button->featureID.c_str(), type.c_str()) == 0) return button;
  }
  // Reached only without a button of its own. The second search can't recurse again, as its type
  // differs.
  return type == "WildTournament" ? Find("Tournament") : nullptr;
}

}  // namespace objectLogic
