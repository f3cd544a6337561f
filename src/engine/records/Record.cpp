/*
 * Fills C++ records from parsed JSON and writes them back, guided by tables of members.
 * Registration only stores a type's functions; TableOf builds the table at first use, collecting
 * bases, members and options and then hashing the keys. ReadJson parses the whole text before
 * ReadValue and ReadMembers walk its nodes and hand each value to the function in the member's
 * ValueType. A failing function leaves its reason in the reader, and the record around it reports
 * it. Writing follows the same tables in field order. The registry and the error handler are
 * shared by the whole program.
 */
#include "engine/records/Record.h"

#include <strings.h>

#include <typeindex>

#include "engine/basics/Console.h"

namespace engine {
namespace {

using Kind = JsonNode::Kind;

struct Registry {
  std::unordered_map<std::type_index, RecordType*> types;
  RecordErrorHandler onError;
};
// Created at the first call, so that registrations made while static variables are being set up
// find it ready.
Registry& Known() {
  static Registry registry;
  return registry;
}

// Indexed by the number of JsonNode::Kind, so both must keep the same order.
constexpr const char* KindNames[] = {"null",     "false",  "true",   "a whole number",
                                     "a number", "a text", "a list", "an object"};

constexpr std::size_t None = -1;

// The same for keys that differ in case only.
std::size_t HashOf(std::string_view key) {
  // Setting bit 0x20 makes A to Z equal to a to z; a few other characters fall together as well,
  // which only costs a collision, since Find compares the texts. The final shift mixes higher bits
  // into the low ones, as the slot is taken modulo a power of two.
  std::size_t hash = key.size();
  for (char letter : key) hash = hash * 31 + static_cast<unsigned char>(letter | 0x20);
  return hash ^ hash >> 15;
}

// What the object really is, and where it starts: a record may be held by one of its bases.
std::pair<RecordType*, const void*> LookInto(RecordType& type, const void* record) {
  // Without lookInto the declared type is all that is known. Otherwise the object's own type
  // decides, and its start is returned with it, because field offsets count from there and not
  // from the base. An unregistered actual type falls back to the known part, so its further
  // members are neither read nor written.
  if (!type.lookInto) return {&type, record};
  auto [actual, start] = type.lookInto(record);
  if (*actual == *type.type) return {&type, record};
  auto found = Known().types.find(*actual);
  if (found != Known().types.end()) return {found->second, start};
  Console::Error("REGISTER_RECORD({}) is missing; only its part {} is used", TypeName(*actual), TypeName(*type.type));
  return {&type, record};
}

const ValueType& InnermostType(const ValueType& type) {
  return type.element ? InnermostType(*type.element) : type;
}
// A record that may be absent: then its JSON can be kept instead.
bool IsPart(const ValueType& type) {
  return type.record && type.isAbsent;
}

// A list in a list is a grid, whose places are counted.
bool HasGaps(const JsonNode& list) {
  // One inner list is enough to keep all nulls: [[1], null] has no gaps, [null, {}] has one.
  bool hasNulls = false;
  for (auto* each = list.First(); each != list.Next(); each = each->Next()) {
    if (each->kind == Kind::List) return false;
    hasNulls |= each->IsNull();
  }
  return hasNulls;
}
std::vector<JsonNode> WithoutGaps(const JsonNode& list) {
  // Nodes lie in one row, a list directly before its contents, and length counts the node itself
  // with everything inside. For [null, {"coins": 1}, null] length is 6: the list, two nulls, and
  // three nodes for the object, its key and its value. Four nodes are kept, so size falls by 6 -
  // 4, from 3 to 1.
  std::vector<JsonNode> kept{list};
  for (auto* each = list.First(); each != list.Next(); each = each->Next())
    if (!each->IsNull()) kept.insert(kept.end(), each, each->Next());
  kept.front().size -= static_cast<std::uint32_t>(list.length - kept.size());  // a null is one node
  kept.front().length = kept.size();
  return kept;
}

// An empty place in a list of records is passed over: it would end the work of everybody who goes through the list.
bool ReadValue(RecordReader& reader, const ValueType& type, const JsonNode& node, void* value) {
  auto& inside = InnermostType(type);
  bool isOfRecords = type.element && (inside.record || &inside == &ValueTypeOf<Json>::type);
  // The shortened copy is a temporary that lasts until this statement ends, long enough for the
  // reading. ReadElements calls type.read directly, so nulls in the rows of a grid stay.
  return isOfRecords && node.kind == Kind::List && HasGaps(node) ? type.read(reader, WithoutGaps(node).front(), value)
                                                                 : type.read(reader, node, value);
}

template <class T, auto Parse>
bool ReadPlain(RecordReader& reader, const JsonNode& node, void* value, const char* wanted) {
  // The member is written only after a successful parse, so a refused value leaves the default
  // standing.
  auto read = Parse(node);
  if (!read) return reader.Wants(wanted, node);
  *static_cast<T*>(value) = static_cast<T>(*read);
  return true;
}

template <class T>
std::optional<T> ParseText(const JsonNode& node) {
  return node.kind == Kind::Text ? T::Parse(node.Text()) : std::nullopt;
}

std::optional<int> ReadInt(const JsonNode& node) {
  auto read = ReadWhole(node);
  return read && std::in_range<int>(*read) ? std::optional(static_cast<int>(*read)) : std::nullopt;
}
// The range is checked before the cast: 1e39 is refused rather than turned into infinity.
std::optional<float> ReadFloat(const JsonNode& node) {
  auto read = ReadNumber(node);
  return read && std::abs(*read) <= std::numeric_limits<float>::max() ? std::optional(static_cast<float>(*read))
                                                                      : std::nullopt;
}
// A fraction is parsed from its digits, not from a double, so 1.50 keeps its last zero.
std::optional<Decimal> ReadDecimal(const JsonNode& node) {
  if (node.kind == Kind::Integer) return Decimal(node.integer);
  return node.kind == Kind::Number || node.kind == Kind::Text ? Decimal::Parse(node.Text()) : std::nullopt;
}

template <class T>
void WritePlain(std::string& json, const void* value) {
  AppendJson(json, *static_cast<const T*>(value));
}
template <class T>
void WriteAsText(std::string& json, const void* value) {
  AppendJson(json, std::string_view(static_cast<const T*>(value)->ToText()));
}

}  // namespace

// ---- The plain types ----

#define READ(Type, parse, wanted)                               \
  [](RecordReader& reader, const JsonNode& node, void* value) { \
    return ReadPlain<Type, parse>(reader, node, value, wanted); \
  }

const ValueType ValueTypeOf<bool>::type{READ(bool, ReadBool, "true or false"), WritePlain<bool>};
const ValueType ValueTypeOf<int>::type{
    READ(int, ReadInt, "a whole number of 32 bits"),
    [](std::string& json, const void* value) { AppendJson(json, std::int64_t{*static_cast<const int*>(value)}); }};
const ValueType ValueTypeOf<std::int64_t>::type{READ(std::int64_t, ReadWhole, "a whole number"),
                                                WritePlain<std::int64_t>};
const ValueType ValueTypeOf<float>::type{READ(float, ReadFloat, "a number"), WritePlain<float>};
const ValueType ValueTypeOf<double>::type{READ(double, ReadNumber, "a number"), WritePlain<double>};
const ValueType ValueTypeOf<Guid>::type{READ(Guid, ParseText<Guid>, "an id"), WriteAsText<Guid>};
const ValueType ValueTypeOf<DateTime>::type{READ(DateTime, ParseText<DateTime>, "a date"), WriteAsText<DateTime>};
const ValueType ValueTypeOf<Decimal>::type{
    READ(Decimal, ReadDecimal, "a number"),
    [](std::string& json, const void* value) { json += static_cast<const Decimal*>(value)->ToText(); }};
const ValueType ValueTypeOf<std::string>::type{
    [](RecordReader& reader, const JsonNode& node, void* value) {
      auto& text = *static_cast<std::string*>(value);
      if (node.kind == Kind::Text) {
        text = node.Text();
        return true;
      }
      auto read = ReadText(node);
      if (read) text = std::move(*read);
      return read || reader.Wants("a text", node);
    },
    [](std::string& json, const void* value) {
      AppendJson(json, std::string_view(*static_cast<const std::string*>(value)));
    },
    [](const void* value) { return static_cast<const std::string*>(value)->empty(); }};
const ValueType ValueTypeOf<Json>::type{[](RecordReader&, const JsonNode& node, void* value) {
                                          *static_cast<Json*>(value) = Json(node);
                                          return true;
                                        },
                                        WritePlain<Json>,
                                        [](const void* value) { return static_cast<const Json*>(value)->IsNull(); }};
const ValueType ValueTypeOf<std::vector<bool>>::type{
    [](RecordReader& reader, const JsonNode& node, void* value) {
      // A std::vector<bool> packs its flags and has no bool to point at, so the elements are read
      // into an array first. A bad element returns before assign and the old flags stay; a null
      // assigns an empty range and clears them.
      auto flags = std::make_unique<bool[]>(node.kind == Kind::List ? node.size : 0);
      if (!reader.ReadElements(ValueTypeOf<bool>::type, node, flags.get(), sizeof(bool))) return false;
      static_cast<std::vector<bool>*>(value)->assign(flags.get(), flags.get() + (node.IsNull() ? 0 : node.size));
      return true;
    },
    [](std::string& json, const void* value) {
      char before = '[';
      for (bool flag : *static_cast<const std::vector<bool>*>(value)) {
        json += std::exchange(before, ',');
        AppendJson(json, flag);
      }
      json += before == '[' ? "[]" : "]";
    }};
#undef READ

// ---- The table ----

void RecordTable::Add(const char* name, std::size_t offset, const ValueType& type) {
  // A member hides the one of the same name that a base has.
  std::erase_if(_fields, [&](const Field& field) { return field.name == name; });
  _fields.push_back({name, name, &type, offset});
}

// Copies the base's finished fields with their options, so a key or a Required set there holds in
// the derived record too. Offsets add up: a base at 16 whose own base lies at 8 gives 24. Bases
// must be added before the record's own members, as Add only hides fields that are already there.
void RecordTable::AddBase(RecordType& base, std::size_t offset) {
  if (!base.type) {
    _mistakes.push_back("a base has no REGISTER_RECORD");
    return;
  }
  const auto& table = TableOf(base);
  _bases.emplace_back(&base, offset);
  for (const auto& [each, inside] : table._bases) _bases.emplace_back(each, offset + inside);
  for (auto field : table._fields) {
    field.offset += offset;
    _fields.push_back(std::move(field));
  }
  // Keys past the number of fields are the AlsoReadAs ones. They are passed on by member name,
  // since the field's index may differ in this table.
  for (std::size_t i = table._fields.size(); i < table._keys.size(); ++i) {
    _secondKeys.emplace_back(table._fields[table._keys[i].field].name, table._keys[i].text);
  }
}

std::optional<std::size_t> RecordTable::OffsetOf(const RecordType& base) const {
  for (const auto& [each, offset] : _bases) {
    if (each == &base) return offset;
  }
  return {};
}

void RecordTable::Apply(const RecordOption& option) {
  for (const char* name : option.members) {
    auto field = std::find_if(_fields.begin(), _fields.end(), [&](const Field& each) { return each.name == name; });
    if (field == _fields.end()) {
      _mistakes.push_back(fmt::format("an option names {}, which is no member", name));
      continue;
    }
    switch (option.kind) {
      case RecordOption::Kind::Required:
        field->isRequired = true;
        break;
      case RecordOption::Kind::LeftOutWhenAbsent:
        field->isLeftOutWhenAbsent = true;
        break;
      case RecordOption::Kind::NeverWritten:
        field->isWritten = false;
        break;
      case RecordOption::Kind::NeverRead:
        field->isRead = false;
        break;
      case RecordOption::Kind::Named:
        field->key = option.key;
        break;
      case RecordOption::Kind::AlsoReadAs:
        _secondKeys.emplace_back(name, option.key);
        break;
    }
  }
}

// Options come first because the keys copy what they set. Then key i belongs to field i, which
// Find's guess and AddBase rely on, and the second keys follow behind.
void RecordTable::Finish(const std::vector<RecordOption>& options) {
  for (const auto& option : options) Apply(option);
  for (std::size_t i = 0; i < _fields.size(); ++i) {
    _keys.push_back({_fields[i].key, i});
    _hasRequired |= _fields[i].isRequired;
  }
  for (const auto& [name, key] : _secondKeys) {
    auto field = std::find_if(_fields.begin(), _fields.end(), [&](const Field& each) { return each.name == name; });
    _keys.push_back({key, static_cast<std::size_t>(field - _fields.begin())});
  }
  // At least twice as many slots as keys leaves free ones, and a free slot is what ends a search.
  // With 26 keys the size doubles from 4 to 64. A slot holds the key's index plus one, so that 0
  // can mean free.
  std::size_t size = 4;
  while (size < _keys.size() * 2) size *= 2;
  _slots.assign(size, 0);
  for (std::size_t i = 0; i < _keys.size(); ++i) {
    auto slot = HashOf(_keys[i].text) % size;
    while (_slots[slot]) slot = (slot + 1) % size;
    _slots[slot] = static_cast<std::uint16_t>(i + 1);
  }
}

// Keys mostly come in the order of the members, so the guess is usually right.
std::size_t RecordTable::Find(std::string_view key, std::size_t guess) const {
  if (guess < _fields.size() && _keys[guess].text == key) return guess;
  std::size_t inAnyCase = None;
  for (auto slot = HashOf(key) % _slots.size(); _slots[slot]; slot = (slot + 1) % _slots.size()) {
    const auto& candidate = _keys[_slots[slot] - 1u];
    if (candidate.text.size() != key.size()) continue;
    if (candidate.text == key) return candidate.field;
    // Only remembered: a key that matches exactly may still follow in a later slot, and it goes
    // first.
    if (strncasecmp(candidate.text.data(), key.data(), key.size()) == 0) inAnyCase = candidate.field;
  }
  return inAnyCase;
}

// Built late, because static registrations in different files have no fixed order and a base may
// be registered after its derived record. The type must be registered, which callers check
// beforehand. Mistakes are logged once, when the table is made.
const RecordTable& TableOf(RecordType& type) {
  if (!type.table) {
    auto table = std::make_unique<RecordTable>();
    type.addMembers(*table);
    table->Finish(type.options());
    for (const auto& mistake : table->_mistakes) Console::Error("The record {}: {}", TypeName(*type.type), mistake);
    type.table = table.release();  // lives as long as the program
  }
  return *type.table;
}

bool RegisterRecord(RecordType& slot, const RecordType& type) {
  slot = type;
  Known().types[*type.type] = &slot;
  return true;
}

std::vector<std::string> FindRecordMistakes() {
  std::vector<std::string> mistakes;
  for (auto& [index, type] : Known().types) {
    const auto& table = TableOf(*type);
    auto name = TypeName(*type->type);
    for (const auto& mistake : table._mistakes) mistakes.push_back(name + ": " + mistake);
    for (const auto& field : table._fields) {
      const auto& inside = InnermostType(*field.type);
      // Parts that may be absent are left to FindUnknownParts, since they can keep their JSON
      // instead.
      bool isMissing = inside.record && !inside.record->type && !IsPart(inside);
      if (isMissing) mistakes.push_back(name + ": the type of " + field.name + " has no REGISTER_RECORD");
    }
  }
  std::sort(mistakes.begin(), mistakes.end());
  return mistakes;
}

std::vector<std::string> FindUnknownParts() {
  std::vector<std::string> parts;
  for (auto& [index, type] : Known().types) {
    for (const auto& field : TableOf(*type)._fields) {
      const auto& inside = InnermostType(*field.type);
      if (IsPart(inside) && !inside.record->type) parts.push_back(TypeName(*type->type) + "." + field.name);
    }
  }
  std::sort(parts.begin(), parts.end());
  return parts;
}

// ---- Reading and writing ----

std::string RecordError::ToText() const {
  return record + (member.empty() ? "" : ".") + member + " " + reason;
}
void SetRecordErrorHandler(RecordErrorHandler handler) {
  Known().onError = std::move(handler);
}

// Only keeps the reason, naming kinds and not the value, and returns false so that a read function
// can return its result directly.
bool RecordReader::Wants(const char* wanted, const JsonNode& found) {
  _reason = fmt::format("wants {}, not {}", wanted, KindNames[static_cast<std::size_t>(found.kind)]);
  return false;
}

// The reader's own handler goes first, then the program's, then the console. The program's handler
// is copied, so it may replace itself while it runs.
void RecordReader::Report(const std::type_info& record, std::string_view member, std::string reason) {
  RecordError error{TypeName(record), std::string(member), std::move(reason)};
  if (_onError) {
    _onError(error);
  } else if (auto onError = Known().onError) {
    onError(error);
  } else {
    Console::Warning("{}", error.ToText());
  }
}

// False means that the node as a whole was unusable; bad members are reported one by one and still
// give true. A null leaves the record as it is.
bool RecordReader::ReadMembers(RecordType& known, const JsonNode& node, void* knownRecord) {
  if (node.IsNull()) return true;
  if (node.kind != Kind::Object) return Wants("an object", node);
  if (!known.type) return Wants("a type with REGISTER_RECORD", node);
  auto [type, record] = LookInto(known, knownRecord);
  const auto& table = TableOf(*type);

  std::vector<bool> found(table._hasRequired ? table._fields.size() : 0);
  std::size_t guess = 0;
  // Keys and values alternate as neighbouring nodes, so the node after a value is the next key. A
  // key that comes twice is read twice, in turn.
  for (auto* key = node.First(); key != node.Next();) {
    const auto* value = key->Next();
    auto index = table.Find(key->Text(), guess);
    key = value->Next();
    if (index == None) continue;
    guess = index + 1;
    const auto& field = table._fields[index];
    if (!field.isRead || (field.isRequired && value->IsNull())) continue;
    // Set before reading, so a value of the wrong kind is reported once and not as missing too. A
    // null never gets here and counts as missing.
    if (field.isRequired) found[index] = true;
    auto* member = static_cast<char*>(const_cast<void*>(record)) + field.offset;
    if (!ReadValue(*this, *field.type, *value, member)) Report(*type->type, field.name, std::exchange(_reason, {}));
  }
  for (std::size_t i = 0; i < found.size(); ++i) {
    if (table._fields[i].isRequired && !found[i])
      Report(*type->type, table._fields[i].name, "is required, but missing");
  }
  return true;
}

bool RecordReader::ReadPart(RecordType& type, const JsonNode& node, SharedPart& part) {
  part._unread = nullptr;
  if (node.IsNull()) {
    part._record = nullptr;
    return true;
  }
  if (!type.type) {
    // Kept as text, which WritePart puts back into the JSON.
    std::string json;
    AppendJson(json, node);
    part._record = nullptr;
    part._unread = std::make_shared<std::string>(std::move(json));
    return true;
  }
  if (node.kind != Kind::Object) return Wants("an object", node);
  if (!part._record) {
    if (!type.make) return Wants("a type with a plain constructor", node);
    part._record = type.make();
  }
  return ReadMembers(type, node, part._record.get());
}

// The caller must provide room for list.size elements at first, size bytes apart. The first bad
// one ends the work with those before it already written, so a caller that wants to keep its old
// values reads into separate storage.
bool RecordReader::ReadElements(const ValueType& type, const JsonNode& list, void* first, std::size_t size) {
  if (list.IsNull()) return true;
  if (list.kind != Kind::List) return Wants("a list", list);
  auto* element = static_cast<char*>(first);
  for (auto* each = list.First(); each != list.Next(); each = each->Next(), element += size) {
    if (!type.read(*this, *each, element)) return false;
  }
  return true;
}

bool ReadJson(std::string_view json, const std::type_info& type, const ValueType& valueType, void* value,
              const RecordErrorHandler& onError) {
  RecordReader reader(onError);
  JsonDocument document(json);
  // The whole text is parsed before a member is touched, so an error at its end changes nothing.
  if (document.IsBroken()) {
    reader.Report(type, {}, "can't be read: " + document.Error());
    return false;
  }
  // ReadMembers and ReadElements take null as success, so it is refused here for the text as a
  // whole.
  bool isRead = document.Root().IsNull() ? reader.Wants("a value", document.Root())
                                         : ReadValue(reader, valueType, document.Root(), value);
  if (!isRead) reader.Report(type, {}, reader.TakeReason());
  return isRead;
}

std::shared_ptr<void> MakeRecord(std::string_view json, RecordType& type, RecordType& base,
                                 const RecordErrorHandler& onError) {
  if (!type.make) throw std::runtime_error("The type of the record is not registered");
  // For the same type this is an optional that holds 0, not an empty one, so the next line throws
  // only when base is not among the type's bases.
  auto offset = &type == &base ? 0 : TableOf(type).OffsetOf(base);
  if (!offset) throw std::runtime_error(TypeName(*type.type) + " is no " + TypeName(*base.type));

  auto record = type.make();
  RecordReader reader(onError);
  JsonDocument document(json);
  if (document.IsBroken()) throw std::runtime_error("The text can't be read: " + document.Error());
  if (document.Root().IsNull() || !reader.ReadMembers(type, document.Root(), record.get()))
    throw std::runtime_error("The text is no object");
  // Shares ownership of the whole record but points at its base, so that the header's
  // static_pointer_cast from void gets the right address. With the base at offset 16 the pointer
  // lies 16 bytes further, and the full record is still what gets destroyed.
  return {record, static_cast<char*>(record.get()) + *offset};
}

void WritePart(std::string& json, RecordType& type, const SharedPart& part) {
  if (part)
    WriteMembers(json, type, part._record.get());
  else
    json += part.UnreadJson() ? *part.UnreadJson() : "null";
}

void WriteElements(std::string& json, const ValueType& type, const void* first, std::size_t count, std::size_t size) {
  json += '[';
  for (std::size_t i = 0; i < count; ++i) {
    if (i > 0) json += ',';
    type.write(json, static_cast<const char*>(first) + i * size);
  }
  json += ']';
}

void WriteMembers(std::string& json, RecordType& known, const void* knownRecord) {
  if (!known.type) {
    Console::Error("A record without REGISTER_RECORD can't be written");
    json += "null";
    return;
  }
  auto [type, record] = LookInto(known, knownRecord);
  char before = '{';
  for (const auto& field : TableOf(*type)._fields) {
    const auto* member = static_cast<const char*>(record) + field.offset;
    if (!field.isWritten) continue;
    // Only types with an absent state can be left out; an int with this option is written anyway.
    if (field.isLeftOutWhenAbsent && field.type->isAbsent && field.type->isAbsent(member)) continue;
    json += std::exchange(before, ',');
    AppendJson(json, std::string_view(field.key));
    json += ':';
    field.type->write(json, member);
  }
  json += before == '{' ? "{}" : "}";
}

}  // namespace engine
