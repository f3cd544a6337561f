// A new login clears the pop-ups that still wait. One that tells of something earned comes up after it:
//
//   ShowUntilSeen("VIP_TIER_UP_POPUP", [=] { New<OpenVipTierUpPopupCommand>()->WithData(status).Execute(); });
#pragma once

#include "core/Names.h"

namespace UIlogic {
class PopupBase;
}

void ShowUntilSeen(const std::string& popup, Action<> open);
// What the server has told, and tells again after each login until it has the receipt: so it outlives the program, too.
void ShowUntilSeen(const std::string& popup, Action<> open, std::shared_ptr<void> receipt);
void ShowUntilClosed(const std::string& popup, Action<> open);  // by the player, and not by the login
void ShowAfterLogin(const std::string& popup, Action<> open);   // for what is up, and would be closed untold
void ShowAfterLogin(UIlogic::PopupBase& page, Action<> open);   // the same, where another page has its name
void ForgetUnlessSeen(const std::string& popup, const std::string& preference);  // that says when it was shown

class UnseenPopups {
 public:
  static bool Contain(const std::string& popup);
  static bool DoesAnyWait();
  static void Forget(UIlogic::PopupBase& popup);  // it is on the screen
  static void OpenAgain();                        // for the same player
  static void DropOpened();                       // the one that is just being opened again has nothing to tell
};
