#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>

#include "engine/basics/Console.h"
#include "engine/basics/Guid.h"
#include "engine/platform/KeptFile.h"
#include "engine/platform/Preferences.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

std::string& Folder() {
  static auto* folder = new std::string;
  return *folder;
}

std::string UsualFolder() {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data == '/') return std::string(data) + "/vora-casino/";
  const char* home = std::getenv("HOME");
  return std::string(home && *home ? home : "/tmp") + "/.local/share/vora-casino/";
}

// An open file that closes itself. Only this user's account may read what the game writes.
class OpenFile {
 public:
  OpenFile(const std::string& path, int flags) : _number(::open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
  ~OpenFile() { Close(); }
  OpenFile(const OpenFile&) = delete;
  OpenFile& operator=(const OpenFile&) = delete;

  bool Write(std::string_view bytes) const {
    while (_number >= 0 && !bytes.empty()) {
      ssize_t written = ::write(_number, bytes.data(), bytes.size());
      if (written < 0 && errno == EINTR) continue;
      if (written <= 0) return false;
      bytes.remove_prefix(static_cast<size_t>(written));
    }
    return _number >= 0;
  }
  std::string Read(size_t atMost) const {
    std::string bytes;
    struct stat about {};
    if (_number < 0 || ::fstat(_number, &about) != 0 || !S_ISREG(about.st_mode)) return bytes;
    bytes.resize(std::min(static_cast<size_t>(about.st_size), atMost));
    size_t length = 0;
    while (length < bytes.size()) {
      ssize_t read = ::read(_number, bytes.data() + length, bytes.size() - length);
      if (read < 0 && errno == EINTR) continue;
      if (read <= 0) break;
      length += static_cast<size_t>(read);
    }
    bytes.resize(length);
    return bytes;
  }
  bool ReachDisk() const { return _number >= 0 && ::fsync(_number) == 0; }
  bool Close() {
    int number = std::exchange(_number, -1);
    return number >= 0 && ::close(number) == 0;
  }

 private:
  int _number;
};

void MakeFolderOf(const std::string& path) {
  std::error_code error;
  fs::create_directories(fs::path(path).parent_path(), error);
}

// The old file stays whole until the new one is on the disk; renaming happens at once or not at all.
bool Replace(const std::string& path, std::string_view bytes, bool waitsForDisk) {
  MakeFolderOf(path);
  std::string fresh = fmt::format("{}.{}.new", path, ::getpid());  // another game may write the same file
  OpenFile file(fresh, O_WRONLY | O_CREAT | O_TRUNC);
  bool isWritten = file.Write(bytes) && (!waitsForDisk || file.ReachDisk());
  isWritten = file.Close() && isWritten && ::rename(fresh.c_str(), path.c_str()) == 0;
  if (!isWritten) {
    int problem = errno;
    ::unlink(fresh.c_str());
    errno = problem;
  } else if (waitsForDisk) {
    OpenFile(fs::path(path).parent_path().string(), O_RDONLY | O_DIRECTORY).ReachDisk();
  }
  return isWritten;
}

bool ReplaceOrTell(const std::string& path, std::string_view bytes, bool waitsForDisk) {
  if (Replace(path, bytes, waitsForDisk)) return true;
  Console::Error("{} can't be written: {}", path, std::strerror(errno));
  return false;
}

std::string CopyOf(const std::string& path) {
  return path + ".copy";
}

bool WriteCopy(const std::string& path, std::string_view bytes) {
  return Replace(CopyOf(path), Hash128::Of(bytes).ToText() + std::string(bytes), false);
}

// On a full disk drawn pictures make room: they can be drawn again, what a player owns can't.
bool MakeRoomAndWriteCopy(const std::string& path, std::string_view bytes) {
  if (WriteCopy(path, bytes)) return true;
  if (errno != ENOSPC) return false;
  std::error_code error;
  for (const auto& picture : fs::directory_iterator(Files::DataFolder() + "drawn", error)) fs::remove(picture, error);
  return WriteCopy(path, bytes);
}

std::optional<std::string> ReadCopy(const std::string& path) {
  std::string copy = Files::Read(CopyOf(path)), sum = copy.substr(0, Hash128().ToText().size());
  copy.erase(0, sum.size());
  return Hash128::Of(copy).ToText() == sum ? std::optional(copy) : std::nullopt;
}

// An older copy would count more than the new file, so it goes: before, to make room, if the old file tells the same,
// else afterwards.
bool WriteWithoutCopy(const std::string& path, std::string_view bytes, bool waitsForDisk) {
  auto copy = ReadCopy(path);
  if (copy && *copy == Files::Read(path)) Files::Delete(CopyOf(path));
  if (!ReplaceOrTell(path, bytes, waitsForDisk)) return false;
  Files::Delete(CopyOf(path));
  return true;
}

// One of the two is whole at any moment. Without room for both, the newest state counts more than a second one.
bool WriteTwice(const std::string& path, std::string_view bytes, bool waitsForDisk) {
  return MakeRoomAndWriteCopy(path, bytes) ? ReplaceOrTell(path, bytes, waitsForDisk)
                                           : WriteWithoutCopy(path, bytes, waitsForDisk);
}

}  // namespace

