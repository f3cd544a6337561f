/*
 * Claims the game's data folder with a lock on a file inside it, held from constructor to
 * destructor, and can move the game over to a temporary copy that the destructor deletes.
 */
#include "app/DataFolder.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>

#include "engine/platform/Preferences.h"

namespace files = std::filesystem;
using engine::Files;

DataFolder::DataFolder() {
  std::error_code problem;  // a folder that can't be made can't be written either
  files::create_directories(Files::DataFolder(), problem);
  _lock = open((Files::DataFolder() + "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  // Only EWOULDBLOCK counts as taken. Where the file can't be opened, _lock is -1 and the folder
  // passes for free.
  _isTaken = _lock >= 0 && flock(_lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
  _isReadOnly = access(Files::DataFolder().c_str(), W_OK) != 0;
}

DataFolder::~DataFolder() {
  if (_lock >= 0) close(_lock);
  std::error_code problem;
  if (!_copy.empty()) files::remove_all(_copy, problem);
}

bool DataFolder::UseCopy() {
  std::string folder = (files::temp_directory_path() / "vora-casino-XXXXXX").string();
  if (!mkdtemp(folder.data())) return false;
  _copy = folder;
  std::error_code problem;  // one that the other game has just replaced
  for (const auto& each : files::directory_iterator(Files::DataFolder(), problem))
    if (each.is_regular_file(problem)) files::copy_file(each, files::path(_copy) / each.path().filename(), problem);
  // From here on Files names the copy, while the lock stays on the first folder.
  Files::SetDataFolder(_copy);
  return true;
}
