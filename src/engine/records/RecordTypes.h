// How records work: a table for each record, and a pair of functions for each type of member. Include Record.h.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include <boost/describe/bases.hpp>
#include <boost/describe/members.hpp>

#include "engine/basics/DateTime.h"
#include "engine/basics/Decimal.h"
#include "engine/basics/Grid.h"
#include "engine/basics/Guid.h"
#include "engine/basics/OrderedMap.h"
#include "engine/records/EnumNames.h"
#include "engine/records/Json.h"
#include "engine/records/JsonDocument.h"
#include "engine/records/Shared.h"

namespace engine {

// Turns C++ records into JSON and back through tables instead of code for each record.
// RegisterRecord fills recordTypeOf<T> with type-erased functions, and AddMembersOf gives a
// RecordTable the offset and the ValueType of the public members. Reading and writing then work on
// plain addresses: ValueTypeOf<T> handles one value and goes back to RecordReader, WriteMembers or
// WritePart for nested records, so the two sides call each other down the tree. A read that fails
// returns false, with the reason waiting in the RecordReader for TakeReason.
struct RecordError;
struct RecordOption;
using RecordErrorHandler = std::function<void(const RecordError&)>;

class RecordReader;
class RecordTable;

// Known by its address: ValueType and the list of bases point to the slot in recordTypeOf, which
// may be filled after they were made.
struct RecordType {
  const std::type_info* type = nullptr;
  void (*addMembers)(RecordTable&) = nullptr;
  std::vector<RecordOption> (*options)() = nullptr;
  // Null until the type is registered, and also afterwards if it has no default constructor.
  std::shared_ptr<void> (*make)() = nullptr;
  // What an object really is, for records with virtual functions.
  std::pair<const std::type_info*, const void*> (*lookInto)(const void*) = nullptr;
  const RecordTable* table = nullptr;  // made at the first use
};

// Stays empty until REGISTER_RECORD fills it, so a record may have a part that this program knows nothing about.
template <class T>
inline RecordType recordTypeOf;

// A fresh record with its defaults; none when this program knows nothing about the type.
template <class T>
Shared<T> MakePart() {
  auto make = recordTypeOf<T>.make;
  // The void pointer was made by make_shared<T> for the same T, so the cast back is exact, and the
  // control block still knows how to destroy a T.
  return make ? std::static_pointer_cast<T>(make()) : nullptr;
}

// The void pointers must point to exactly the type whose ValueTypeOf holds these functions.
// Nothing checks this at run time.
struct ValueType {
  // False when the node does not fit; the value is then as before.
  bool (*read)(RecordReader& reader, const JsonNode& node, void* value);
  // Appends to json and must leave what is before it alone, since the writers of maps and
  // optionals build their text around it.
  void (*write)(std::string& json, const void* value);
  // Null where a type gives no test, as for Grid and numbers. Optionals, parts, lists and maps
  // give one.
  bool (*isAbsent)(const void* value) = nullptr;
  const RecordType* record = nullptr;  // for a record
  const ValueType* element = nullptr;  // for what holds others
};

template <class T>
constexpr const RecordType* RecordIfAny() {
  // Takes the address alone, which is a constant, so it doesn't matter whether the record is
  // registered yet.
  if constexpr (std::is_class_v<T>)
    return &recordTypeOf<T>;
  else
    return nullptr;
}

class RecordReader {
 public:
  explicit RecordReader(const RecordErrorHandler& onError) : _onError(onError) {}

  // Says why a value can't be read, and is always false.
  bool Wants(const char* wanted, const JsonNode& found);
  bool ReadMembers(RecordType& type, const JsonNode& node, void* record);
  bool ReadPart(RecordType& type, const JsonNode& node, SharedPart& part);
  // Elements lie size bytes apart from first on. The caller has made room for list.size of them if
  // the node is a list and for none otherwise, so another kind of node must write nothing there.
  bool ReadElements(const ValueType& type, const JsonNode& list, void* first, std::size_t size);
  void Report(const std::type_info& record, std::string_view member, std::string reason);
  // Leaves an empty reason behind, so that one failure can't be told again as the reason for the
  // next.
  std::string TakeReason() { return std::exchange(_reason, {}); }

