#include "desk/server/Player.h"

#include <filesystem>

#include "engine/basics/Console.h"
#include "engine/platform/KeptFile.h"

namespace desk {

namespace files = std::filesystem;

Player::Player(std::string file) : _file(std::move(file)) {
  if (_file.empty() || !files::exists(_file)) return;
  std::string text = engine::KeptFile::Read(_file);
  auto value = engine::Json::Parse(text);
  if (value && value->IsObject()) {
    for (const auto& [name, each] : value->Members()) _document[name] = each;
    _saved = text;
    return;
  }
  engine::Console::Warning("The player's file is broken. It is kept as {}.broken, and a new player begins.", _file);
  files::rename(_file, _file + ".broken");
}

void Player::Save() {
  if (_file.empty()) return;
  engine::Json::Object values;
  for (const auto& [name, each] : _document) values[name] = each;
  std::string text = engine::Json(std::move(values)).Write();
  if (text == _saved) return;
  if (!engine::KeptFile::WriteOften(_file, text)) throw std::runtime_error("The player could not be saved to " + _file);
  _saved = text;
}

}  // namespace desk
