/*
 * Holds a JSON value as a tree that owns its contents, writes JSON text, and reads plain values
 * leniently. Parsing goes through a JsonDocument, whose flat nodes are copied into the tree, so
 * the source text may go afterwards. The getters turn a held value of another kind into text and
 * pass it as a node to the Read functions, so trees and nodes share the same conversions. Writing
 * has one overload for each kind and calls itself for what is nested.
 */
#include "engine/records/Json.h"

#include <strings.h>

#include <charconv>

#include "engine/basics/Decimal.h"
#include "engine/basics/Letters.h"
#include "engine/records/JsonDocument.h"

namespace engine {
namespace {

using Kind = JsonNode::Kind;

// A template so that a float is formatted as a float: 0.1f gives 0.1, where the same value as a
// double would show many more digits.
template <class Float>
void AppendFloat(std::string& json, Float value) {
  // JSON has no way to write infinity or NaN.
  if (!std::isfinite(value)) {
    json += "null";
    return;
  }
  auto text = fmt::format("{}", value);
  json += text;
  // Keeps a whole value recognizable as a decimal: 5.0 is formatted as 5 and becomes 5.0, so it is
  // not read back as an integer. 1e+20 has other characters in it and stays as it is.
  if (text.find_first_not_of("-0123456789") == text.npos) json += ".0";
}

// A node that stands for a plain value, so that both kinds of JSON are read by the same rules.
JsonNode NodeOf(std::string_view text, Kind kind) {
  JsonNode node;
  node.kind = kind;
  node.size = static_cast<std::uint32_t>(text.size());
  node.characters = text.data();
  return node;
}

}  // namespace

struct Json::Value {
  std::variant<bool, std::int64_t, double, std::string, List, Object> held;

