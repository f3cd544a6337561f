// What the stand-in server remembers of its player: named JSON values, kept in a file.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include <boost/json.hpp>

namespace desk {

class Player {
 public:
  explicit Player(std::string file);  // without a file, all is forgotten at the end

  boost::json::value& operator[](std::string_view key) { return _document[key]; }  // null when it is new
  bool Has(std::string_view key) const { return _document.contains(key); }
  std::int64_t Number(std::string_view key, std::int64_t otherwise = 0) const;
  std::string Text(std::string_view key, const std::string& otherwise = {}) const;
  void Forget(std::string_view key) { _document.erase(key); }
  void ForgetAll() { _document.clear(); }

  // The server does it after each answer. Writes only what has changed, and never leaves half a file.
  void Save();

 private:
  std::string _file;
  std::string _saved;
  boost::json::object _document;
};

}  // namespace desk
