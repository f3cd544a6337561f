// One folder of content with an index of its files: content/ itself, or an open package, which may be a single file.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/drawing/Sprite.h"

namespace engine {

class Archive;
class TemplateShelf;

// A path as the indexes have it: made once, and looked up in every open folder.
struct PathOfKind {
  PathOfKind(std::string_view kindFolder, std::string_view path);
  std::string small;
};

class ContentFolder {
 public:
  // None when there is no such folder or archive.
  static std::shared_ptr<ContentFolder> Open(std::string path);
  // All that are searched, the one that was opened last first, content/ at the end.
  static const std::vector<std::shared_ptr<ContentFolder>>& All();
  static std::shared_ptr<ContentFolder> ByKey(int key);  // as Resources::AddFolder gave it
  explicit ContentFolder(std::string path, std::shared_ptr<Archive> archive = {});
  ~ContentFolder();

  const std::string& Path() const { return _path; }  // ends in "/"
  std::string Name() const;
  std::string Read(const std::string& file) const;     // by its whole path
  FileReader ReaderOf(const std::string& file) const;  // for any thread; it works on when the folder is closed
  bool IsDamaged() const;                              // by the disk, as far as it was read
  static void DeleteDamaged();                         // what readers have met since: it has to be fetched anew
  // The whole path of a file, found whatever the letter case; nothing when it is missing.
  std::string Find(std::string_view path) const;
  std::string FindOfKind(const PathOfKind& path) const;  // with any ending of that kind, or named with its ending
  // Of a file with this name in whatever folder.
  std::string FindByName(std::string_view kindFolder, std::string_view name) const;
  std::vector<std::string> List(std::string_view folder) const;  // paths below it, sorted
  Borders BordersOf(const std::string& picture) const;           // by its whole path

  TemplateShelf& Templates() const { return *_templates; }

 private:
  void ListFolder();
  void AddFile(const std::string& path);
  void IndexKinds();
  void ReadSlices();

  std::string _path;
  std::shared_ptr<Archive> _archive;
  std::unordered_map<std::string, std::string> _files;                  // small letters → as it is written
  std::unordered_map<std::string_view, std::string_view> _filesOfKind;  // the same, with and without their endings
  std::unordered_map<std::string, Borders> _slices;
  std::unique_ptr<TemplateShelf> _templates;
};

// The folders that hold each kind.
constexpr std::string_view Pictures = "pictures/", Sounds = "sounds/", AnimatorSets = "animators/",
                           Materials = "materials/", TemplateFiles = "templates/", SceneFiles = "scenes/";

// By the file's whole path; shared as long as somebody holds it.
template <class T>
std::shared_ptr<T> LoadFile(const ContentFolder& folder, const std::string& file);

}  // namespace engine
