// Remembers for a while that something was shown.
#pragma once

#include <cstdint>
#include <string>

class LocalStorage {
 public:
  static constexpr const char* PrefsKey = "POPUP_KEYS_STORAGE";

  // For so many minutes. A key that is stored already keeps its time, even when that has passed.
  static void SetStorageByKey(const std::string& localStorageKey, std::int64_t localStorageKeyTTL);
  static bool GetStorageBykey(const std::string& key);  // an expired key is forgotten

  static void Initialize();
  static void SaveList();
  static void Forget();  // the device has: the store is read anew

  static inline bool IgnoresStoredKeys = false;  // for developers: nothing counts as shown
};
