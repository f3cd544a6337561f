/*
 * Opens content packages as folders laid over the game's own content, and finds assets in them by
 * name. A Package holds only a name and the key of its folder; each lookup asks ContentFolder for
 * that key again. Packages::Open gets the key from Resources and lists the package as open, Unload
 * gives both up. A second record, of names opened so far, serves only IsOnDesk.
 */
#include "engine/Packages.h"

#include <filesystem>

#include "engine/Console.h"
#include "engine/ContentFolder.h"
#include "engine/Preferences.h"
#include "engine/TemplateReader.h"
#include "engine/TemplateShelf.h"

namespace engine {
namespace {

struct PackageState {
  std::vector<PackagePtr> open;
  std::set<std::string> fetched;
  bool deskStored = true;
};

PackageState& State() {
  // Never deleted, so it can still be used while other statics are destroyed at exit.
  static auto* state = new PackageState;
  return *state;
}

// The default serves Sprite and Texture, which share the pictures folder; the other kinds are
// specialized below.
template <class T>
constexpr std::string_view FolderOf = Pictures;
template <>
constexpr std::string_view FolderOf<SoundClip> = Sounds;
template <>
constexpr std::string_view FolderOf<AnimatorSet> = AnimatorSets;
template <>
constexpr std::string_view FolderOf<Material> = Materials;

}  // namespace

std::vector<std::string> Package::SceneNames() const {
  std::vector<std::string> names;
  auto folder = ContentFolder::ByKey(_folderKey);
  if (!folder) return names;
  // Only the bare name is kept: "a/Lobby.xml" becomes "Lobby".
  for (auto& file : folder->List(SceneFiles)) names.push_back(std::filesystem::path(file).stem().string());
  return names;
}

bool Package::IsScene() const {
  return !SceneNames().empty();
}

template <class T>
std::shared_ptr<T> Package::Load(std::string_view assetName) const {
  auto folder = ContentFolder::ByKey(_folderKey);
  std::string file = folder ? folder->FindByName(FolderOf<T>, assetName) : std::string();
  return file.empty() ? nullptr : LoadFile<T>(*folder, file);
}
// The body of Load is in this source file, so each type that callers use must be instantiated
// here, or linking fails.
template std::shared_ptr<Sprite> Package::Load(std::string_view) const;
template std::shared_ptr<Texture> Package::Load(std::string_view) const;
template std::shared_ptr<SoundClip> Package::Load(std::string_view) const;
template std::shared_ptr<AnimatorSet> Package::Load(std::string_view) const;
template std::shared_ptr<Material> Package::Load(std::string_view) const;

Ref<Object> Package::LoadTemplate(std::string_view assetName) const {
  auto folder = ContentFolder::ByKey(_folderKey);
  auto tree = folder ? folder->Templates().FindByLastPart(assetName) : nullptr;
  if (!tree) return {};
  return *tree->root;
}

std::vector<SpritePtr> Package::LoadAllSprites(std::string_view inner) const {
  std::vector<SpritePtr> sprites;
  auto folder = ContentFolder::ByKey(_folderKey);
  if (!folder) return sprites;
  for (auto& file : folder->List(std::string(Pictures) + std::string(inner)))
    if (!file.ends_with(".xml"))
      if (auto sprite = LoadFile<Sprite>(*folder, folder->Path() + file)) sprites.push_back(std::move(sprite));
  return sprites;
}

void Package::Unload() {
  if (!IsOpen()) return;
  // The key becomes 0 before the folder is removed, so IsOpen is already false by then and a
  // second Unload does nothing.
  Resources::RemoveFolder(std::exchange(_folderKey, 0));
  // The list may hold the last pointer to this package, so no member may be touched after this
  // line.
  std::erase_if(State().open, [&](auto& each) { return each.get() == this; });
}

PackagePtr Packages::Open(std::string name, const std::string& path) {
  int key = Resources::AddFolder(path);
  // Key 0 stands for failure here and for "not open" in Package.
  if (key == 0) {
    Console::Error("The content package {} can't be read", name);
    return nullptr;
  }
  auto package = std::make_shared<Package>();
  package->_name = std::move(name);
  package->_folderKey = key;
  State().fetched.insert(package->_name);
  State().open.push_back(package);
  return package;
}

PackagePtr Packages::OpenFolder(std::string name, const std::string& folder) {
  // A package already open under this name is returned as it is, whatever folder is given.
  auto open = FindOpen(name);
  return open ? open : Open(std::move(name), folder);
}

PackagePtr Packages::OpenFile(const std::string& file) {
  // The name it carries can be asked for only once it is open, so the file's path serves as its
  // name until then.
  auto package = Open(file, file);
  if (package) package->_name = ContentFolder::ByKey(package->_folderKey)->Name();
  return package;
}

PackagePtr Packages::FindOpen(std::string_view name) {
  for (auto& package : State().open)
    if (package->Name() == name) return package;
  return nullptr;
}

std::vector<PackagePtr> Packages::AllOpen() {
  return State().open;
}

std::string Packages::DeskFolder(std::string_view name) {
  // Checked before the name becomes part of a path.
  if (!Files::IsPlainName(name)) return {};
  std::string folder = Resources::ContentFolder() + "packages/" + std::string(name);
  std::error_code error;
  return std::filesystem::is_directory(folder, error) ? folder : std::string();
}

bool Packages::IsOnDesk(std::string_view name) {
  // After SetDeskStored(false) a folder that exists counts as missing until Open has recorded its
  // name. Unload doesn't take the name back, so it counts as stored from then on.
  return !DeskFolder(name).empty() && (State().deskStored || State().fetched.contains(std::string(name)));
}

void Packages::SetDeskStored(bool stored) {
  State().deskStored = stored;
  State().fetched.clear();
}

}  // namespace engine
