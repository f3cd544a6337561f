// Any JSON value, for what has no record of its own.
#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/OrderedMap.h"

namespace engine {

struct JsonNode;

// Looking never fails: what isn't there is null, and a null reads as an empty text, 0 and false.
class Json {
 public:
  using List = std::vector<Json>;
  using Object = OrderedMap<std::string, Json>;

  Json();  // null
  Json(std::nullptr_t);
  Json(bool value);
  Json(std::int64_t value);
  template <std::integral Whole>
  Json(Whole value) : Json(static_cast<std::int64_t>(value)) {}
  Json(double value);
  Json(const char* text);
  Json(std::string_view text);
  Json(std::string text);
  Json(List elements);
  Json(Object members);  // Json::Object{{"popupKey", key}, {"amount", 5}}
  explicit Json(const JsonNode& node);
  Json(const Json& other);
  Json(Json&& other) noexcept;
  Json& operator=(Json other) noexcept;
  ~Json();

  static std::optional<Json> Parse(std::string_view json);
  std::string Write() const;  // compact

  bool IsNull() const;
  bool IsText() const;
  bool IsList() const;
  bool IsObject() const;

  std::string Text() const;  // of anything but a text: as it is written
  std::int64_t Int() const;  // texts are read, decimals rounded
  double Number() const;
  bool Bool() const;

  std::size_t Size() const;  // of a list or an object
  const Json& operator[](std::string_view key) const;
  const Json& operator[](std::size_t index) const;
  const List& Elements() const;
  const Object& Members() const;

  // To change it. A value of another kind becomes a list or an object first.
  List& MakeList();
  Object& MakeObject();

  bool operator==(const Json& other) const;
  friend void AppendJson(std::string& json, const Json& value);

 private:
  // Out of sight, since every file that knows a record would pay for it.
  struct Value;
  std::unique_ptr<Value> _value;  // none: null
};

// Add a value to a JSON text.
void AppendJson(std::string& json, std::string_view text);  // with its quotes
void AppendJson(std::string& json, std::int64_t value);
void AppendJson(std::string& json, double value);
void AppendJson(std::string& json, float value);
void AppendJson(std::string& json, bool value);
void AppendJson(std::string& json, const JsonNode& node);
void AppendJson(std::string& json, const Json& value);

// What a server may have meant: numbers and flags also come as texts, whole numbers with decimals. None when it is
// neither that nor anything like it.
std::optional<std::int64_t> ReadWhole(const JsonNode& node);
std::optional<double> ReadNumber(const JsonNode& node);
std::optional<bool> ReadBool(const JsonNode& node);
std::optional<std::string> ReadText(const JsonNode& node);

}  // namespace engine