 private:
  // A reference, so the handler must live longer than the reader.
  const RecordErrorHandler& _onError;
  std::string _reason;
};

class RecordTable {
 public:
  template <class Member, class Owner>
  void Add(const char* name, Member Owner::*member);
  void Add(const char* name, std::size_t offset, const ValueType& type);
  void AddBase(RecordType& base, std::size_t offset);
  // The optional tells a base at offset 0, which is usual for the first one, from a type that is
  // no base at all.
  std::optional<std::size_t> OffsetOf(const RecordType& base) const;

 private:
  friend class RecordReader;
  friend void WriteMembers(std::string& json, RecordType& type, const void* record);
  friend const RecordTable& TableOf(RecordType& type);
  friend std::vector<std::string> FindRecordMistakes();
  friend std::vector<std::string> FindUnknownParts();

  struct Field {
    std::string name;  // the member's
    std::string key;   // what it is called in JSON
    // Points to the static type in a ValueTypeOf, which lives as long as the program.
    const ValueType* type;
    std::size_t offset;
    bool isRequired = false, isLeftOutWhenAbsent = false, isWritten = true, isRead = true;
  };
  struct Key {
    std::string text;
    // An index into _fields and not a pointer, so it still holds after that vector has grown.
    std::size_t field;
  };

  void Apply(const RecordOption& option);
  void Finish(const std::vector<RecordOption>& options);
  std::size_t Find(std::string_view key, std::size_t guess) const;

  std::vector<Field> _fields;
  std::vector<Key> _keys;                                         // the fields' own first, then the second ones
  std::vector<std::pair<std::string, std::string>> _secondKeys;   // by the name of the member
  // With 16 bits and the one added, 0 is left for an empty slot and at most 65,535 keys can be
  // named.
  std::vector<std::uint16_t> _slots;                              // a hash table of places in _keys, plus one
  std::vector<std::pair<const RecordType*, std::size_t>> _bases;  // and theirs
  std::vector<std::string> _mistakes;
  bool _hasRequired = false;
};

const RecordTable& TableOf(RecordType& type);
void WriteMembers(std::string& json, RecordType& type, const void* record);
void WritePart(std::string& json, RecordType& type, const SharedPart& part);
void WriteElements(std::string& json, const ValueType& type, const void* first, std::size_t count, std::size_t size);
bool RegisterRecord(RecordType& slot, const RecordType& type);
bool ReadJson(std::string_view json, const std::type_info& type, const ValueType& valueType, void* value,
              const RecordErrorHandler& onError);
std::shared_ptr<void> MakeRecord(std::string_view json, RecordType& type, RecordType& base,
                                 const RecordErrorHandler& onError);

template <class T, class Base>
std::size_t OffsetOfBase() {
  // Mustn't be 0, because a cast of a null pointer stays null and would hide the distance. For a
  // base that lies 16 bytes in, the cast gives 4112, and 4112 - 4096 = 16.
  constexpr std::size_t somewhere = 4096;  // no object is touched
  return reinterpret_cast<std::size_t>(static_cast<Base*>(reinterpret_cast<T*>(somewhere))) - somewhere;
}

template <class T>
void AddMembersOf(RecordTable& table) {
  using namespace boost::describe;
  // The argument is an empty list object that serves to deduce the pack. The fold over the comma
  // runs from left to right, so bases are added in their declared order and before the record's
  // own members.
  [&]<template <class...> class List, class... Base>(List<Base...>) {
    (table.AddBase(recordTypeOf<typename Base::type>, OffsetOfBase<T, typename Base::type>()), ...);
  }(describe_bases<T, mod_public>());
  // Without mod_inherited the list has just the public data members of T itself; inherited ones
  // have to come through AddBase.
  [&]<template <class...> class List, class... Member>(List<Member...>) {
    (table.Add(Member::name, Member::pointer), ...);
  }(describe_members<T, mod_public>());
}

template <class T>
bool RegisterRecord(std::vector<RecordOption> (*options)()) {
  RecordType type{&typeid(T), &AddMembersOf<T>, options};
  // An abstract record, or one without a default constructor, still gets its table. Its make stays
  // null, so MakePart gives none.
  if constexpr (std::is_default_constructible_v<T>) {
    type.make = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
  }
  // The cast to void below compiles for polymorphic types only.
  if constexpr (std::is_polymorphic_v<T>) {
    type.lookInto = [](const void* record) {
      auto* known = static_cast<const T*>(record);
      // Gives the most derived type together with the start of that whole object. Both are needed:
      // when T is a base further in, record points into the middle, while the offsets of the real
      // type count from its start.
      return std::pair(&typeid(*known), dynamic_cast<const void*>(known));
    };
  }
  return RegisterRecord(recordTypeOf<T>, type);
}

// The functions for a type of member. Specialise it for another type that travels as one value.
template <class T>
struct ValueTypeOf {
  // A class without a specialisation is taken for a record and compiles, registered or not. Other
  // types, such as raw pointers, stop here.
  static_assert(std::is_class_v<T> || std::is_enum_v<T> || std::is_integral_v<T>, "This type has no JSON form");

