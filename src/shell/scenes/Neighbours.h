// What the scenes ask of the rooms above it. Each of those rooms plugs its answers in.
#pragma once

#include <string>

#include "core/Hook.h"
#include "core/Names.h"

namespace engine {
class Camera;
}
struct MainCameraViewConfig;

namespace neighbours {

// The lounge, where machines can be played as well.
inline Hook<std::string()> loungeModelName;  // of the room that the player collects at present

// The player has come back to the lobby.
inline Hook<void()> showBackToLobbySale;
inline Hook<void()> checkForBackToLobbyAd;

// From where the server wants a machine to be seen, by the name of its scene in any letter case. False: it does not
// say.
inline Hook<bool(const std::string& machine, const Ref<Camera>& camera, MainCameraViewConfig& view)> findMachineView;

}  // namespace neighbours
