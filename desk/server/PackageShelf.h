// Packs folders of content into the single files that a game downloads, when it asks for them.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "desk/server/Request.h"

namespace desk {

class PackageShelf {
 public:
  explicit PackageShelf(std::string folder) : _folder(std::move(folder)) {}  // none: content/packages/

  // Of "packages/STAMPS" and the like. None when there is no such folder.
  std::optional<Reply> Serve(const Request& request);

  struct Package {
    std::string name;  // "STAMPS", or "slots/1101"
    int version = 0;   // grows when something in it changes
  };
  std::vector<Package> List() const;  // by name

 private:
  struct Packed {
    int version = 0;
    std::string bytes;
  };
  std::string Folder() const;

  std::string _folder;
  std::map<std::string, Packed> _packed;
};

}  // namespace desk
