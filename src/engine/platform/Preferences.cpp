/*
 * Keeps the preferences as one JSON object in memory and in preferences.json, with KeptFile for
 * the disk. Values loads the file at the first call and again whenever the data folder is another
 * one; getters, setters and deletions all go through it. They change the memory alone and mark it,
 * until Flush writes the whole object. Changes not flushed before the folder is switched are
 * dropped by the next access.
 */
#include "engine/platform/Preferences.h"

#include <boost/json.hpp>

#include "engine/basics/Console.h"
#include "engine/basics/Letters.h"
#include "engine/platform/KeptFile.h"

namespace engine {
namespace {

namespace json = boost::json;

struct Stored {
  json::object values;
  std::string file;  // from which they were read
  bool isChanged = false;
};

Stored& State() {
  static auto* stored = new Stored;
  return *stored;
}

// One wrong byte costs the value that it stands in, not the others.
void DropBrokenTexts(json::object& values) {
  for (auto each = values.begin(); each != values.end();) {
    auto isWhole = [](std::string_view text) { return WholeLetters(text) == text; };
    bool isSound = isWhole(each->key()) && (!each->value().is_string() || isWhole(each->value().get_string()));
    // The next step is erase's own result, since erasing puts another pair in this place.
    isSound ? ++each : each = values.erase(each);
  }
}

// The data folder may change between two games in one process.
Stored& Values() {
  auto& stored = State();
  std::string file = Files::DataFolder() + "preferences.json";
  if (stored.file == file) return stored;
  stored = {{}, file, false};
  std::string text = KeptFile::Read(file);
  if (text.empty()) return stored;
  json::error_code error;
  // Broken letters are let through here, or a single one would fail the parse of the whole file;
  // DropBrokenTexts sorts them out.
  json::value read = json::parse(text, error, {}, {.allow_invalid_utf8 = true});
  if (!error && read.is_object()) {
    stored.values = std::move(read.as_object());
    DropBrokenTexts(stored.values);
  } else {
    Console::Error("{} is damaged and was put aside; the game starts with fresh preferences", file);
    Files::WriteSafely(file + ".damaged", text);
  }
  return stored;
}

const json::value* Find(std::string_view key) {
  return Values().values.if_contains(key);
}

void Set(std::string_view key, json::value value) {
  auto& stored = Values();
  json::value& known = stored.values[key];
  // A new key begins as null, which no setter stores, so it counts as a change. The kind is
  // compared too, because signed and unsigned integers of the same value count as equal.
  if (known == value && known.kind() == value.kind()) return;
  known = std::move(value);
  stored.isChanged = true;
}

}  // namespace

bool Preferences::Has(std::string_view key) {
  return Find(key) != nullptr;
}

int Preferences::GetInt(std::string_view key, int otherwise) {
  auto* value = Find(key);
  return value && value->is_int64() ? static_cast<int>(value->as_int64()) : otherwise;
}

float Preferences::GetFloat(std::string_view key, float otherwise) {
  auto* value = Find(key);
  return value && value->is_double() ? static_cast<float>(value->as_double()) : otherwise;
}

std::string Preferences::GetText(std::string_view key, std::string otherwise) {
  auto* value = Find(key);
  return value && value->is_string() ? std::string(value->as_string()) : otherwise;
}

void Preferences::SetInt(std::string_view key, int value) {
  Set(key, value);
}
void Preferences::SetFloat(std::string_view key, float value) {
  Set(key, std::isfinite(value) ? static_cast<double>(value) : 0.0);  // JSON knows no infinity
}
void Preferences::SetText(std::string_view key, std::string value) {
  Set(key, json::string(WholeLetters(value)));
}

void Preferences::Delete(std::string_view key) {
  auto& stored = Values();
  if (stored.values.erase(key) > 0) stored.isChanged = true;
}

void Preferences::DeleteAll() {
  auto& stored = Values();
  stored.isChanged |= !stored.values.empty();
  stored.values.clear();
}

void Preferences::Flush() {
  auto& stored = State();
  // State, not Values: the bytes belong to the file they were read from, even if the folder has
  // changed since. A failed write leaves the mark, so the next Flush tries again.
  if (stored.isChanged && KeptFile::Write(stored.file, json::serialize(stored.values))) stored.isChanged = false;
}

}  // namespace engine
