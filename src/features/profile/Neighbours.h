// What the profile asks of other rooms.
#pragma once

#include "core/Hook.h"

namespace neighbours {

inline Hook<void()> openClubOfProfile;  // as the lobby's club button does

}  // namespace neighbours
