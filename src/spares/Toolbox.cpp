/*
 * Reads and replaces texts in the game's data folder and stores settings in Preferences. Both file
 * functions look the path up through FindFile, so writing to a missing name logs an error and
 * creates nothing.
 */
#include "spares/Toolbox.h"

#include "core/log.h"
#include "engine/platform/Preferences.h"

namespace Utils {
namespace {

// The file's path, or none when it is missing.
std::optional<std::string> FindFile(const std::string& name) {
  std::string path = Files::DataFolder() + name;
  if (Files::Exists(path)) return path;
  log::Error("Utils: Path does not exist! Path -> " + path);
  return {};
}

}  // namespace

std::string ReadFromFile(const std::string& targetFileName) {
  auto path = FindFile(targetFileName);
  return path ? Files::Read(*path) : "";
}

void WriteToFile(const std::string& input, const std::string& targetFileName) {
  if (auto path = FindFile(targetFileName)) Files::WriteSafely(*path, input);
}

bool HasKeyInPrefs(const std::string& key) {
  return Preferences::Has(key);
}
void SetIntPrefs(const std::string& key, int num) {
  Preferences::SetInt(key, num);
  // Flushed with each call, so several settings in a row cost as many flushes.
  Preferences::Flush();
}

}  // namespace Utils
