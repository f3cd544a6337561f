/*
 * Indexes one content folder, on the disk or in an archive, so that files are found whatever their
 * letter case. The constructor lists the files in small letters, derives a second index by kind
 * from that list and reads the borders of pictures last, as that needs the first index. The
 * lookups ask only these indexes and do not see files that are added to the folder later. Reading
 * goes through ReaderOf; packages that fail there are noted in a list shared by all folders, which
 * DeleteDamaged empties.
 */
#include "engine/content/ContentFolder.h"

#include <filesystem>
#include <mutex>

#include "engine/basics/Console.h"
#include "engine/basics/Words.h"
#include "engine/content/Archive.h"
#include "engine/content/Content.h"
#include "engine/content/TemplateShelf.h"
#include "engine/platform/Preferences.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// The order counts: IndexKinds prefers earlier endings. Kinds other than pictures and sounds are
// XML.
const std::vector<std::string_view>& EndingsOf(std::string_view kindFolder) {
  static const std::vector<std::string_view> pictures{".svg", ".png", ".jpg", ".jpeg"}, sounds{".ogg", ".wav", ".flac"},
      documents{".xml"};
  return kindFolder == Pictures ? pictures : kindFolder == Sounds ? sounds : documents;
}

// The path without its kind's ending; nothing when it has none.
std::string_view WithoutEnding(std::string_view path, std::string_view kindFolder) {
  for (auto ending : EndingsOf(kindFolder))
    if (path.ends_with(ending)) return path.substr(0, path.size() - ending.size());
  return {};
}

// Packages that the disk has damaged since they arrived. Pictures are read on other threads, which only note it.
struct Damaged {
  std::mutex mutex;
  std::set<std::string> files;

  void Add(const std::string& file) {
    std::lock_guard lock(mutex);
    files.insert(file);
  }
  // Hands the list over and leaves an empty one, so the lock is not held while files are deleted.
  std::set<std::string> Take() {
    std::lock_guard lock(mutex);
    return std::exchange(files, {});
  }
};
Damaged& FoundDamaged() {
  static auto* damaged = new Damaged;
  return *damaged;
}

}  // namespace

// "Sounds/levelUp" and "levelUp" are the same sound.
PathOfKind::PathOfKind(std::string_view kindFolder, std::string_view path) : small(SmallLetters(path)) {
  // The letters are made small first, as the kind's folder is compared in small letters: "levelUp"
  // and "Sounds/levelUp" both end as "sounds/levelup".
  if (!small.starts_with(kindFolder)) small.insert(0, kindFolder);
}

std::shared_ptr<ContentFolder> ContentFolder::Open(std::string path) {
  std::error_code error;
  bool isFolder = fs::is_directory(path, error);
  auto archive = isFolder ? nullptr : Archive::Open(path);
  if (!isFolder && !archive) return nullptr;
  // An archive gets the slash too, so whole paths look alike: "packages/a.zip/sounds/x.ogg" is an
  // entry of packages/a.zip. ReaderOf takes them apart again.
  if (!path.ends_with('/')) path += '/';
  return std::make_shared<ContentFolder>(std::move(path), std::move(archive));
}

ContentFolder::ContentFolder(std::string path, std::shared_ptr<Archive> archive)
    : _path(std::move(path)), _archive(std::move(archive)), _templates(std::make_unique<TemplateShelf>(*this)) {
  if (_archive) {
    for (const auto& file : _archive->Paths()) AddFile(file);
  } else {
    ListFolder();
  }
  // Must follow the listing: the second index holds views of the strings in _files.
  IndexKinds();
  Guard("reading the borders of pictures", [&] { ReadSlices(); });
}

void ContentFolder::ListFolder() {
  std::error_code error;
  for (fs::recursive_directory_iterator each(_path, fs::directory_options::skip_permission_denied, error), end;
       !error && each != end; each.increment(error)) {
    const std::string& file = each->path().native();
    if (!each->is_directory(error)) {
      // Found paths begin with _path, slash included: "content/pictures/a.png" in "content/" is
      // kept as "pictures/a.png".
      AddFile(file.substr(_path.size()));
    } else if (each.depth() == 0 && file.ends_with("/packages")) {
      each.disable_recursion_pending();  // packages are folders of their own
    }
  }
}

void ContentFolder::AddFile(const std::string& path) {
  // emplace leaves the file that was met first in the index.
  auto [known, isNew] = _files.emplace(SmallLetters(path), path);
  if (!isNew)
    Console::Warning("{}{} and {} differ in their letter case only: one of them is never found", _path, known->second,
                     path);
}

