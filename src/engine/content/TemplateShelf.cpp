/*
 * Indexes one folder's template and scene files by name, then reads sources and builds object
 * trees only when a name is asked for. A lookup goes through ReadIndex to an entry and on to Tree,
 * which takes the parsed element from Source and hands a copy to a TemplateReader. An entry keeps
 * its source apart from its tree, so ReleaseUnused can drop the tree and a later Find makes it
 * again. Faults go to one list that all shelves share.
 */
#include "engine/content/TemplateShelf.h"

#include <pugixml.hpp>

#include "engine/basics/Console.h"
#include "engine/basics/Words.h"
#include "engine/content/ContentFolder.h"
#include "engine/content/TemplateReader.h"

namespace engine {
namespace {

// Allocated once and never deleted, so that it can still be used while other statics are destroyed
// at exit.
std::vector<std::string>& KnownFaults() {
  static auto* faults = new std::vector<std::string>;
  return *faults;
}

bool HoldsSeveral(std::string_view element) {
  return element == "templates";
}

// Tree takes this number right after the fields are filled, as the tree's own share. ReleaseUnused
// counts again, and a higher number means that somebody outside refers to an object or component
// of the tree.
size_t CountReferences(const Object& root) {
  size_t count = 0;
  root.Walk([&](const Object& each) {
    count += each.CountReferences();
    each.ForEachComponent([&](const Component& component) { count += component.CountReferences(); });
    return true;
  });
  return count;
}

}  // namespace

void TemplateShelf::TellFault(const std::string& fault) {
  auto& faults = KnownFaults();
  if (std::find(faults.begin(), faults.end(), fault) != faults.end()) return;
  faults.push_back(fault);
  Console::Error("{}", fault);
}

const std::vector<std::string>& TemplateShelf::Faults() {
  return KnownFaults();
}

std::set<std::string>& TemplateShelf::Copied() {
  static auto* names = new std::set<std::string>;
  return *names;
}

void TemplateShelf::ReadIndex() {
  if (_isIndexed) return;
  _isIndexed = true;
  for (auto& file : _folder.List(TemplateFiles)) {
    // The 4 is the length of ".xml". A template loses its folder prefix too, so "popups/Offer.xml"
    // below TemplateFiles becomes "popups/Offer"; a scene keeps the prefix.
    if (file.ends_with(".xml"))
      AddFile(file, file.substr(TemplateFiles.size(), file.size() - TemplateFiles.size() - 4));
  }
  for (auto& file : _folder.List(SceneFiles))
    if (file.ends_with(".xml")) AddFile(file, file.substr(0, file.size() - 4));
}

// Only the names are read here: the rest waits until somebody asks for it.
void TemplateShelf::AddFile(const std::string& path, std::string nameless) {
  std::string file = _folder.Path() + path, text = _folder.Read(file);
  pugi::xml_document document;
  // Parsing in place leaves the nodes pointing into text, which therefore has to live as long as
  // document.
  document.load_buffer_inplace(text.data(), text.size(), pugi::parse_escapes);
  auto add = [&](pugi::xml_node node) {
    std::string name = node.attribute("name").value();
    if (name.empty() || path.starts_with(SceneFiles)) name = nameless;
    // The first to take a name keeps it, whatever the letter case. As ReadIndex adds templates
    // before scenes, a scene can't displace a template.
    auto [known, isNew] = _entries.try_emplace(SmallLetters(name));
    if (!isNew)
      return TellFault(fmt::format("{}: {} is already the name of a template in {}", file, name, known->second.file));
    known->second.name = name;
    known->second.file = file;
  };
  auto root = document.document_element();
  if (!HoldsSeveral(root.name())) return add(root);
  for (auto child : root.children())
    if (child.type() == pugi::node_element) add(child);
}

const ContentValue* TemplateShelf::Source(Entry& entry) {
  if (entry.isRead) return entry.source.get();
  // Set before the reading, so that a file that fails is not tried again: its source stays null.
  entry.isRead = true;
  try {
    ContentValue root = ContentValue::Read(_folder.Read(entry.file), entry.file);
    if (!HoldsSeveral(root.name)) {
      entry.source = std::make_unique<ContentValue>(std::move(root));
    } else {
      for (auto& element : root.elements) {
        auto found = _entries.find(SmallLetters(element.Text("name")));
        // One reading serves the other entries of this file too. A name may belong to an entry of
        // another file that was indexed earlier, which must keep its own source.
        if (found == _entries.end() || found->second.file != entry.file) continue;
        found->second.isRead = true;
        found->second.source = std::make_unique<ContentValue>(std::move(element));
      }
    }
  } catch (const ContentError& error) {
    TellFault(error.what());
  }
  return entry.source.get();
}

TemplateTreePtr TemplateShelf::Tree(Entry& entry) {
  if (entry.tree && entry.tree->root->IsAlive()) return entry.tree;
  const ContentValue* source = Source(entry);
  if (!source) return nullptr;
  // A copy, because the reader takes over what it gets, while the entry's source is needed again
  // once the tree was released.
  ContentValue named = *source;
  // The root is named by the last part: "popups/Offer" gives "Offer". Without a slash, npos + 1 is
  // 0 and the whole name stays.
  named.SetAttribute("name", entry.name.substr(entry.name.rfind('/') + 1));
  try {
    TemplateReader reader(std::move(named));
    // Known before its fields are filled: templates may refer to each other.
    entry.tree = reader.MakeObjects();
    entry.tree->name = entry.name;
    reader.FillFields();
    entry.ownReferences = CountReferences(*entry.tree->root);
  } catch (const ContentError& error) {
    TellFault(error.what());
    entry.source.reset();  // it stays away from now on
  }
  return entry.tree;
}

TemplateTreePtr TemplateShelf::Find(std::string_view name) {
  ReadIndex();
  auto found = _entries.find(SmallLetters(name));
  return found == _entries.end() ? nullptr : Tree(found->second);
}

TemplateTreePtr TemplateShelf::FindByLastPart(std::string_view name) {
  if (auto found = Find(name)) return found;
  std::string ending = "/" + SmallLetters(name);
  // The slash in the ending lets "offer" match "shop/offer" but not "shop/bigoffer". Among
  // several, the first in the sorted order of the map wins.
  for (auto& [small, entry] : _entries)
    if (small.ends_with(ending)) return Tree(entry);
  return nullptr;
}

std::vector<std::string> TemplateShelf::Names() {
  ReadIndex();
  std::vector<std::string> names;
  for (auto& [small, entry] : _entries) names.push_back(entry.name);
  return names;
}

// Copies and other templates hold the tree; game code holds references into it. One that goes may set others free.
void TemplateShelf::ReleaseUnused() {
  for (bool released = true; std::exchange(released, false);)
    for (auto& [small, entry] : _entries) {
      // A use count of 0 is an entry without a tree, and stopping there keeps the null root from
      // being touched. Above 1, a copy or another template still holds it.
      if (entry.tree.use_count() != 1 || CountReferences(*entry.tree->root) > entry.ownReferences) continue;
      entry.tree = nullptr;
      released = true;
    }
}

const ContentValue* TemplateShelf::FindSource(std::string_view name) {
  const std::string small = SmallLetters(name);
  for (auto& folder : ContentFolder::All()) {
    auto& shelf = folder->Templates();
    shelf.ReadIndex();
    auto found = shelf._entries.find(small);
    // The first folder that knows the name decides, even when its source can't be read and null
    // comes back.
    if (found != shelf._entries.end()) return shelf.Source(found->second);
  }
  return nullptr;
}

}  // namespace engine
