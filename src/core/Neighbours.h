// What the core asks of the rooms above it. Each of those rooms plugs its answers in.
#pragma once

#include <string>
#include <vector>

#include "core/Hook.h"
#include "engine/basics/Action.h"

namespace config::IoC {
class ContainerBuilder;
}

namespace neighbours {

// The logged-in player, as far as every request tells of them. Before the login as it stands here.
struct SignedInPlayer {
  int guid = -1;
  std::string socket_guid, loginToken;
};
inline Hook<SignedInPlayer()> signedInPlayer;

// As far as the logger cares.
inline Hook<bool()> isDeveloper;
inline Hook<bool()> mayUploadExceptions;                // a player with switches, and logging not disabled
inline Hook<std::vector<std::string>()> ignoredErrors;  // the server's list of harmless texts

// Sends a report to the server: event name, text.
inline Hook<void(const std::string& event, const std::string& text)> uploadError;
inline Hook<void(const std::string& event, const std::string& text)> uploadDebugLine;

// Opens the system pop-up "SHOW_NO_INTERNET_POPUP"; its answer asks for another attempt.
inline Hook<void(engine::Action<> onAnswer)> showNoInternetPopup;

// Registers the services that deal with content packages.
inline Hook<void(config::IoC::ContainerBuilder& builder)> registerServices;

}  // namespace neighbours
