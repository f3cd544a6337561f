/*
 * Keeps a map from each key to the UTC time at which it expires, in memory and as one record under
 * a single preference. Reading, storing and saving all begin with Initialize, which loads the
 * preference once and then does nothing until Forget empties the memory. A change is written out
 * at once, with the whole map.
 */
#include "core/LocalStorage.h"

#include "core/log.h"
#include "engine/basics/DateTime.h"
#include "engine/basics/Format.h"
#include "engine/platform/Preferences.h"
#include "engine/records/Record.h"

namespace {

using namespace std::chrono_literals;

// A hundred years of 365 days, 52,560,000 minutes. Without such a limit, adding a huge stay to the
// clock could overflow.
constexpr std::int64_t LongestStay = 100 * 365 * 24 * 60;  // minutes

// None until the store is loaded.
std::optional<std::map<std::string, UtcTime>>& PopupKeys() {
  static std::optional<std::map<std::string, UtcTime>> keys;
  return keys;
}

}  // namespace

// What can't be read is dropped, so that its key can be stored again.
void LocalStorage::Initialize() {
  if (PopupKeys()) return;
  // The map is in place before anything is read, so a broken store is reported once and not again
  // at every call.
  auto& keys = PopupKeys().emplace();
  std::string stored = Preferences::GetText(PrefsKey);
  std::map<std::string, std::string> dates;
  if (!stored.empty() && !ReadRecord(stored, dates)) {
    log::Error("Storage: failed to get storage key: the stored keys can't be read");
  }
  // Dates arrive as texts and are parsed one by one, so a bad one costs only its own key. Those
  // without a zone count as UTC.
  for (const auto& [key, text] : dates)
    if (auto date = DateTime::Parse(text)) keys[key] = date->Utc(DateTime::Unmarked::IsUtc);
  log::logMsg(LogLevel::Log, Format("{0} prefskey localstorage", keys.size()));
}

void LocalStorage::SetStorageByKey(const std::string& localStorageKey, std::int64_t localStorageKeyTTL) {
  Initialize();
  if (localStorageKey.empty() || PopupKeys()->contains(localStorageKey)) return;
  // Limited both ways; a stay of zero or less gives a key that counts as expired at once.
  auto stay = std::chrono::minutes(std::clamp(localStorageKeyTTL, -LongestStay, LongestStay));
  PopupKeys()->emplace(localStorageKey, Clock::Utc() + stay);
  SaveList();
}

bool LocalStorage::GetStorageBykey(const std::string& key) {
  Initialize();
  auto found = PopupKeys()->find(key);
  // Leaves before the expiry check, so entries are neither dropped nor changed while stored keys
  // are ignored.
  if (found == PopupKeys()->end() || IgnoresStoredKeys) return false;
  if (Clock::Utc() < found->second) return true;
  PopupKeys()->erase(found);
  SaveList();
  return false;
}

void LocalStorage::Forget() {
  PopupKeys().reset();
}

void LocalStorage::SaveList() {
  // Right after a Forget this loads the stored keys first, so they are written back and not lost.
  Initialize();
  std::map<std::string, DateTime> dates(PopupKeys()->begin(), PopupKeys()->end());
  Preferences::SetText(PrefsKey, WriteRecord(dates));
  Preferences::Flush();
}
