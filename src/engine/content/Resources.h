// What ships with the game, found by path and kind. Letter case does not matter, dots in names do, and a path never
// leaves the content folder.
//
//   Resources::Load<Sprite>("General/coin")           content/pictures/General/coin.svg
//   Resources::Load<SoundClip>("Sounds/levelUp")      content/sounds/levelUp.ogg
//   Resources::LoadTemplate("Prefab/popups/RateUs")   the template of that name in content/templates/
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/Graphic.h"
#include "engine/drawing/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Sound.h"
#include "engine/scene/Object.h"

namespace engine {

class Resources {
 public:
  // Sprite, Texture, SoundClip, AnimatorSet or Material. None when missing; the first time that is told in the log.
  template <class T>
  static std::shared_ptr<T> Load(std::string_view path) {
    auto found = Find<T>(path);
    if (!found) TellMissing(TypeName(typeid(T)), path);
    return found;
  }
  template <class T>
  static std::shared_ptr<T> Find(std::string_view path);  // the same without a word
  static Ref<Object> LoadTemplate(std::string_view path);
  // A document with its ending, as "config/development.xml".
  static std::optional<std::string> LoadText(std::string_view path);

  static std::vector<std::string> List(std::string_view folder);  // paths of the pictures in it
  static void ReleaseUnused();  // drops what nobody holds, and templates without a live copy

  // Another folder laid over content/ (an open package): searched first. Taken away by its key, which is never 0.
  static int AddFolder(const std::string& folder);
  static void RemoveFolder(int key);
  static std::string ContentFolder();                // ends in "/"
  static void SetContentFolder(std::string folder);  // none: found beside the program or in the project

 private:
  static void TellMissing(const std::string& kind, std::string_view path);
};

template <>
std::shared_ptr<Sprite> Resources::Find<Sprite>(std::string_view path);
template <>
std::shared_ptr<Texture> Resources::Find<Texture>(std::string_view path);
template <>
std::shared_ptr<SoundClip> Resources::Find<SoundClip>(std::string_view path);
template <>
std::shared_ptr<AnimatorSet> Resources::Find<AnimatorSet>(std::string_view path);
template <>
std::shared_ptr<Material> Resources::Find<Material>(std::string_view path);

}  // namespace engine
