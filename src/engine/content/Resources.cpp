/*
 * Assets are looked up by path in a list of content folders, where added packages come before the
 * content folder itself, the newest first. The first folder that has the file decides, and
 * LoadFile then hands out the cached asset or makes it with the Make overload for its type. The
 * caches hold weak pointers, so an asset lives as long as somebody uses it. ContentFolder::All
 * sets up the content folder on first need.
 */
#include "engine/content/Resources.h"

#include <filesystem>

#include "engine/content/Content.h"
#include "engine/content/ContentFolder.h"
#include "engine/content/FieldType.h"
#include "engine/content/Template.h"
#include "engine/content/TemplateShelf.h"

namespace engine {
namespace {

struct Shelf {
  std::string contentFolder;
  std::vector<std::shared_ptr<ContentFolder>> folders;  // searched in this order; content/ is the last
  // keys[i] belongs to folders[i], so every insertion and removal must change both lists at the
  // same place.
  std::vector<int> keys;                                // of all but the last
  int nextKey = 1;
  std::set<std::string> toldMissing;
};

Shelf& State() {
  static auto* state = new Shelf;
  return *state;
}

std::string FindContentFolder() {
  namespace fs = std::filesystem;
  std::error_code error;
  // On Linux this link names the running program. For /p/build/bin/game the second candidate below
  // is /p/content.
  fs::path program = fs::read_symlink("/proc/self/exe", error).parent_path();
  // Beside the program; above the build folder that it was made in; where a test runs.
  for (const fs::path& folder : {program / "content", program / "../../content", fs::path("content")})
    if (fs::is_directory(folder, error)) return fs::canonical(folder, error).string();
  return "content";
}

template <class T>
std::unordered_map<std::string, std::weak_ptr<T>>& Cache() {
  // There is one map for each type, so a picture file can be cached both as a texture and as a
  // sprite.
  static auto* cache = new std::unordered_map<std::string, std::weak_ptr<T>>;
  return *cache;
}

std::string PlainName(const std::string& file) {
  // Without a slash, rfind gives npos and the sum wraps to 0. "a/b/Hero.png" gives begin 4 and a
  // length of 8 - 4, thus "Hero"; without a dot the length is huge and the rest is taken.
  size_t begin = file.rfind('/') + 1;
  return file.substr(begin, file.rfind('.') - begin);
}

// The last parameter is not used; its type lets LoadFile choose among the overloads.
std::shared_ptr<Texture> Make(const ContentFolder& folder, const std::string& file, Texture*) {
  return Texture::FromFile(folder.ReaderOf(file), PlainName(file));
}

std::shared_ptr<Sprite> Make(const ContentFolder& folder, const std::string& file, Sprite*) {
  // Taken through LoadFile, so the sprite shares its texture with whoever else loads this file.
  auto texture = LoadFile<Texture>(folder, file);
  if (!texture) return nullptr;
  auto sprite = Sprite::Make(texture, PlainName(file));
  // Borders that came with the picture itself win over those the folder knows.
  sprite->borders = texture->borders.Any() ? texture->borders : folder.BordersOf(file);
  return sprite;
}

std::shared_ptr<SoundClip> Make(const ContentFolder& folder, const std::string& file, SoundClip*) {
  return SoundClip::FromBytes(folder.Read(file), PlainName(file));
}

template <class T>
std::shared_ptr<T> MakeFromXml(const ContentFolder& folder, const std::string& file) {
  std::shared_ptr<T> made;
  ReadValue(ContentValue::Read(folder.Read(file), file), made);
  // A name written in the XML wins; the file's name is the fallback.
  if (made && made->name.empty()) made->name = PlainName(file);
  return made;
}
std::shared_ptr<AnimatorSet> Make(const ContentFolder& folder, const std::string& file, AnimatorSet*) {
  return MakeFromXml<AnimatorSet>(folder, file);
}
std::shared_ptr<Material> Make(const ContentFolder& folder, const std::string& file, Material*) {
  return MakeFromXml<Material>(folder, file);
}

template <class T>
std::shared_ptr<T> FindOfKind(std::string_view kindFolder, std::string_view path) {
  if (path.empty()) return nullptr;
  PathOfKind wanted(kindFolder, path);
  // The search ends at the first folder with a match, even when that file then can't be read: the
  // result is null and later folders are not tried.
  for (auto& folder : ContentFolder::All())
    if (auto file = folder->FindOfKind(wanted); !file.empty()) return LoadFile<T>(*folder, file);
  return nullptr;
}

}  // namespace

template <class T>
std::shared_ptr<T> LoadFile(const ContentFolder& folder, const std::string& file) {
  auto& cached = Cache<T>()[file];
  if (auto known = cached.lock()) return known;
  std::shared_ptr<T> made;
  Guard("reading a file of the content", [&] { made = Make(folder, file, static_cast<T*>(nullptr)); });
  // A null result leaves an expired entry, so the next request tries the file again and reports it
  // again.
  if (!made) Console::Error("{} can't be read", file);
  // By its name: making it may have loaded more.
  Cache<T>()[file] = made;
  return made;
}

template <>
std::shared_ptr<Sprite> Resources::Find<Sprite>(std::string_view path) {
  return FindOfKind<Sprite>(Pictures, path);
}
template <>
std::shared_ptr<Texture> Resources::Find<Texture>(std::string_view path) {
  return FindOfKind<Texture>(Pictures, path);
}
template <>
std::shared_ptr<SoundClip> Resources::Find<SoundClip>(std::string_view path) {
  return FindOfKind<SoundClip>(Sounds, path);
}
template <>
std::shared_ptr<AnimatorSet> Resources::Find<AnimatorSet>(std::string_view path) {
  return FindOfKind<AnimatorSet>(AnimatorSets, path);
}
template <>
std::shared_ptr<Material> Resources::Find<Material>(std::string_view path) {
  return FindOfKind<Material>(Materials, path);
}
template std::shared_ptr<Sprite> LoadFile(const ContentFolder&, const std::string&);
template std::shared_ptr<Texture> LoadFile(const ContentFolder&, const std::string&);
template std::shared_ptr<SoundClip> LoadFile(const ContentFolder&, const std::string&);
template std::shared_ptr<AnimatorSet> LoadFile(const ContentFolder&, const std::string&);
template std::shared_ptr<Material> LoadFile(const ContentFolder&, const std::string&);

Ref<Object> Resources::LoadTemplate(std::string_view path) {
  auto found = Template::Find(path);
  if (!found) TellMissing("template", path);
  return found;
}

std::optional<std::string> Resources::LoadText(std::string_view path) {
  for (auto& folder : ContentFolder::All())
    if (auto file = folder->Find(path); !file.empty()) return folder->Read(file);
  TellMissing("document", path);
  return {};
}

std::vector<std::string> Resources::List(std::string_view folder) {
  // The set lists a picture once when several folders have it, and sorts the names. They lose the
  // leading folder of pictures and the extension, as Find expects a path within its kind.
  std::set<std::string> pictures;
  for (auto& each : ContentFolder::All())
    for (auto& file : each->List(std::string(Pictures) + std::string(folder)))
      if (!file.ends_with(".xml"))
        pictures.insert(std::filesystem::path(file.substr(Pictures.size())).replace_extension().string());
  return {pictures.begin(), pictures.end()};
}

void Resources::ReleaseUnused() {
  // The last folder is the content folder. Its templates go first, as an asset that they alone
  // held has then expired when the caches are swept.
  ContentFolder::All().back()->Templates().ReleaseUnused();
  auto release = [](auto& cache) { std::erase_if(cache, [](auto& each) { return each.second.expired(); }); };
  release(Cache<Sprite>());
  release(Cache<Texture>());
  release(Cache<SoundClip>());
  release(Cache<AnimatorSet>());
  release(Cache<Material>());
}

void Resources::TellMissing(const std::string& kind, std::string_view path) {
  // Each kind and path is reported once until the content folder changes. The kind is cut after
  // its last colon: "engine::Sprite" is told as "Sprite", and "template" stays whole.
  if (State().toldMissing.insert(kind + " " + std::string(path)).second)
    Console::Warning("There is no {} named {} in the content", kind.substr(kind.rfind(':') + 1), path);
}

const std::vector<std::shared_ptr<ContentFolder>>& ContentFolder::All() {
  auto& state = State();
  if (state.contentFolder.empty()) Resources::SetContentFolder({});
  // This is the live list: adding or removing a folder while going through it breaks the loop.
  return state.folders;
}

std::shared_ptr<ContentFolder> ContentFolder::ByKey(int key) {
  auto& state = State();
  auto found = std::find(state.keys.begin(), state.keys.end(), key);
  return found == state.keys.end() ? nullptr : state.folders[found - state.keys.begin()];
}

int Resources::AddFolder(const std::string& folder) {
  ContentFolder::All();
  auto opened = ContentFolder::Open(folder);
  if (!opened) return 0;
  auto& state = State();
  // With folders {A, content} and keys {1}, adding B gives {B, A, content} and {2, 1}, so B is
  // searched first.
  state.folders.insert(state.folders.begin(), std::move(opened));
  state.keys.insert(state.keys.begin(), state.nextKey);
  return state.nextKey++;
}

void Resources::RemoveFolder(int key) {
  auto& state = State();
  auto found = std::find(state.keys.begin(), state.keys.end(), key);
  if (found == state.keys.end()) return;
  // The place is worked out from found, so the folder must go before the key: erasing the key
  // makes found invalid.
  state.folders.erase(state.folders.begin() + (found - state.keys.begin()));
  state.keys.erase(found);
}

std::string Resources::ContentFolder() {
  ContentFolder::All();
  return State().contentFolder;
}

void Resources::SetContentFolder(std::string folder) {
  if (folder.empty()) folder = FindContentFolder();
  if (!folder.ends_with('/')) folder += '/';
  auto& state = State();
  // Compared after the slash is added, so "content" and "content/" count as the same folder.
  if (folder == state.contentFolder) return;
  auto opened = ContentFolder::Open(folder);
  if (!opened) {
    Console::Error("There is no content folder at {}", folder);
    // An object stands in even for a folder that can't be opened, because the list must have a
    // last entry without a key.
    opened = std::make_shared<engine::ContentFolder>(folder);
  }
  state.contentFolder = std::move(folder);
  state.toldMissing.clear();
  Template::ForgetAll();
  // There is one folder more than keys just when a content folder is set. On the first call the
  // numbers are equal and nothing is taken out.
  if (state.folders.size() > state.keys.size()) state.folders.pop_back();
  state.folders.push_back(std::move(opened));
}

}  // namespace engine
