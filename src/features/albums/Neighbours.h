// What the album asks of other features.
#pragma once

#include "core/Hook.h"

namespace neighbours {

inline Hook<bool()> isMissionsRoyalePopupOpen;

}  // namespace neighbours
