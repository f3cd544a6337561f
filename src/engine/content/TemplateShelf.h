// The templates and scenes of one content folder: where they stand, and those that were read.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Content.h"
#include "engine/scene/Object.h"

namespace engine {

class ContentFolder;

// A template that was read: objects that never run, and the other templates to which they refer.
struct TemplateTree {
  std::string name;
  std::unique_ptr<Object> root;
  std::vector<std::shared_ptr<TemplateTree>> uses;
};
using TemplateTreePtr = std::shared_ptr<TemplateTree>;

class TemplateShelf {
 public:
  explicit TemplateShelf(const ContentFolder& folder) : _folder(folder) {}

  TemplateTreePtr Find(std::string_view name);  // whatever the letter case; none when missing or unreadable
  TemplateTreePtr FindByLastPart(std::string_view name);
  std::vector<std::string> Names();
  void ReleaseUnused();  // those without a copy, to which nobody refers; they are made again when asked for

  // What a template says, in whatever folder.
  static const ContentValue* FindSource(std::string_view name);

  // Faults are told in the log, and kept for who checks the content.
  static void TellFault(const std::string& fault);
  static const std::vector<std::string>& Faults();

  // The templates of which objects were made.
  static std::set<std::string>& Copied();

 private:
  struct Entry {
    std::string name;  // as it is written
    std::string file;
    std::unique_ptr<ContentValue> source;
    TemplateTreePtr tree;
    size_t ownReferences = 0;  // that lead into the tree from the tree itself
    bool isRead = false;
  };
  void ReadIndex();
  void AddFile(const std::string& path, std::string nameless);
  const ContentValue* Source(Entry& entry);
  TemplateTreePtr Tree(Entry& entry);

  const ContentFolder& _folder;
  std::map<std::string, Entry, std::less<>> _entries;  // by the name in small letters
  bool _isIndexed = false;
};

}  // namespace engine
