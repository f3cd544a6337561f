// What the sounds ask of the rooms above them. src/app/ plugs the answers in.
#pragma once

#include <optional>
#include <string>

#include "core/Hook.h"
#include "core/Names.h"

namespace neighbours {

// Fetches a text from the web. The answer comes in a later frame, and is none when there was no connection.
using TextArrived = Action<const std::optional<std::string>&>;
inline Hook<void(const std::string& address, const TextArrived& done)> downloadText;

}  // namespace neighbours
