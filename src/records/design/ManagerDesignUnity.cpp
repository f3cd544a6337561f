/*
 * Gives access to the server's design with defaults as a fallback, and picks the lobby look for
 * new or old players by the account's age.
 */
#include "records/design/ManagerDesignUnity.h"

#include "core/ConstPlayerPrefs.h"
#include "engine/platform/Preferences.h"
#include "records/GameState.h"
#include "records/design/AppDesign.h"

namespace objectLogic {

REGISTER_RECORD(ManagerDesignUnity);

const ManagerDesignUnity& ManagerDesignUnity::Current() {
  static const ManagerDesignUnity defaults;
  const auto& design = GameState::AppDesign;
  return design && design->managerDesignUnity ? *design->managerDesignUnity : defaults;
}

Shared<UserLobbyDesignData> ManagerDesignUnity::GetCurrentUserLobbyDesignData() const {
  if (!userLobbyDesign) return nullptr;
  auto created = DateTime::Parse(Preferences::GetText(ConstPlayerPrefs::USER_CREATED_DATE));
  // An account without a readable creation date counts as new.
  if (!created || !*created) return userLobbyDesign->newUser;
  using std::chrono::days, std::chrono::floor;
  // Calendar dates are compared: created on the 1st at 23:00, an account is 7 days old on the 8th
  // at 01:00, and old if newUserDays is 7.
  auto age = floor<days>(Clock::Local()) - floor<days>(created->Local());  // begun days don't count
  return age.count() >= newUserDays ? userLobbyDesign->oldUser : userLobbyDesign->newUser;
}

}  // namespace objectLogic
