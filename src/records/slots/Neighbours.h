// What the slot records ask of the slot engine.
#pragma once

#include <string>

#include "core/Hook.h"

namespace neighbours {

// The key of the room in which the open machine is played.
inline Hook<std::string()> roomOfRunningMachine;

}  // namespace neighbours
