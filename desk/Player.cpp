/*
 * Loads a JSON object from the player's file, answers questions about its values, and writes it
 * back when its text has changed. A file that doesn't parse is moved aside, and the player starts
 * out empty.
 */
#include "desk/Player.h"

#include <filesystem>
#include <fstream>

#include "engine/Console.h"

namespace desk {

namespace json = boost::json;
namespace files = std::filesystem;

Player::Player(std::string file) : _file(std::move(file)) {
  if (_file.empty() || !files::exists(_file)) return;
  std::ifstream stream(_file, std::ios::binary);
  std::string text{std::istreambuf_iterator<char>(stream), {}};
  json::error_code problem;
  json::value value = json::parse(text, problem);
  if (!problem && value.is_object()) {
    _document = value.get_object();
    // Keeps the text as it was read, so a file laid out differently from what serialize gives is
    // rewritten by the first Save.
    _saved = text;
    return;
  }
  engine::Console::Warning("The player's file is broken. It is kept as {}.broken, and a new player begins.", _file);
  files::rename(_file, _file + ".broken");
}

std::int64_t Player::Number(std::string_view key, std::int64_t otherwise) const {
  const json::value* value = _document.if_contains(key);
  json::error_code problem;
  std::int64_t number = value && value->is_number() ? value->to_number<std::int64_t>(problem) : otherwise;
  // A number with no exact whole value, such as 2.5, sets the error and so gives the fallback.
  return problem ? otherwise : number;
}

std::string Player::Text(std::string_view key, const std::string& otherwise) const {
  const json::value* value = _document.if_contains(key);
  return value && value->is_string() ? value->get_string().c_str() : otherwise;
}

void Player::Save() {
  if (_file.empty()) return;
  std::string text = json::serialize(_document);
  if (text == _saved) return;
  if (files::path folder = files::path(_file).parent_path(); !folder.empty()) files::create_directories(folder);
  std::ofstream stream(_file + ".new", std::ios::binary);
  stream << text;
  stream.close();
  // Checked after close, which flushes: a failed write must throw before the rename replaces the
  // good file.
  if (!stream) throw std::runtime_error("The player could not be saved to " + _file);
  files::rename(_file + ".new", _file);
  _saved = text;
}

}  // namespace desk
