/*
 * Packages are opened as further content folders and listed until they are unloaded. A Package
 * holds just the key of its folder and looks the folder up at each use, so after Unload, when the
 * key is 0, its queries come back empty. Assets go through LoadFile and share its cache with the
 * rest of the content.
 */
#include "engine/content/Packages.h"

#include <filesystem>

#include "engine/basics/Console.h"
#include "engine/content/ContentFolder.h"
#include "engine/content/TemplateShelf.h"

namespace engine {
namespace {

// The list owns its packages: one stays open until Unload, even when the caller lets go of it. It
// is not destroyed at exit.
std::vector<PackagePtr>& OpenPackages() {
  static auto* packages = new std::vector<PackagePtr>;
  return *packages;
}

// Sprites and textures both use this general case, as they are made of the same picture files.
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
  for (auto& file : folder->List(SceneFiles)) names.push_back(std::filesystem::path(file).stem().string());
  return names;
}

bool Package::IsScene() const {
  return !SceneNames().empty();
}

bool Package::IsDamaged() const {
  auto folder = ContentFolder::ByKey(_folderKey);
  return folder && folder->IsDamaged();
}

template <class T>
std::shared_ptr<T> Package::Load(std::string_view assetName) const {
  auto folder = ContentFolder::ByKey(_folderKey);
  std::string file = folder ? folder->FindByName(FolderOf<T>, assetName) : std::string();
  return file.empty() ? nullptr : LoadFile<T>(*folder, file);
}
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
  // List gives paths relative to the folder, whereas LoadFile needs the whole path, hence Path()
  // in front. Pictures that can't be read are left out.
  for (auto& file : folder->List(std::string(Pictures) + std::string(inner)))
    if (!file.ends_with(".xml"))
      if (auto sprite = LoadFile<Sprite>(*folder, folder->Path() + file)) sprites.push_back(std::move(sprite));
  return sprites;
}

void Package::Unload() {
  if (!IsOpen()) return;
  Resources::RemoveFolder(std::exchange(_folderKey, 0));
  // The list may hold the last share of this package, so nothing may touch its members after this
  // step.
  std::erase_if(OpenPackages(), [&](auto& each) { return each.get() == this; });
}

PackagePtr Packages::Open(const std::string& path) {
  int key = Resources::AddFolder(path);
  // Keys count from 1, which leaves 0 to mean failure here and "closed" in a Package.
  if (key == 0) {
    Console::Error("The content package {} can't be read", path);
    return nullptr;
  }
  auto package = std::make_shared<Package>();
  package->_name = ContentFolder::ByKey(key)->Name();
  package->_folderKey = key;
  OpenPackages().push_back(package);
  return package;
}

std::vector<PackagePtr> Packages::AllOpen() {
  // A copy, so the caller may unload packages while going through it.
  return OpenPackages();
}

void Packages::Step() {
  ContentFolder::DeleteDamaged();
}

}  // namespace engine
