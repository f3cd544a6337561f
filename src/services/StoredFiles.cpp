/*
 * Removes a stored preference, or the assets kept on disk, whose errors are logged and not passed
 * on.
 */
#include "services/StoredFiles.h"

#include <filesystem>

#include "core/log.h"
#include "engine/platform/Preferences.h"

namespace Utils {

namespace fs = std::filesystem;

void DeleteKeyInPrefs(const std::string& key) {
  Preferences::Delete(key);
  Preferences::Flush();
}

void DeleteCachedAssetsFolder() {
  try {
    // False if there is no such file, which is no error; the folder is still handled.
    if (fs::remove(Files::DataFolder() + "AssetsData.json"))
      log::logMsg(LogLevel::Log, "Deleted successfully assets json file");
    fs::path folder = Files::DataFolder() + "Assets";
    if (!fs::exists(folder)) return;
    for (const auto& entry : fs::directory_iterator(folder))
      if (!entry.is_directory()) fs::remove(entry);
    // A folder can be removed this way only when it is empty, so its files go first.
    fs::remove(folder);
    log::logMsg(LogLevel::Log, "Deleted successfully assets folder");
  } catch (const std::exception& error) {
    log::Error("Failed deleting assets folder or file {0}", ExceptionText(error));
  }
}

}  // namespace Utils
