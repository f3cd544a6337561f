// What the core asks of the rooms above it. src/app/ plugs the answers in.
#pragma once

#include <string>
#include <vector>

#include "core/Hook.h"

namespace neighbours {

// The logged-in player, as far as the logger cares.
inline Hook<bool()> isDeveloper;
inline Hook<bool()> mayUploadExceptions;                // a player with switches, and logging not disabled
inline Hook<std::vector<std::string>()> ignoredErrors;  // the server's list of harmless texts

// Sends a report to the server: event name, text.
inline Hook<void(const std::string& event, const std::string& text)> uploadError;
inline Hook<void(const std::string& event, const std::string& text)> uploadDebugLine;

}  // namespace neighbours
