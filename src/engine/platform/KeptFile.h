// For what must not be lost: it is written twice, and the copy knows its sum. A file that was cut, emptied or has a
// wrong byte is read from there. Who deletes the file means the copy, too.
#pragma once

#include <string>
#include <string_view>

namespace engine {

class KeptFile {
 public:
  static std::string Read(const std::string& path);  // empty when missing; what is left when neither is whole
  static bool Write(const std::string& path, std::string_view bytes);
  static bool WriteOften(const std::string& path, std::string_view bytes);  // holds no frame up to wait for the disk
  static void RemoveHalves(const std::string& folder);  // of what the game was writing when it was killed
};

}  // namespace engine
