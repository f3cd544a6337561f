// Content packages: folders of content that are fetched when needed, each as one file. On a desk they lie below
// content/packages/.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Action.h"
#include "engine/Object.h"
#include "engine/Resources.h"

namespace engine {

// An open package. What it holds stays alive as long as somebody shows it, even after Unload.
class Package {
 public:
  const std::string& Name() const { return _name; }
  bool IsOpen() const { return _folderKey != 0; }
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
  static PackagePtr OpenFolder(std::string name, const std::string& folder);  // none when it can't be read
  // One that travelled, under the name that it carries; none when it is damaged. Each opening is one of its own.
  static PackagePtr OpenFile(const std::string& file);
  static PackagePtr FindOpen(std::string_view name);
  static std::vector<PackagePtr> AllOpen();

  // Desk: content/packages/<name>; nothing when there is no such folder.
  static std::string DeskFolder(std::string_view name);
  // Whether it counts as stored. SetDeskStored(false) plays "not stored yet", until each package was opened once.
  static bool IsOnDesk(std::string_view name);
  static void SetDeskStored(bool stored);

 private:
  static PackagePtr Open(std::string name, const std::string& path);
};

}  // namespace engine
