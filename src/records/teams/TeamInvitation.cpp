#include "records/teams/TeamInvitation.h"

#include "engine/platform/Preferences.h"

namespace Teams {

constexpr const char* Stored = "TEAM_INVITATION";

void TeamInvitation::Keep(const std::string& teamId) {
  Preferences::SetText(Stored, teamId);
}

void TeamInvitation::Forget() {
  Preferences::Delete(Stored);
}

std::string TeamInvitation::TeamId() {
  return Preferences::GetText(Stored);
}

}  // namespace Teams
