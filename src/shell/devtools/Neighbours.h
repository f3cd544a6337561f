// What developers try out in the features above the shell. Each of those rooms plugs its answers in.
#pragma once

#include <string>

#include "core/Hook.h"

namespace neighbours {

// ---- Notifications ----
inline Hook<void(const std::string& text)> scheduleTestNotification;  // comes ten seconds later
inline Hook<void()> askForNotifications;                              // unless the player has allowed them
inline Hook<void()> scheduleHourlyBonusNotification;                  // as if the bonus were ready now
inline Hook<void()> schedulePetsCookieNotification;                   // as if the free cookies were

// ---- Adverts ----
inline Hook<void()> showTestAdvert, openAdvertDebugger;

// ---- Features ----
struct TestCoupon {
  std::string id, version, facebookSource;  // an empty one is left out
};
inline Hook<void(const TestCoupon& coupon)> collectCoupon;
inline Hook<void()> openPetsVideo, openPetsOnboarding, openRateUs;

}  // namespace neighbours
