// The lobby shows only the buttons that a feature has asked for, so that none leads nowhere.
#pragma once

#include "desk/game/Casino.h"

namespace desk {

// By its name in LobbyButtonTypes, such as "ENVELOPES". One that the lobby locks is locked until its level.
void OfferLobbyButton(Casino& casino, const std::string& feature);

}  // namespace desk