// Of two files that differ only in their ending, that with the kind's earlier one is meant.
void ContentFolder::IndexKinds() {
  // Endings are the outer loop and emplace keeps the first entry, so with coin.svg and coin.png
  // "pictures/coin" means the SVG. The PNG is still found by its full name.
  for (auto kindFolder : {Pictures, Sounds, AnimatorSets, Materials})
    for (auto ending : EndingsOf(kindFolder))
      for (const auto& [small, file] : _files) {
        if (!small.starts_with(kindFolder) || !small.ends_with(ending)) continue;
        // Key and value are views into _files. Its strings stay in place when the map grows, but
        // an entry must not be erased or changed while this index is in use.
        _filesOfKind.emplace(WithoutEnding(small, kindFolder), file);
        _filesOfKind.emplace(small, file);
      }
}

std::string ContentFolder::Name() const {
  // _path ends in a slash, so parent_path only takes that off: "packages/summer/" is called
  // "summer".
  return _archive ? _archive->Name() : fs::path(_path).parent_path().filename().string();
}

std::string ContentFolder::Read(const std::string& file) const {
  std::string bytes = ReaderOf(file)(SIZE_MAX);
  if (_archive && _archive->IsDamaged()) DeleteDamaged();
  return bytes;
}

FileReader ContentFolder::ReaderOf(const std::string& file) const {
  // The path is captured by value and the folder not at all, so the reader may outlive it.
  if (!_archive) return [file](size_t atMost) { return Files::Read(file, atMost); };
  // Sharing the archive keeps it open after the folder is gone. The package is the path without
  // its slash, the entry's path what follows it.
  return [archive = _archive, package = _path.substr(0, _path.size() - 1),
          path = file.substr(_path.size())](size_t atMost) {
    // Has to be asked before Read, which may set the flag itself.
    bool isKnown = archive->IsDamaged();  // then a fresh package may lie there by now
    auto bytes = archive->Read(path, atMost);
    if (!bytes && !isKnown) FoundDamaged().Add(package);
    return bytes.value_or("");
  };
}

bool ContentFolder::IsDamaged() const {
  return _archive && _archive->IsDamaged();
}

void ContentFolder::DeleteDamaged() {
  for (const auto& package : FoundDamaged().Take())
    if (package.starts_with(Files::DataFolder()) && Files::Delete(package))
      Console::Error("{} is damaged and will be fetched anew", package);
}

// Stands here because unique_ptr needs the whole TemplateShelf to delete it, and the header only
// declares it.
ContentFolder::~ContentFolder() = default;

void ContentFolder::ReadSlices() {
  std::string file = Find("pictures/slices.xml");
  if (file.empty()) return;
  for (auto& picture : ContentValue::Read(Read(file), file).elements) {
    auto border = [&](const char* side) {
      const std::string& text = picture.Text(side);
      return text.empty() ? 0.0f : std::strtof(text.c_str(), nullptr);
    };
    // The order is left, top, right, bottom; a side that is not given is 0, and a later entry of
    // the same name replaces an earlier one.
    _slices[SmallLetters(picture.Text("name"))] = {border("left"), border("top"), border("right"), border("bottom")};
  }
}

std::string ContentFolder::Find(std::string_view path) const {
  auto found = _files.find(SmallLetters(path));
  return found == _files.end() ? std::string() : _path + found->second;
}

std::string ContentFolder::FindOfKind(const PathOfKind& path) const {
  auto found = _filesOfKind.find(path.small);
  return found == _filesOfKind.end() ? std::string() : _path + std::string(found->second);
}

std::string ContentFolder::FindByName(std::string_view kindFolder, std::string_view name) const {
  if (auto found = FindOfKind({kindFolder, name}); !found.empty()) return found;
  std::string wanted = SmallLetters(name);
  std::string found;
  for (auto& [small, file] : _files) {
    if (!small.starts_with(kindFolder)) continue;
    std::string_view plain = WithoutEnding(small, kindFolder);
    // The slash before the name makes "coin" find pictures/shop/coin.png but not
    // pictures/goldcoin.png. The map has no fixed order, so of several matches the first by
    // alphabet is taken, to get the same one each time.
    if (plain.ends_with(wanted) && plain[plain.size() - wanted.size() - 1] == '/' &&
        (found.empty() || _path + file < found))
      found = _path + file;
  }
  return found;
}

std::vector<std::string> ContentFolder::List(std::string_view folder) const {
  std::string small = SmallLetters(folder);
  // With the slash, "shop" does not list what lies in "shops/". An empty folder name lists all
  // files.
  if (!small.empty() && !small.ends_with('/')) small += '/';
  std::vector<std::string> files;
  for (auto& [key, file] : _files)
    if (key.starts_with(small)) files.push_back(file);
  std::sort(files.begin(), files.end());
  return files;
}

Borders ContentFolder::BordersOf(const std::string& picture) const {
  // The path must be one of this folder's pictures, as both beginnings are cut off by length:
  // "content/pictures/General/Coin.png" is looked up as "general/coin".
  std::string small = SmallLetters(std::string_view(picture).substr(_path.size() + Pictures.size()));
  auto found = _slices.find(std::string(WithoutEnding(small, Pictures)));
  return found == _slices.end() ? Borders() : found->second;
}

}  // namespace engine
