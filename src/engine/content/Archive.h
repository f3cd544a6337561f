// A folder that travels as one file, a ZIP. It is read where it lies: no name in it ever becomes a path on the disk.
#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct zip;

namespace engine {

class Archive {
 public:
  static std::shared_ptr<Archive> Open(const std::string& file);  // none when it is no archive, or half of one
  explicit Archive(zip* file);
  ~Archive();
  Archive(const Archive&) = delete;
  Archive& operator=(const Archive&) = delete;

  const std::string& Name() const { return _name; }  // as who packed it called it
  std::vector<std::string> Paths() const;
  // The file, or so much of its beginning; none when it is missing, damaged or far too large. For any thread.
  std::optional<std::string> Read(std::string_view path, size_t atMost = SIZE_MAX) const;
  bool IsDamaged() const { return _isDamaged; }  // as far as it was read

  // Reads all of it: once, until the file changes or the game starts anew.
  static bool IsWhole(const std::string& file);
  static void NoteWhole(const std::string& file);  // it was read elsewhere

 private:
  std::optional<std::string> Unpack(std::string_view path, size_t atMost) const;

  zip* _file;
  mutable std::mutex _reading;
  mutable std::atomic<bool> _isDamaged = false;
  std::string _name;
  std::unordered_map<std::string, std::uint64_t> _places;
};

}  // namespace engine
