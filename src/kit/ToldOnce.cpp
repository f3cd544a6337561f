#include "kit/ToldOnce.h"

#include <set>

#include "records/GameState.h"

// Each login brings a record of its own. One that only connects an account resets no service, but clears what was up.
bool IsToldBefore(const std::string& popup, const std::string& uniqID) {
  static std::set<std::pair<std::string, std::string>> told;  // each kind of result counts for itself
  static std::weak_ptr<objectLogic::User> login;
  if (login.lock() != GameState::user) told.clear();
  login = GameState::user;
  return !uniqID.empty() && !told.emplace(popup, uniqID).second;
}
