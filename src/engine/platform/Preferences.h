// Small values that stay on the device.
#pragma once

#include <string>
#include <string_view>

namespace engine {

// A missing value, and one of another kind, reads as the fallback. Writes reach the disk with Flush, at the latest when
// the game pauses or quits; a crash never leaves half a file.
class Preferences {
 public:
  static bool Has(std::string_view key);
  static int GetInt(std::string_view key, int otherwise = 0);
  static float GetFloat(std::string_view key, float otherwise = 0);
  static std::string GetText(std::string_view key, std::string otherwise = {});
  static void SetInt(std::string_view key, int value);
  static void SetFloat(std::string_view key, float value);
  static void SetText(std::string_view key, std::string value);
  static void Delete(std::string_view key);
  static void DeleteAll();
  static void Flush();
};

// For tokens: readable only by this user's account, and never written in the clear.
class ProtectedStore {
 public:
  static std::string Get(std::string_view key);
  static void Set(std::string_view key, std::string_view value);
  static void Delete(std::string_view key);
};

// The game's own folder on the device, and safe ways to write there.
class Files {
 public:
  static std::string DataFolder();                                             // ends in "/"
  static void SetDataFolder(std::string folder);                               // tests use one of their own
  static std::string Read(const std::string& path, size_t atMost = SIZE_MAX);  // empty when missing
  static bool Exists(const std::string& path);
  static bool WriteSafely(const std::string& path, std::string_view bytes);  // to a new file first, then renamed
  static bool Append(const std::string& path, std::string_view bytes);
  static bool Delete(const std::string& path);
  static bool IsPlainName(std::string_view name);  // no folder, no "..": may become a file's name
};

}  // namespace engine
