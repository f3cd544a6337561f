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

#include "engine/Animator.h"
#include "engine/Graphic.h"
#include "engine/Object.h"
#include "engine/Sound.h"
#include "engine/Sprite.h"

namespace engine {

class Resources {
 public:
  // None when missing; the first time that is told in the log as a warning.
  template <class T>
  static std::shared_ptr<T> Load(std::string_view path);  // Sprite, Texture, SoundClip, AnimatorSet, Material
  static Ref<Object> LoadTemplate(std::string_view path);
  static std::optional<std::string> LoadText(
      std::string_view path);  // a document with its ending, as "config/development.xml"

  static std::vector<std::string> List(std::string_view folder);  // paths of the pictures in it
  static void ReleaseUnused();                                    // drops what nobody holds

  // Another folder laid over content/ (an open package): searched first. Taken away by its key.
  static int AddFolder(std::string folder);
  static void RemoveFolder(int key);
  static std::string ContentFolder();
  static void SetContentFolder(std::string folder);
};

template <>
std::shared_ptr<Sprite> Resources::Load<Sprite>(std::string_view path);
template <>
std::shared_ptr<Texture> Resources::Load<Texture>(std::string_view path);
template <>
std::shared_ptr<SoundClip> Resources::Load<SoundClip>(std::string_view path);
template <>
std::shared_ptr<AnimatorSet> Resources::Load<AnimatorSet>(std::string_view path);
template <>
std::shared_ptr<Material> Resources::Load<Material>(std::string_view path);

}  // namespace engine
