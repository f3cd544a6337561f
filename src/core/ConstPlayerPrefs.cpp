/*
 * Deletes the preferences that STORED_PREFERENCES lists, key by key; what is stored under a key
 * outside that list stays.
 */
#include "core/ConstPlayerPrefs.h"

#include "engine/platform/Preferences.h"

std::vector<std::string> ConstPlayerPrefs::GetAllKeys() {
#define LIST_KEY(Name, text) Name,
  return {STORED_PREFERENCES(LIST_KEY)};
#undef LIST_KEY
}

void ConstPlayerPrefs::ClearAllPrefs() {
  for (const auto& key : GetAllKeys()) engine::Preferences::Delete(key);
}