  static bool Read(RecordReader& reader, const JsonNode& node, void* value) {
    if constexpr (std::is_enum_v<T>) {
      // A text is looked up among the names first. If that finds nothing, or the node is no text,
      // ReadWhole tries it as a number, which needn't belong to a named value.
      auto number = node.kind == JsonNode::Kind::Text ? NumberOfName(node.Text()) : std::nullopt;
      if (!number) number = ReadWhole(node);
      if (!number) return reader.Wants("one of its values", node);
      *static_cast<T*>(value) = static_cast<T>(*number);
      return true;
    } else if constexpr (std::is_integral_v<T>) {
      auto number = ReadWhole(node);
      // Checks before the cast, which would wrap: 300 for an 8-bit unsigned member is refused and
      // doesn't become 44.
      if (!number || !std::in_range<T>(*number)) return reader.Wants("a whole number in its range", node);
      *static_cast<T*>(value) = static_cast<T>(*number);
      return true;
    } else {
      return reader.ReadMembers(recordTypeOf<T>, node, value);
    }
  }
  static void Write(std::string& json, const void* value) {
    // Enumerations go out as numbers, though Read takes their names too.
    if constexpr (std::is_class_v<T>)
      WriteMembers(json, recordTypeOf<T>, value);
    else
      AppendJson(json, static_cast<std::int64_t>(*static_cast<const T*>(value)));
  }
  static std::optional<std::int64_t> NumberOfName(std::string_view name) {
    // An enumeration that isn't described has no names to search, so just its numbers can be read.
    if constexpr (boost::describe::has_describe_enumerators<T>::value)
      return FindEnumValue(EnumNamesOf<T>(), name);
    else
      return {};
  }
  static constexpr ValueType type{&Read, &Write, nullptr, RecordIfAny<T>()};
};

// Defined once for everybody.
#define ENGINE_PLAIN_VALUE(Type) \
  template <>                    \
  struct ValueTypeOf<Type> {     \
    static const ValueType type; \
  }
ENGINE_PLAIN_VALUE(bool);
ENGINE_PLAIN_VALUE(int);
ENGINE_PLAIN_VALUE(std::int64_t);
ENGINE_PLAIN_VALUE(float);
ENGINE_PLAIN_VALUE(double);
// Without its own entry a string, being a class, would be taken for a record.
ENGINE_PLAIN_VALUE(std::string);
ENGINE_PLAIN_VALUE(Guid);
ENGINE_PLAIN_VALUE(DateTime);
ENGINE_PLAIN_VALUE(Decimal);
ENGINE_PLAIN_VALUE(Json);
// This vector packs its bits and has no data() to give, so the general list below can't serve it.
ENGINE_PLAIN_VALUE(std::vector<bool>);
#undef ENGINE_PLAIN_VALUE

template <class T>
struct ValueTypeOf<std::optional<T>> {
  static bool Read(RecordReader& reader, const JsonNode& node, void* value) {
    auto& held = *static_cast<std::optional<T>*>(value);
    // An empty text means no value, except for a string, where it is a value: "" empties an
    // optional<int> but is stored in an optional<std::string>.
    bool isEmptyText = node.kind == JsonNode::Kind::Text && node.size == 0 && !std::is_same_v<T, std::string>;
    if (node.IsNull() || isEmptyText) {
      held.reset();
      return true;
    }
    // Reads over the value that is there, so it starts from its present state and not from a
    // default T.
    if (held) return ValueTypeOf<T>::type.read(reader, node, &*held);
    // Read aside first, so that a failure leaves the optional empty instead of holding a default.
    T read{};
    if (!ValueTypeOf<T>::type.read(reader, node, &read)) return false;
    held = std::move(read);
    return true;
  }
  static void Write(std::string& json, const void* value) {
    auto& held = *static_cast<const std::optional<T>*>(value);
    if (held)
      ValueTypeOf<T>::type.write(json, &*held);
    else
      json += "null";
  }
  static bool IsAbsent(const void* value) { return !*static_cast<const std::optional<T>*>(value); }
  static constexpr ValueType type{&Read, &Write, &IsAbsent, nullptr, &ValueTypeOf<T>::type};
};

template <class T>
struct ValueTypeOf<Shared<T>> {
  static bool Read(RecordReader& reader, const JsonNode& node, void* value) {
    // The cast must name Shared<T>, the type the address was taken from; from there it converts to
    // the SharedPart that ReadPart wants. The slot is passed even when it is empty.
    return reader.ReadPart(recordTypeOf<T>, node, *static_cast<Shared<T>*>(value));
  }
  static void Write(std::string& json, const void* value) {
    WritePart(json, recordTypeOf<T>, *static_cast<const Shared<T>*>(value));
  }
  static bool IsAbsent(const void* value) { return !*static_cast<const Shared<T>*>(value); }
  static constexpr ValueType type{&Read, &Write, &IsAbsent, &recordTypeOf<T>};
};
template <class T>
struct ValueTypeOf<std::shared_ptr<T>> {
  static bool Read(RecordReader& reader, const JsonNode& node, void* value) {
    auto& held = *static_cast<std::shared_ptr<T>*>(value);
    // Shares the present record without copying it. The member's own pointer changes after a
    // success only.
    Shared<T> part(held);
    if (!reader.ReadPart(recordTypeOf<T>, node, part)) return false;
    // Takes over just the pointer, as a shared_ptr has no place for unread JSON. A member that
    // must keep it has to be a Shared.
    held = part.Pointer();
    return true;
  }
  static void Write(std::string& json, const void* value) {
    WritePart(json, recordTypeOf<T>, Shared<T>(*static_cast<const std::shared_ptr<T>*>(value)));
  }
  static bool IsAbsent(const void* value) { return !*static_cast<const std::shared_ptr<T>*>(value); }
  static constexpr ValueType type{&Read, &Write, &IsAbsent, &recordTypeOf<T>};
};

// A list with an element that can't be read is no list: the places of the others may mean something.
template <class T>
struct ValueTypeOf<std::vector<T>> {
  static bool Read(RecordReader& reader, const JsonNode& node, void* value) {
    // Has its full size from the start, because ReadElements gets a bare address and can't make
    // the list grow. It is read aside, so a failure keeps the old list.
    std::vector<T> read(node.kind == JsonNode::Kind::List ? node.size : 0);
    if (!reader.ReadElements(ValueTypeOf<T>::type, node, read.data(), sizeof(T))) return false;
    *static_cast<std::vector<T>*>(value) = std::move(read);
    return true;
  }
  static void Write(std::string& json, const void* value) {
    auto& list = *static_cast<const std::vector<T>*>(value);
    WriteElements(json, ValueTypeOf<T>::type, list.data(), list.size(), sizeof(T));
  }
  static bool IsAbsent(const void* value) { return static_cast<const std::vector<T>*>(value)->empty(); }
  static constexpr ValueType type{&Read, &Write, &IsAbsent, nullptr, &ValueTypeOf<T>::type};
};

// Keys are texts, numbers, ids or values of an enumeration.
template <class Map>
struct MapValue {
  using Key = typename Map::key_type;
  using Value = typename Map::mapped_type;