  // Null when there is no value or when it is of another kind, so callers need one test for both.
  template <class Kind>
  static const Kind* In(const std::unique_ptr<Value>& value) {
    return value ? std::get_if<Kind>(&value->held) : nullptr;
  }
  template <class Kind>
  static Kind& Make(std::unique_ptr<Value>& value) {
    // A value of another kind is thrown away here with all it holds; one of the right kind is
    // kept, so asking again loses nothing.
    if (!In<Kind>(value)) value = std::make_unique<Value>(Value{Kind()});
    return std::get<Kind>(value->held);
  }
};

Json::Json() = default;
Json::Json(std::nullptr_t) {}
Json::Json(bool value) : _value(new Value{value}) {}
Json::Json(std::int64_t value) : _value(new Value{value}) {}
Json::Json(double value) : _value(new Value{value}) {}
// Without this one, a literal would turn into a bool, as the language prefers that conversion to
// making a string.
Json::Json(const char* text) : Json(std::string(text)) {}
Json::Json(std::string_view text) : Json(std::string(text)) {}
Json::Json(std::string text) : _value(new Value{std::move(text)}) {}
Json::Json(List elements) : _value(new Value{std::move(elements)}) {}
Json::Json(Object members) : _value(new Value{std::move(members)}) {}
// Copies the whole tree, so two values never share a part.
Json::Json(const Json& other) : _value(other._value ? new Value(*other._value) : nullptr) {}
Json::Json(Json&& other) noexcept = default;
// Takes its argument by value, so the copy exists before the old tree goes. That makes it possible
// to assign a value a part of itself, as in json = json["a"].
Json& Json::operator=(Json other) noexcept {
  std::swap(_value, other._value);
  return *this;
}
Json::~Json() = default;

Json::Json(const JsonNode& node) {
  switch (node.kind) {
    case Kind::Null:
      break;
    case Kind::True:
      *this = true;
      break;
    case Kind::False:
      *this = false;
      break;
    case Kind::Integer:
      *this = node.integer;
      break;
    // The fallback counts for a number beyond the range of a double, such as 1e999. value_or gives
    // a double, so the result is held as 0.0 and not as an integer.
    case Kind::Number:
      *this = ReadNumber(node).value_or(0);
      break;
    case Kind::Text:
      *this = node.Text();
      break;
    case Kind::List: {
      auto& elements = MakeList();
      elements.reserve(node.size);
      // Next steps over whatever an element contains, so the loop meets direct elements only; the
      // constructor calls itself for the deeper ones.
      for (auto* each = node.First(); each != node.Next(); each = each->Next()) elements.emplace_back(*each);
      break;
    }
    case Kind::Object: {
      auto& members = MakeObject();
      // Keys and values take turns. For {"a":[1,2],"b":3} the nodes after the object are "a", the
      // list, 1, 2, "b" and 3: the value after "a" is the list, and its Next is "b".
      for (auto* key = node.First(); key != node.Next(); key = key->Next()->Next()) {
        members[std::string(key->Text())] = Json(*key->Next());
      }
      break;
    }
  }
}

std::optional<Json> Json::Parse(std::string_view json) {
  JsonDocument document(json);
  // A text that says null gives a Json that is null, which is not the same as the empty optional
  // of a broken text.
  return document.IsBroken() ? std::nullopt : std::optional<Json>(document.Root());
}

std::string Json::Write() const {
  std::string json;
  AppendJson(json, *this);
  return json;
}

bool Json::IsNull() const {
  return !_value;
}
bool Json::IsText() const {
  return Value::In<std::string>(_value);
}
bool Json::IsList() const {
  return Value::In<List>(_value);
}
bool Json::IsObject() const {
  return Value::In<Object>(_value);
}
bool Json::operator==(const Json& other) const {
  // Two nulls are equal, and a null equals nothing else. Otherwise the kinds must match too: the
  // integer 1 is not equal to the double 1.0.
  return _value && other._value ? _value->held == other._value->held : !_value == !other._value;
}

std::string Json::Text() const {
  if (auto* text = Value::In<std::string>(_value)) return *text;
  return IsNull() ? "" : Write();
}
std::int64_t Json::Int() const {
  if (auto* value = Value::In<std::int64_t>(_value)) return *value;
  // A double of 2.6 goes through the text "2.6" and becomes 3. What is no number is tried as a
  // flag, so true, or the text "true", gives 1 and "abc" gives 0.
  return ReadWhole(NodeOf(Text(), Kind::Text)).value_or(Bool());
}
double Json::Number() const {
  if (auto* value = Value::In<double>(_value)) return *value;
  // An integer also takes the way through its text: 5 becomes "5" and then 5.0.
  return ReadNumber(NodeOf(Text(), Kind::Text)).value_or(Bool());
}
bool Json::Bool() const {
  if (auto* value = Value::In<bool>(_value)) return *value;
  return ReadBool(NodeOf(Text(), Kind::Text)).value_or(false);
}

std::size_t Json::Size() const {
  // A plain value or null has no elements either, so its size is 0.
  return IsObject() ? Members().size() : Elements().size();
}
const Json& Json::operator[](std::string_view key) const {
  // A lasting null to refer to. It can be looked into as well, so json["a"]["b"] works when there
  // is no "a".
  static const Json none;
  auto found = Members().find(std::string(key));
  return found == Members().end() ? none : found->second;
}
const Json& Json::operator[](std::size_t index) const {
  static const Json none;
  return index < Elements().size() ? Elements()[index] : none;
}
const Json::List& Json::Elements() const {
  static const List none;
  auto* elements = Value::In<List>(_value);
  return elements ? *elements : none;
}
const Json::Object& Json::Members() const {
  static const Object none;
  auto* members = Value::In<Object>(_value);
  return members ? *members : none;
}
Json::List& Json::MakeList() {
  return Value::Make<List>(_value);
}
Json::Object& Json::MakeObject() {
  return Value::Make<Object>(_value);
}

// Copies stretches that need no change in one go. start is the first byte not yet written, while i
// runs ahead to the next one that needs an escape. For a"b the stretch a is written, then the
// escaped quote, and b follows after the loop.
void AppendJson(std::string& json, std::string_view text) {
  json += '"';
  size_t start = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    // Unsigned, since a byte from 0x80 on would be negative where char is signed, and would be
    // taken for a control character.
    auto letter = static_cast<unsigned char>(text[i]);
    if (letter >= 0x20 && letter < 0x80 && letter != '"' && letter != '\\') continue;
    if (size_t length = letter < 0x80 ? 0 : LetterBytes(text.substr(i)); length > 0) {
      // One less than the letter's length, as the loop adds the last step itself.
      i += length - 1;
      continue;
    }
    json += text.substr(start, i - start);
    start = i + 1;
    switch (letter) {
      case '"':
        json += "\\\"";
        break;
      case '\\':
        json += "\\\\";
        break;
      case '\n':
        json += "\\n";
        break;
      case '\r':
        json += "\\r";
        break;
      case '\t':
        json += "\\t";
        break;
      default:  // a byte of no letter would make the whole text unreadable
        json += fmt::format("\\u{:04x}", letter < 0x20 ? letter : 0xFFFD);
    }
  }
  json += text.substr(start);
  json += '"';
}

void AppendJson(std::string& json, std::int64_t value) {
  // The longest value, -9223372036854775808, has 20 characters, so to_chars always finds room. It
  // writes no end mark, which is why its end pointer is used.
  char buffer[24];
  json.append(buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr);
}
void AppendJson(std::string& json, bool value) {
  json += value ? "true" : "false";
}
void AppendJson(std::string& json, double value) {
  AppendFloat(json, value);
}
void AppendJson(std::string& json, float value) {
  AppendFloat(json, value);
}

