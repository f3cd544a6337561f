/*
 * Finds the folders of content under one shelf folder, packs a folder into a zip in memory and
 * answers requests for it by name. A name counts only if the walk over the shelf has found it, so
 * a path to anything else gets no reply. The bytes are kept with the version they were packed
 * from, and a folder whose version differs is packed again.
 */
#include "desk/server/PackageShelf.h"

#include <filesystem>
#include <set>

#include <zip.h>

#include "desk/server/Files.h"
#include "engine/content/Resources.h"

namespace desk {
namespace {

namespace files = std::filesystem;

constexpr std::string_view Path = "/packages/";
constexpr size_t PackagesKept = 4;  // packed, for a download that is taken up again

// The time of its latest change, in seconds.
int VersionOf(const files::path& folder) {
  // Folders count as well as files, since removing a file changes only the time of the folder that
  // held it.
  auto latest = files::last_write_time(folder);
  for (const auto& each : files::recursive_directory_iterator(folder))
    latest = std::max(latest, each.last_write_time());
  auto time = std::chrono::file_clock::to_sys(latest).time_since_epoch();
  return static_cast<int>(std::chrono::duration_cast<std::chrono::seconds>(time).count());
}

// Packages lie at the top, those of machines one level deeper.
bool IsPackage(const files::path& folder) {
  for (const auto& each : files::directory_iterator(folder)) {
    if (each.is_regular_file()) return true;
    for (const char* kind : {"pictures", "sounds", "templates", "scenes", "animators", "materials"})
      if (each.path().filename() == kind) return true;
  }
  return false;
}

std::set<std::string> NamesIn(const files::path& shelf) {
  std::set<std::string> names;
  std::error_code none;
  // A shelf that cannot be opened gives no names instead of an exception.
  for (files::recursive_directory_iterator each(shelf, none), end; !none && each != end; ++each) {
    if (!each->is_directory() || !IsPackage(each->path())) continue;
    names.insert(each->path().lexically_relative(shelf));
    // The folders inside a package hold files too and would otherwise be taken for packages of
    // their own.
    each.disable_recursion_pending();
  }
  return names;
}

std::string Pack(const files::path& folder, const std::string& name) {
  zip_source_t* target = zip_source_buffer_create(nullptr, 0, 0, nullptr);
  // Closing the archive gives up its hold on the buffer. This second hold keeps the bytes readable
  // until zip_source_free.
  zip_source_keep(target);
  zip_t* archive = zip_open_from_source(target, ZIP_TRUNCATE, nullptr);
  zip_set_archive_comment(archive, name.data(), static_cast<zip_uint16_t>(name.size()));
  for (const auto& each : files::recursive_directory_iterator(folder)) {
    if (!each.is_regular_file()) continue;
    zip_source_t* file = zip_source_file(archive, each.path().c_str(), 0, -1);
    zip_int64_t place = zip_file_add(archive, each.path().lexically_relative(folder).c_str(), file, ZIP_FL_ENC_UTF_8);
    // The game waits meanwhile: sounds are packed already, and the rest is packed the quickest way.
    zip_set_file_compression(archive, place, each.path().extension() == ".ogg" ? ZIP_CM_STORE : ZIP_CM_DEFLATE, 1);
  }
  std::string bytes;
  // Files are read and compressed only in zip_close, so the size is not known before it.
  if (zip_close(archive) == 0 && zip_source_open(target) == 0) {
    zip_stat_t about;
    zip_source_stat(target, &about);
    bytes.resize(about.size);
    zip_source_read(target, bytes.data(), bytes.size());
    zip_source_close(target);
  }
  zip_source_free(target);
  return bytes;
}

}  // namespace

std::string PackageShelf::Folder() const {
  return _folder.empty() ? engine::Resources::ContentFolder() + "packages" : _folder;
}

std::optional<Reply> PackageShelf::Serve(const Request& request) {
  if (request.IsEvent() || !request.path.starts_with(Path)) return {};
  std::string name = request.path.substr(Path.size());
  if (!NamesIn(Folder()).contains(name)) return {};
  std::string folder = Folder() + "/" + name;
  // Read before packing: taken afterwards, it could stand for a change that the bytes lack.
  int version = VersionOf(folder);
  // A fifth name empties the whole store; a name already in it leaves it alone.
  if (_packed.size() >= PackagesKept && !_packed.contains(name)) _packed.clear();
  Packed& packed = _packed[name];
  if (packed.version != version) packed = {version, Pack(folder, name)};
  return ServeBytes(packed.bytes, std::to_string(packed.version), request);
}

std::vector<PackageShelf::Package> PackageShelf::List() const {
  std::vector<Package> packages;
  for (const std::string& name : NamesIn(Folder())) packages.push_back({name, VersionOf(Folder() + "/" + name)});
  return packages;
}

}  // namespace desk