  static bool Read(RecordReader& reader, const JsonNode& node, void* value) {
    // Filled aside and moved in at the end: success replaces all old entries, failure keeps them,
    // and null gives an empty map.
    Map read;
    if (!node.IsNull()) {
      if (node.kind != JsonNode::Kind::Object) return reader.Wants("an object", node);
      // Keys and values take turns as neighbours, and Next() steps over a whole value with all it
      // holds. In {"a":[1,2],"b":3} one step goes from "a" over the list to "b"; node.Next() is
      // the end.
      for (auto* each = node.First(); each != node.Next(); each = each->Next()->Next()) {
        Key key{};
        // Keys in JSON are texts, so the key's type must be able to read itself from a text, even
        // if it is a number.
        if (!ValueTypeOf<Key>::type.read(reader, *each, &key)) return false;
        // Makes the entry and reads straight into it, so a key that comes twice is read over its
        // first value.
        if (!ValueTypeOf<Value>::type.read(reader, *each->Next(), &read[key])) return false;
      }
    }
    *static_cast<Map*>(value) = std::move(read);
    return true;
  }
  static void Write(std::string& json, const void* value) {
    char before = '{';
    for (const auto& [key, element] : *static_cast<const Map*>(value)) {
      json += std::exchange(before, ',');
      // A position and not a pointer, since json may move as it grows.
      auto start = json.size();
      ValueTypeOf<Key>::type.write(json, &key);
      // JSON wants quotes around keys. A key that wrote itself as 7 becomes "7", while one that is
      // already a text stays as it is.
      if (json[start] != '"') json.insert(start, 1, '"') += '"';
      json += ':';
      ValueTypeOf<Value>::type.write(json, &element);
    }
    // If before is still the opening brace, the loop never ran and wrote none, so both braces are
    // needed here.
    json += before == '{' ? "{}" : "}";
  }
  static bool IsAbsent(const void* value) { return static_cast<const Map*>(value)->empty(); }
  static constexpr ValueType type{&Read, &Write, &IsAbsent, nullptr, &ValueTypeOf<Value>::type};
};
template <class Key, class Value>
struct ValueTypeOf<OrderedMap<Key, Value>> : MapValue<OrderedMap<Key, Value>> {};
template <class Key, class Value>
struct ValueTypeOf<std::map<Key, Value>> : MapValue<std::map<Key, Value>> {};
// Iterates in no particular order, so equal maps may give different texts.
template <class Key, class Value>
struct ValueTypeOf<std::unordered_map<Key, Value>> : MapValue<std::unordered_map<Key, Value>> {};

// Travels as a list of rows of the same length.
template <class T>
struct ValueTypeOf<Grid<T>> {
  using Rows = std::vector<std::vector<T>>;
  static bool Read(RecordReader& reader, const JsonNode& node, void* value) {
    Rows rows;
    if (!ValueTypeOf<Rows>::type.read(reader, node, &rows)) return false;
    // The first row sets the number of columns; no rows give a grid of 0 by 0.
    Grid<T> read(rows.size(), rows.empty() ? 0 : rows.front().size());
    for (std::size_t row = 0; row < rows.size(); ++row) {
      // Comes before the copying, so a row shorter than the first is never read past its end. Rows
      // of 3 and 2 are refused, and the old grid stays.
      if (rows[row].size() != read.Columns()) return reader.Wants("rows of the same length", node);
      for (std::size_t column = 0; column < read.Columns(); ++column) read(row, column) = rows[row][column];
    }
    *static_cast<Grid<T>*>(value) = std::move(read);
    return true;
  }
  static void Write(std::string& json, const void* value) {
    auto& grid = *static_cast<const Grid<T>*>(value);
    // Goes through a list of rows so that the vectors' own writer does the work, at the price of a
    // copy.
    Rows rows(grid.Rows(), std::vector<T>(grid.Columns()));
    for (std::size_t row = 0; row < grid.Rows(); ++row) {
      for (std::size_t column = 0; column < grid.Columns(); ++column) rows[row][column] = grid(row, column);
    }
    ValueTypeOf<Rows>::type.write(json, &rows);
  }
  static constexpr ValueType type{&Read, &Write};
};

template <class Member, class Owner>
void RecordTable::Add(const char* name, Member Owner::*member) {
  // On every platform of ours a pointer to a data member is its distance from the start.
  std::ptrdiff_t offset = 0;
  // Stops the build where a pointer to a member has another size, as the copy below would then be
  // wrong.
  static_assert(sizeof offset == sizeof member);
  std::memcpy(&offset, &member, sizeof offset);
  // The member's functions are chosen here, so a specialisation of ValueTypeOf must be visible
  // before this is instantiated.
  Add(name, static_cast<std::size_t>(offset), ValueTypeOf<Member>::type);
}

}  // namespace engine
