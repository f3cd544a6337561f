/*
 * Turns JSON text into a flat vector of nodes in reading order, without building a tree. Boost's
 * parser calls the Builder for each thing it meets, and the Builder appends a node; a container's
 * node is completed when it closes. Texts and longer numbers point into the source, or into the
 * document's own buffer if they had escapes. If parsing fails, halves of surrogate pairs are
 * replaced and the text is parsed once more.
 */
#include "engine/records/JsonDocument.h"

#include <boost/json/basic_parser_impl.hpp>

namespace engine {
namespace {

using boost::json::error_code;
using boost::json::string_view;

// How many characters of escape stand at the start of the text; 0 for none.
size_t UnicodeEscape(std::string_view text, unsigned& unit) {
  if (text.size() < 6 || text[0] != '\\' || text[1] != 'u') return 0;
  unit = 0;
  for (char digit : text.substr(2, 4)) {
    int value = digit >= '0' && digit <= '9'                     ? digit - '0'
                : (digit | 0x20) >= 'a' && (digit | 0x20) <= 'f' ? (digit | 0x20) - 'a' + 10
                                                                 : -1;
    if (value < 0) return 0;
    unit = unit * 16 + static_cast<unsigned>(value);
  }
  return 6;
}

// Names cut in the middle of an emoji arrive as half of a pair. One of them must not cost the player a whole answer.
std::string WithoutHalfPairs(std::string_view json) {
  std::string repaired;
  repaired.reserve(json.size());
  for (size_t i = 0; i < json.size();) {
    unsigned first = 0, second = 0;
    if (!UnicodeEscape(json.substr(i), first)) {
      size_t length = json[i] == '\\' ? 2 : 1;
      repaired += json.substr(i, length);
      i += length;
      continue;
    }
    bool isLeading = first >= 0xD800 && first < 0xDC00;
    bool isPair = isLeading && UnicodeEscape(json.substr(i + 6), second) && second >= 0xDC00 && second < 0xE000;
    bool isHalf = first >= 0xD800 && first < 0xE000 && !isPair;
    size_t length = isPair ? 12 : 6;
    // The replacement is as long as what it replaces, so places in the repaired text are the same
    // as in the original.
    repaired += isHalf ? std::string_view("\\ufffd") : json.substr(i, length);
    i += length;
  }
  return repaired;
}

}  // namespace

// Takes the parser's events and lays out the nodes.
class JsonDocument::Builder {
 public:
  // The parser asks its handler for these limits; -1 becomes the largest size_t, so there is none
  // in practice.
  static constexpr size_t max_array_size = -1;
  static constexpr size_t max_object_size = -1;
  static constexpr size_t max_string_size = -1;
  static constexpr size_t max_key_size = -1;

  Builder(JsonDocument& document, std::string_view source)
      : _nodes(document._nodes), _unescaped(document._unescaped), _source(source) {}

  // True tells the parser to go on.
  bool on_document_begin(error_code&) { return true; }
  bool on_document_end(error_code&) { return true; }
  bool on_object_begin(error_code&) { return Open(JsonNode::Kind::Object); }
  bool on_object_end(size_t count, error_code&) { return Close(count); }
  bool on_array_begin(error_code&) { return Open(JsonNode::Kind::List); }
  bool on_array_end(size_t count, error_code&) { return Close(count); }

  bool on_key_part(string_view part, size_t total, error_code&) { return AddPart(part, total); }
  bool on_key(string_view part, size_t total, error_code&) { return AddText(part, total); }
  bool on_string_part(string_view part, size_t total, error_code&) { return AddPart(part, total); }
  bool on_string(string_view part, size_t total, error_code&) { return AddText(part, total); }

  bool on_number_part(string_view part, error_code&) {
    // Remembers where a number that comes in pieces began. The pieces lie side by side in the
    // source, so its start and the end of the last piece are enough.
    if (!_numberStart) _numberStart = part.data();
    return true;
  }
  bool on_int64(std::int64_t value, string_view, error_code&) {
    Add(JsonNode::Kind::Integer).integer = value;
    // Forgotten after each number, or the next one would seem to begin here.
    _numberStart = nullptr;
    return true;
  }
  // For integers above the signed 64-bit range, which are kept as characters.
  bool on_uint64(std::uint64_t, string_view part, error_code&) { return AddNumber(part); }
  bool on_double(double, string_view part, error_code&) { return AddNumber(part); }
  bool on_bool(bool value, error_code&) {
    Add(value ? JsonNode::Kind::True : JsonNode::Kind::False);
    return true;
  }
  bool on_null(error_code&) {
    Add(JsonNode::Kind::Null);
    return true;
  }
  bool on_comment_part(string_view, error_code&) { return true; }
  bool on_comment(string_view, error_code&) { return true; }

