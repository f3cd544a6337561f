/*
 * Keeps a ZIP file open and unpacks single entries from it into memory on request. The constructor
 * maps the path of each entry to its place; Read looks a path up there and has Unpack do the work
 * under a lock. IsWhole reads all entries once and notes a good result in a map shared by the
 * whole process, which counts as long as the file's time and size stay the same.
 */
#include "engine/content/Archive.h"

#include <zip.h>

#include <filesystem>
#include <map>

namespace engine {
namespace {

namespace fs = std::filesystem;

// A small file can claim to hold a huge one.
constexpr std::uint64_t LargestFile = 64 << 20;

using Stamp = std::pair<fs::file_time_type, std::uintmax_t>;  // when it was written, and its size

std::optional<Stamp> StampOf(const std::string& file) {
  std::error_code noTime, noSize;
  Stamp stamp{fs::last_write_time(file, noTime), fs::file_size(file, noSize)};
  return noTime || noSize ? std::nullopt : std::optional(stamp);
}

std::map<std::string, Stamp>& WholeFiles() {
  static auto* files = new std::map<std::string, Stamp>;
  return *files;
}

}  // namespace

std::shared_ptr<Archive> Archive::Open(const std::string& path) {
  int problem = 0;
  zip* file = zip_open(path.c_str(), ZIP_RDONLY | ZIP_CHECKCONS, &problem);
  return file ? std::make_shared<Archive>(file) : nullptr;
}

Archive::Archive(zip* file) : _file(file) {
  int length = 0;
  if (const char* name = zip_get_archive_comment(file, &length, 0)) _name.assign(name, static_cast<size_t>(length));
  for (zip_int64_t place = 0, count = zip_get_num_entries(file, 0); place < count; ++place) {
    std::string path = zip_get_name(file, static_cast<zip_uint64_t>(place), 0);
    // Folders are entries that end in a slash and are left out; of two equal names emplace keeps
    // the first.
    if (!path.ends_with('/')) _places.emplace(std::move(path), place);
  }
}

Archive::~Archive() {
  zip_discard(_file);
}

std::vector<std::string> Archive::Paths() const {
  std::vector<std::string> paths;
  for (const auto& [path, place] : _places) paths.push_back(path);
  return paths;
}

// A path that is listed but yields nothing counts as damage, one that is not listed does not. The
// flag is never cleared.
std::optional<std::string> Archive::Read(std::string_view path, size_t atMost) const {
  auto bytes = Unpack(path, atMost);
  if (!bytes && _places.contains(std::string(path))) _isDamaged = true;
  return bytes;
}

bool Archive::IsWhole(const std::string& file) {
  auto stamp = StampOf(file);
  auto known = WholeFiles().find(file);
  if (stamp && known != WholeFiles().end() && known->second == *stamp) return true;
  auto archive = Open(file);
  bool isWhole = archive && std::ranges::all_of(archive->_places,
                                                [&](auto& place) { return archive->Read(place.first).has_value(); });
  if (isWhole) NoteWhole(file);
  return isWhole;
}

void Archive::NoteWhole(const std::string& file) {
  if (auto stamp = StampOf(file)) WholeFiles()[file] = *stamp;
}

std::optional<std::string> Archive::Unpack(std::string_view path, size_t atMost) const {
  std::lock_guard lock(_reading);
  auto found = _places.find(std::string(path));
  zip_stat_t about;
  if (found == _places.end() || zip_stat_index(_file, found->second, 0, &about) != 0) return {};
  // The claimed size is checked before memory is taken for it: 64 << 20 bytes are 64 MiB.
  if (!(about.valid & ZIP_STAT_SIZE) || about.size > LargestFile) return {};

  std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(zip_fopen_index(_file, found->second, 0), zip_fclose);
  std::string bytes(std::min<size_t>(about.size, atMost), '\0');
  if (!file || zip_fread(file.get(), bytes.data(), bytes.size()) != std::ssize(bytes)) return {};
  // With atMost 100, an entry of 5,000 bytes ends here with its first 100, and its checksum is not
  // tested.
  if (bytes.size() < about.size) return bytes;
  // libzip compares the checksum when it meets the end of the entry, so one more byte is asked
  // for: 0 means a sound end.
  char beyond;
  if (zip_fread(file.get(), &beyond, 1) != 0) return {};  // longer than it said, or its sum is wrong
  return bytes;
}

}  // namespace engine
