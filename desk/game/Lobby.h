// The lobby shows only the buttons that a feature has asked for, so that none leads nowhere.
#pragma once

#include "desk/game/Casino.h"

namespace desk {

// By its name in LobbyButtonTypes, such as "ENVELOPES". One that the lobby locks is locked until its level.
void OfferLobbyButton(Casino& casino, const std::string& feature);

// The login lists the feature among its restrictions, and the spin that reaches the level lifts it.
void LockUntil(Casino& casino, const char* name, int level);
bool UnlocksFeature(Casino& casino, int level);

// The device fetches it unasked, with a feature once that is open. Any other package costs the first tap on its button.
void SendUnasked(Casino& casino, const std::string& package, const std::string& feature = "");

}  // namespace desk