void AppendJson(std::string& json, const JsonNode& node) {
  switch (node.kind) {
    case Kind::Null:
      json += "null";
      return;
    case Kind::True:
      json += "true";
      return;
    case Kind::False:
      json += "false";
      return;
    case Kind::Integer:
      AppendJson(json, node.integer);
      return;
    case Kind::Number:
      // The characters as they came, so no digit is lost: 1.10 stays 1.10, and a number too long
      // for 64 bits stays whole.
      json += node.Text();
      return;
    case Kind::Text:
      AppendJson(json, node.Text());
      return;
    case Kind::List:
    case Kind::Object:
      break;
  }
  bool isObject = node.kind == Kind::Object;
  json += isObject ? '{' : '[';
  // In an object each pass starts at a key and moves on to its value inside the body. An empty
  // container takes one node, so First equals Next and only the brackets are written.
  for (auto* each = node.First(); each != node.Next(); each = each->Next()) {
    if (each != node.First()) json += ',';
    AppendJson(json, *each);
    if (!isObject) continue;
    json += ':';
    each = each->Next();
    AppendJson(json, *each);
  }
  json += isObject ? '}' : ']';
}

void AppendJson(std::string& json, const Json& value) {
  auto appendAll = [&](const auto& entries, char open, char close, auto append) {
    json += open;
    for (const auto& entry : entries) {
      // Finds the first entry by its address, which works because the loop refers to the entries
      // themselves and doesn't copy them.
      if (&entry != &entries.front()) json += ',';
      append(entry);
    }
    json += close;
  };
  if (value.IsNull()) {
    json += "null";
  } else if (value.IsList()) {
    appendAll(value.Elements(), '[', ']', [&](const Json& element) { AppendJson(json, element); });
  } else if (value.IsObject()) {
    appendAll(value.Members(), '{', '}', [&](const auto& member) {
      AppendJson(json, std::string_view(member.first));
      json += ':';
      AppendJson(json, member.second);
    });
  } else {
    std::visit(
        [&](const auto& plain) {
          using Plain = std::remove_cvref_t<decltype(plain)>;
          // A string converts to a string_view as well as to a Json, so the call has to say which
          // is meant. Lists and objects do nothing here; they were dealt with above, but visit
          // must compile for each kind.
          if constexpr (std::is_same_v<Plain, std::string>)
            AppendJson(json, std::string_view(plain));
          else if constexpr (std::is_arithmetic_v<Plain>)
            AppendJson(json, plain);
        },
        value._value->held);
  }
}

std::optional<std::int64_t> ReadWhole(const JsonNode& node) {
  if (node.kind == Kind::Integer) return node.integer;
  if (node.kind == Kind::True || node.kind == Kind::False) return node.kind == Kind::True;
  if (node.kind != Kind::Number && node.kind != Kind::Text) return {};
  auto value = Decimal::Parse(node.Text());
  if (!value) return {};
  // Rounded before the comparison, so the limits are tested on the very number that is converted.
  // 9223372036854775808 is one too many and gives none.
  auto whole = value->Round();
  constexpr auto limits = std::numeric_limits<std::int64_t>();
  if (whole < Decimal(limits.min()) || whole > Decimal(limits.max())) return {};
  return whole.ToInt64();
}

std::optional<double> ReadNumber(const JsonNode& node) {
  if (node.kind == Kind::Integer) return static_cast<double>(node.integer);
  if (node.kind != Kind::Number && node.kind != Kind::Text) return {};
  auto text = node.Text();
  double value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // The whole text must be a number, so "12px" gives none. from_chars also accepts words such as
  // "inf" and "nan", which the last test turns away.
  if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(value)) return {};
  return value;
}

std::optional<bool> ReadBool(const JsonNode& node) {
  if (node.kind == Kind::True || node.kind == Kind::False) return node.kind == Kind::True;
  if (node.kind == Kind::Integer) return node.integer != 0;
  if (node.kind != Kind::Text) return {};
  auto text = node.Text();
  auto is = [&](std::string_view word) {
    // The text has no end mark of its own, so the sizes must agree before the characters are
    // compared.
    return text.size() == word.size() && strncasecmp(text.data(), word.data(), word.size()) == 0;
  };
  if (is("true") || is("1")) return true;
  if (is("false") || is("0")) return false;
  return {};
}

std::optional<std::string> ReadText(const JsonNode& node) {
  if (node.kind == Kind::Null) return "";
  // Must come before AppendJson, which would add quotes and escapes. An integer 5 goes on and
  // comes out as "5".
  if (node.kind == Kind::Text) return std::string(node.Text());
  if (node.IsContainer()) return {};
  std::string text;
  AppendJson(text, node);
  return text;
}

}  // namespace engine
