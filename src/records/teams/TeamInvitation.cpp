/*
 * Keeps the invited team's id in the preferences, where it outlasts a restart, while the isNews
 * flag lives only in memory.
 */
#include "records/teams/TeamInvitation.h"

#include "engine/platform/Preferences.h"

namespace Teams {

constexpr const char* Stored = "TEAM_INVITATION";
static bool isNews = false;

void TeamInvitation::Keep(const std::string& teamId) {
  isNews = true;
  Preferences::SetText(Stored, teamId);
}

void TeamInvitation::Forget() {
  Preferences::Delete(Stored);
}

std::string TeamInvitation::TeamId() {
  return Preferences::GetText(Stored);
}

bool TeamInvitation::IsNews() {
  // Reads and clears the flag in one step, so a second call gives false until Keep runs again.
  return std::exchange(isNews, false);
}

}  // namespace Teams
