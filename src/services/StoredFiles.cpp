#include "services/StoredFiles.h"

#include <filesystem>

#include "core/log.h"
#include "engine/platform/Preferences.h"

namespace Utils {
namespace {

namespace fs = std::filesystem;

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
  Preferences::Flush();
}
void DeleteKeyInPrefs(const std::string& key) {
  Preferences::Delete(key);
  Preferences::Flush();
}

void DeleteCachedAssetsFolder() {
  try {
    if (fs::remove(Files::DataFolder() + "AssetsData.json")) Console::Log("Deleted successfully assets json file");
    fs::path folder = Files::DataFolder() + "Assets";
    if (!fs::exists(folder)) return;
    for (const auto& entry : fs::directory_iterator(folder))
      if (!entry.is_directory()) fs::remove(entry);
    fs::remove(folder);
    Console::Log("Deleted successfully assets folder");
  } catch (const std::exception& error) {
    Console::Error("Failed deleting assets folder or file {0}", ExceptionText(error));
  }
}

}  // namespace Utils
