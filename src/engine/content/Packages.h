// Content packages: folders of content that are fetched when needed, each as one file. The stand-in server makes them
// of the folders below content/packages/.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Resources.h"
#include "engine/scene/Object.h"

namespace engine {

// An open package. What it holds stays alive as long as somebody shows it, even after Unload.
class Package {
 public:
  const std::string& Name() const { return _name; }  // which it brings along
  bool IsOpen() const { return _folderKey != 0; }
  bool IsDamaged() const;  // as far as it was read
  bool IsScene() const;
  std::vector<std::string> SceneNames() const;

  // By name anywhere in the package; absent when missing, and once it is unloaded.
  template <class T>
  std::shared_ptr<T> Load(std::string_view assetName) const;
  Ref<Object> LoadTemplate(std::string_view assetName) const;
  std::vector<SpritePtr> LoadAllSprites(std::string_view folder = {}) const;
  void Unload();

 private:
  friend class Packages;
  std::string _name;
  int _folderKey = 0;
};
using PackagePtr = std::shared_ptr<Package>;

class Packages {
 public:
  // A package as it travelled, or a folder; none when it can't be read. Each opening is one of its own.
  static PackagePtr Open(const std::string& path);
  static std::vector<PackagePtr> AllOpen();
  static void Step();  // those that the disk has damaged go
};

}  // namespace engine
