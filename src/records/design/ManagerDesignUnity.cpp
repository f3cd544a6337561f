#include "records/design/ManagerDesignUnity.h"

#include "core/ConstPlayerPrefs.h"
#include "engine/platform/Preferences.h"

namespace objectLogic {

REGISTER_RECORD(ManagerDesignUnity);

Shared<UserLobbyDesignData> ManagerDesignUnity::GetCurrentUserLobbyDesignData() const {
  if (!userLobbyDesign) return nullptr;
  auto created = DateTime::Parse(Preferences::GetText(ConstPlayerPrefs::USER_CREATED_DATE));
  if (!created || !*created) return userLobbyDesign->newUser;
  using std::chrono::days, std::chrono::floor;
  auto age = floor<days>(Clock::Local()) - floor<days>(created->Local());  // begun days don't count
  return age.count() >= newUserDays ? userLobbyDesign->oldUser : userLobbyDesign->newUser;
}

}  // namespace objectLogic
