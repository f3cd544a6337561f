// What the stand-in server remembers of its player: named JSON values, kept in a file.
#pragma once

#include <map>
#include <string>

#include "engine/records/Json.h"

namespace desk {

class Player {
 public:
  explicit Player(std::string file);  // without a file, all is forgotten at the end

  engine::Json& operator[](const std::string& key) { return _document[key]; }  // null when it is new
  bool Has(const std::string& key) const {  // looking at what is new leaves a null behind
    auto found = _document.find(key);
    return found != _document.end() && !found->second.IsNull();
  }
  void Forget(const std::string& key) { _document.erase(key); }
  void ForgetAll() { _document.clear(); }
  auto begin() { return _document.begin(); }  // all of them, by name
  auto end() { return _document.end(); }

  // The server does it after each answer. Writes only what has changed, and never leaves half a file.
  void Save();

  // A player's dates are by this computer's clock. Once one that was ahead is set right, they lie far off, and every
  // bonus would wait for them. So time goes on for the player from where it was, until the clock has caught up.
  void GoOnInTime();

 private:
  std::string Write() const;

  std::string _file;
  std::string _saved;
  std::map<std::string, engine::Json> _document;  // a new value moves no other
};

}  // namespace desk
