/*
 * Reads a player's named values from a JSON file at the start and writes them back when their text
 * differs from what was last read or written. Loading comes first, then GoOnInTime, which needs
 * the loaded savedAt to set the clock.
 */
#include "desk/server/Player.h"

#include <filesystem>

#include "engine/basics/Console.h"
#include "engine/basics/CorrectClock.h"
#include "engine/platform/KeptFile.h"

namespace desk {

namespace files = std::filesystem;

namespace {

std::int64_t MillisecondsNow() {
  return std::chrono::floor<std::chrono::milliseconds>(engine::Clock::Utc().time_since_epoch()).count();
}

}  // namespace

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
  // Moved away, so that the next Save does not write over it.
  files::rename(_file, _file + ".broken");
}

std::string Player::Write() const {
  engine::Json::Object values;
  for (const auto& [name, each] : _document) values[name] = each;
  return engine::Json(std::move(values)).Write();
}

void Player::Save() {
  // Compared before savedAt is renewed, or the new time alone would make each save write.
  if (_file.empty() || Write() == _saved) return;
  _document["savedAt"] = MillisecondsNow();
  std::string text = Write();
  if (!engine::KeptFile::WriteOften(_file, text)) throw std::runtime_error("The player could not be saved to " + _file);
  _saved = text;
}

void Player::GoOnInTime() {
  constexpr std::int64_t Century = std::int64_t{100} * 365 * 24 * 3600 * 1000;  // only a damaged file is so far ahead
  std::int64_t back = _document["savedAt"].Int() - MillisecondsNow();
  // With savedAt 10:00, a clock at 8:30 and 2 h kept from before, back is 1.5 h but ahead stays 2
  // h, so the time between runs is not lost.
  std::int64_t ahead = back > 0 ? std::max(back, _document["clockAhead"].Int()) : 0;
  if (ahead > Century) ahead = 0;
  _document["clockAhead"] = ahead;
  engine::CorrectClock(engine::Clock::Utc() + std::chrono::milliseconds(ahead));
}

}  // namespace desk
