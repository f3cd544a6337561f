// A new login clears the pop-ups that still wait. One that tells of something earned comes up after it:
//
//   ShowUntilSeen("VIP_TIER_UP_POPUP", [=] { New<OpenVipTierUpPopupCommand>()->WithData(status).Execute(); });
#pragma once

#include "core/Names.h"

void ShowUntilSeen(const std::string& popup, Action<> open);
void ShowAfterLogin(const std::string& popup, Action<> open);  // for what is up, and would be closed untold

class UnseenPopups {
 public:
  static void Forget(const std::string& popup);  // it is on the screen
  static void OpenAgain();                       // for the same player
};
