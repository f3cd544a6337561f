// The fast road from a JSON text to whatever is made of it: a flat list of nodes that point into the text.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// One value of a parsed text. A list is followed by its elements, an object by its keys and values in turn.
struct JsonNode {
  enum class Kind : std::uint8_t { Null, False, True, Integer, Number, Text, List, Object };

  Kind kind = Kind::Null;
  std::uint32_t size = 0;  // characters, elements, or members
  union {
    std::int64_t integer = 0;
    const char* characters;  // of a text, or of a number that is no 64-bit integer
    std::uint64_t length;    // how many nodes a list or an object takes, with itself
  };

  bool IsNull() const { return kind == Kind::Null; }
  bool IsContainer() const { return kind >= Kind::List; }
  std::string_view Text() const { return {characters, size}; }
  const JsonNode* First() const { return this + 1; }
  const JsonNode* Next() const { return this + (IsContainer() ? length : 1); }
};

// A parsed text. The text must outlive it.
class JsonDocument {
 public:
  explicit JsonDocument(std::string_view json);
  JsonDocument(const JsonDocument&) = delete;
  JsonDocument& operator=(const JsonDocument&) = delete;

  bool IsBroken() const { return !_error.empty(); }
  const std::string& Error() const { return _error; }
  const JsonNode& Root() const { return _nodes.front(); }

  static constexpr std::size_t DeepestNesting = 128;

 private:
  class Builder;
  bool Parse(std::string_view json);

  std::vector<JsonNode> _nodes;
  std::string _unescaped;  // the texts that were written with escapes
  std::string _repaired;
  std::string _error;
};

}  // namespace engine
