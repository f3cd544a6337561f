// What the bonuses ask of other features.
#pragma once

#include "core/Hook.h"

enum class SHOW_POPUP_STATE;
namespace objectLogic {
struct HourlyBonusResponse;
}

namespace neighbours {

inline Hook<void(const objectLogic::HourlyBonusResponse& collected)> setLocalHourlyNotifications;
inline Hook<void(SHOW_POPUP_STATE state)> showNotificationPermissionPopup;
inline Hook<void()> showHourlyBonusPopup;  // the sales that follow a collect

}  // namespace neighbours