std::string Files::DataFolder() {
  if (Folder().empty()) SetDataFolder(UsualFolder());
  return Folder();
}

void Files::SetDataFolder(std::string folder) {
  if (!folder.empty() && !folder.ends_with('/')) folder += '/';
  Preferences::Flush();
  Folder() = std::move(folder);
}

std::string Files::Read(const std::string& path, size_t atMost) {
  return OpenFile(path, O_RDONLY | O_NONBLOCK).Read(atMost);  // a pipe in its place must not hold the game up
}

bool Files::Exists(const std::string& path) {
  std::error_code error;
  return fs::exists(path, error);
}

bool Files::WriteSafely(const std::string& path, std::string_view bytes) {
  return ReplaceOrTell(path, bytes, true);
}

bool Files::Append(const std::string& path, std::string_view bytes) {
  MakeFolderOf(path);
  OpenFile file(path, O_WRONLY | O_CREAT | O_APPEND);
  return file.Write(bytes) && file.Close();
}

bool Files::Delete(const std::string& path) {
  return ::unlink(path.c_str()) == 0;
}

bool Files::IsPlainName(std::string_view name) {
  return !name.empty() && name.size() <= 200 && name != "." && name != ".." &&
         std::none_of(name.begin(), name.end(), [](char letter) {
           return letter == '/' || letter == '\\' || static_cast<unsigned char>(letter) < 32 || letter == 127;
         });
}

std::string KeptFile::Read(const std::string& path) {
  if (!Files::Exists(path)) return {};
  std::string text = Files::Read(path);
  auto copy = ReadCopy(path);
  if (!copy && !text.empty()) WriteCopy(path, text);  // an earlier version of the game wrote none
  if (!copy || text == copy) return text;
  Console::Warning("{} is damaged and was read from its copy", path);
  Replace(path, *copy, true);
  return *copy;
}

bool KeptFile::Write(const std::string& path, std::string_view bytes) {
  return WriteTwice(path, bytes, true);
}
bool KeptFile::WriteOften(const std::string& path, std::string_view bytes) {
  return WriteTwice(path, bytes, false);
}

// Another game may be writing at this moment.
void KeptFile::RemoveHalves(const std::string& folder) {
  std::error_code error;
  auto longAgo = fs::file_time_type::clock::now() - std::chrono::hours(1);
  for (const auto& each : fs::directory_iterator(folder, error))
    if (each.path().extension() == ".new" && each.is_regular_file(error) && each.last_write_time(error) < longAgo)
      fs::remove(each, error);
}

}  // namespace engine
