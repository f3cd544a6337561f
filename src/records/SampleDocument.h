// A document that carries every member of a record, for tests and measurements. Each value differs from its default,
// and the text is just what the record is written as.
#pragma once

#include "records/convertableObjects.h"

// Walks a record's described members and appends a value for each to _json, choosing the overload
// of Add by the member's type. The pointers handed to Add are null and carry only that type, so no
// record is ever made.
class SampleDocument {
 public:
  // elements is the length of each list and map, and must be at least 1, as the opening bracket is
  // written with the first element.
  template <class T>
  static std::string Of(int elements = 2) {
    SampleDocument document;
    document._elements = elements;
    document.Add(static_cast<T*>(nullptr));
    return std::move(document._json);
  }

 private:
  // False for a type that is only declared where this is used; its members cannot be walked.
  template <class T>
  static constexpr bool IsWhole = requires {
    sizeof(T);
  };

  void Add(bool*) { _json += "true"; }
  void Add(int*) { _json += std::to_string(++_count); }
  // Starts at 5,000,000,001, which does not fit into 32 bits, so a member that is cut short shows
  // up.
  void Add(std::int64_t*) { _json += std::to_string(++_count + 5'000'000'000); }
  // Halves and quarters are exact in binary, so they are written back just as they were read.
  void Add(float*) { _json += std::to_string(++_count) + ".5"; }
  void Add(double*) { _json += std::to_string(++_count) + ".25"; }
  void Add(Decimal*) { _json += std::to_string(++_count) + ".75"; }
  void Add(std::string*) { _json += fmt::format(R"("text {}")", ++_count); }
  void Add(Json*) { _json += R"({"any":["thing"]})"; }
  void Add(Guid*) { _json += R"("0f8fad5b-d9cb-469f-a165-70867728950e")"; }
  void Add(DateTime*) { _json += R"("2026-01-05T12:30:00Z")"; }
  void Add(std::shared_ptr<config::applicationInfo>*) { _json += "null"; }  // is never read

  template <class T>
  void Add(std::optional<T>*) {
    Add(static_cast<T*>(nullptr));
  }
  template <class T>
  void Add(Shared<T>*) {
    if constexpr (IsWhole<T>) {
      // Fails loudly here, as the type is known in full and only its registration is absent.
      if (!recordTypeOf<T>.type) throw std::logic_error("REGISTER_RECORD is missing for " + TypeName(typeid(T)));
      Add(static_cast<T*>(nullptr));
    } else {
      _json += recordTypeOf<T>.type ? "null" : R"({"of":"a feature"})";  // its own room tries a registered one
    }
  }
  template <class T>
  void Add(std::vector<T>*) {
    auto start = _json.size();
    for (int i = 0; i < _elements; ++i) {
      _json += i == 0 ? '[' : ',';
      Add(static_cast<T*>(nullptr));
    }
    _json += ']';
    // A list of nulls is read as an empty one, so the sample must say "[]" to match what is
    // written back.
    if (_json.compare(start, 5, "[null") == 0) _json.replace(start, _json.npos, "[]");  // they are passed over
  }
  template <class T>
  void Add(OrderedMap<std::string, T>*) {
    for (int i = 0; i < _elements; ++i) {
      _json += fmt::format(R"({}"key {}":)", i == 0 ? '{' : ',', i);
      Add(static_cast<T*>(nullptr));
    }
    _json += '}';
  }

  // Taken for enums and records only, as the overloads above fit their types more closely.
  template <class T>
  void Add(T*) {
    if constexpr (std::is_enum_v<T>) {
      _json += '1';
    } else {
      auto start = _json.size();
      // Each member puts a comma before itself: ,"a":1,"b":2 gets its closing brace, and then the
      // first comma becomes the opening one.
      AddMembers<T, T>();
      _json += _json.size() == start ? "{}" : "}";
      if (_json[start] == ',') _json[start] = '{';
    }
  }
  // A member that a derived record declares again takes the place of the base's.
  template <class T, class Whole>
  void AddMembers() {
    using namespace boost::describe;
    // Bases go first, in the order in which the record is written.
    boost::mp11::mp_for_each<describe_bases<T, mod_public>>(
        [&](auto base) { AddMembers<typename decltype(base)::type, Whole>(); });
    boost::mp11::mp_for_each<describe_members<T, mod_public>>([&](auto member) {
      // Whole is the record that the walk began with, so its own member is written once, at its
      // own place.
      if (!std::is_same_v<T, Whole> && IsOwn<Whole>(member.name)) return;
      _json += fmt::format(R"(,"{}":)", member.name);
      Add(MemberType(member.pointer));
    });
  }
  template <class T>
  static bool IsOwn(std::string_view name) {
    bool isOwn = false;
    boost::mp11::mp_for_each<boost::describe::describe_members<T, boost::describe::mod_public>>(
        [&](auto member) { isOwn |= name == member.name; });
    return isOwn;
  }
  // Only deduces the member's type from the pointer; nothing is read through it.
  template <class Member, class Owner>
  static Member* MemberType(Member Owner::*) {
    return nullptr;
  }

  std::string _json;
  int _elements = 2;
  // Rises with each number and text, so that two members that are mixed up show different values.
  int _count = 0;
};
