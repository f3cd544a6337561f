// What the bonuses ask of other features.
#pragma once

#include "core/Hook.h"

namespace neighbours {

inline Hook<void()> showHourlyBonusPopup;  // the sales that follow a collect

}  // namespace neighbours
