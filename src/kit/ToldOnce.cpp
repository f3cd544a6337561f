#include "kit/ToldOnce.h"

#include <set>

#include "core/OfLogin.h"

bool IsToldBefore(const std::string& popup, const std::string& uniqID) {
  static OfLogin<std::set<std::pair<std::string, std::string>>> told;  // each kind of result counts for itself
  return !uniqID.empty() && !told->emplace(popup, uniqID).second;
}