 private:
  // The reference holds only until the next node is added, as the vector may move.
  JsonNode& Add(JsonNode::Kind kind) {
    auto& node = _nodes.emplace_back();
    node.kind = kind;
    return node;
  }
  bool Open(JsonNode::Kind kind) {
    // A place and not a pointer, for the same reason.
    _open.push_back(_nodes.size());
    Add(kind);
    return true;
  }
  bool Close(size_t count) {
    auto& node = _nodes[_open.back()];
    node.size = static_cast<std::uint32_t>(count);
    // Whatever was added since the container opened lies inside it. For [1,[2]] the inner list
    // closes with 4 nodes there and began at 2, so its length is 2; the outer one gets 4.
    node.length = _nodes.size() - _open.back();
    _open.pop_back();
    return true;
  }
  // A text without escapes comes in one piece that points into the source. The pieces of the others are put together;
  // all of them are never longer than the source, so what they are put into never moves.
  bool AddPart(string_view part, size_t total) {
    // total counts the characters of this text so far, with this part. When the two are equal,
    // this is its first piece.
    if (total == part.size()) _textStart = _unescaped.size();
    if (_unescaped.capacity() < _source.size()) _unescaped.reserve(_source.size());
    _unescaped.append(part.data(), part.size());
    return true;
  }
  bool AddText(string_view part, size_t total) {
    // With escapes, the parser hands over characters from a buffer of its own, which is gone after
    // parsing, so those must be copied.
    bool isInSource =
        total == part.size() && part.data() >= _source.data() && part.data() < _source.data() + _source.size();
    if (!isInSource) AddPart(part, total);
    auto& node = Add(JsonNode::Kind::Text);
    node.size = static_cast<std::uint32_t>(total);
    node.characters = isInSource ? part.data() : _unescaped.data() + _textStart;
    return true;
  }
  bool AddNumber(string_view part) {
    const char* start = _numberStart ? _numberStart : part.data();
    auto& node = Add(JsonNode::Kind::Number);
    node.size = static_cast<std::uint32_t>(part.data() + part.size() - start);
    node.characters = start;
    _numberStart = nullptr;
    return true;
  }

  std::vector<JsonNode>& _nodes;
  std::string& _unescaped;
  std::string_view _source;
  size_t _textStart = 0;
  const char* _numberStart = nullptr;
  std::vector<size_t> _open;
};

JsonDocument::JsonDocument(std::string_view json) {
  // The byte order mark of UTF-8, which the parser would reject. Places in error messages count
  // from after it.
  if (json.starts_with("\xEF\xBB\xBF")) json.remove_prefix(3);
  if (Parse(json)) return;
  if (json.find("\\u") != json.npos) {
    // Kept in the document, since the nodes will point into it. If nothing was replaced, a second
    // try would fail alike and the first error stands.
    _repaired = WithoutHalfPairs(json);
    if (_repaired != json) Parse(_repaired);
  }
}

bool JsonDocument::Parse(std::string_view json) {
  // Clears what a failed first try left behind.
  _nodes.clear();
  // A guess of one node for 12 characters, to save moving the vector while it grows; 1200
  // characters make room for 108.
  _nodes.reserve(json.size() / 12 + 8);
  _unescaped.clear();
  _error.clear();

  boost::json::parse_options options;
  options.max_depth = DeepestNesting;
  options.allow_comments = true;
  options.allow_trailing_commas = true;
  boost::json::basic_parser<Builder> parser(options, *this, json);
  error_code error;
  // The false says that no more text will follow, so a value that is cut off is an error.
  size_t read = parser.write_some(false, json.data(), json.size(), error);
  // The parser stops after one complete value. What follows it, like the x in {} x, has to be
  // turned into an error here.
  if (!error && read < json.size()) error = boost::json::error::extra_data;
  if (!error) return true;
  _error = error.message() + " at character " + std::to_string(read);
  // A single null replaces the nodes made so far, so Root can be read even when the document is
  // broken.
  _nodes.assign(1, JsonNode{});
  return false;
}

}  // namespace engine
