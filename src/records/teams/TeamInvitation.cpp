#include "records/teams/TeamInvitation.h"

#include "engine/platform/Preferences.h"

namespace Teams {

constexpr const char* Stored = "TEAM_INVITATION";

void TeamInvitation::Keep(const std::string& teamId) {
  Preferences::SetText(Stored, teamId);
}

std::string TeamInvitation::Take() {
  std::string teamId = Preferences::GetText(Stored);
  Preferences::Delete(Stored);
  return teamId;
}

}  // namespace Teams
