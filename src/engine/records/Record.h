// Records: structs whose described members travel as JSON.
//
//   struct Level {                                               // Level.h
//     int levelNumber = 1;
//     std::optional<std::int64_t> experiencePoints;
//     Shared<Badge> badge;
//     BOOST_DESCRIBE_CLASS(Level, (), (levelNumber, experiencePoints, badge), (), ())
//   };
//
//   REGISTER_RECORD(Level);                                      // Level.cpp
//   REGISTER_RECORD(User, Required("guid", "level"), AlsoReadAs("multiXP", "multiXp"));
//
//   if (ReadRecord(answer, level)) ...                           // anywhere
//   auto json = WriteRecord(level);
//
// A description holds up to 52 members; larger records are put together from bases, one for each topic.
//
// Only public members travel, those of described bases first. A key goes to the member of that name, or to one that
// differs in case only; others are passed over. A missing key leaves its member alone, so defaults stand beside the
// members. A member that can't be read is reported and stays as it was; the rest is read. An existing record inside
// another is filled, lists and maps are replaced. A null empties what can be empty: texts, lists, std::optional,
// Shared.
#pragma once

#include <concepts>
#include <string>
#include <string_view>
#include <vector>

#include "engine/records/RecordTypes.h"

namespace engine {

// What could not be read. The value itself is never told, since it may be a secret.
struct RecordError {
  std::string record;  // "objectLogic::User"
  std::string member;  // empty: the text as a whole
  std::string reason;  // "wants a whole number, not a text"
  std::string ToText() const;
};

// Takes every error that a reader has no handler of its own for. Without one they are warnings in the console.
void SetRecordErrorHandler(RecordErrorHandler handler);

// False when the text is broken, null or something else than T; then nothing was changed. T is a record, or any type
// that a record's member may have.
template <class T>
bool ReadRecord(std::string_view json, T& into, const RecordErrorHandler& onError = {}) {
  return ReadJson(json, typeid(T), ValueTypeOf<T>::type, &into, onError);
}
template <class T>
bool ReadRecord(const std::same_as<Json> auto& json, T& into, const RecordErrorHandler& onError = {}) {
  return ReadRecord(std::string_view(json.Write()), into, onError);
}

// For tables of records whose types are only declared there: makes one, and gives it as its base. Throws when the text
// is no record of that type, or when nobody has registered it.
template <class Base>
std::shared_ptr<Base> MakeRecord(std::string_view json, RecordType& type, const RecordErrorHandler& onError = {}) {
  return std::static_pointer_cast<Base>(MakeRecord(json, type, recordTypeOf<Base>, onError));
}

template <class T>
std::string WriteRecord(const T& record) {
  std::string json;
  ValueTypeOf<T>::type.write(json, &record);
  return json;
}

// Everything wrong with the records of this program: options that name no member, members whose type is not registered.
std::vector<std::string> FindRecordMistakes();
// Parts that only keep their JSON, since nobody has registered their type. Fine for some rooms, not for the whole game.
std::vector<std::string> FindUnknownParts();

// ---- Options of REGISTER_RECORD; each names members. ----

struct RecordOption {
  enum class Kind { Required, LeftOutWhenAbsent, NeverWritten, NeverRead, Named, AlsoReadAs };
  Kind kind;
  std::vector<const char*> members;
  const char* key = nullptr;
};

namespace record_options {
using Kind = RecordOption::Kind;
// A missing or null one is reported.
template <class... Names>
RecordOption Required(Names... members) {
  return {Kind::Required, {members...}};
}
// Others are written as null.
template <class... Names>
RecordOption LeftOutWhenAbsent(Names... members) {
  return {Kind::LeftOutWhenAbsent, {members...}};
}
template <class... Names>
RecordOption NeverWritten(Names... members) {
  return {Kind::NeverWritten, {members...}};
}
template <class... Names>
RecordOption NeverRead(Names... members) {
  return {Kind::NeverRead, {members...}};
}
// Has another key than its name.
inline RecordOption Named(const char* member, const char* key) {
  return {Kind::Named, {member}, key};
}
// Is filled from a second key too.
inline RecordOption AlsoReadAs(const char* member, const char* key) {
  return {Kind::AlsoReadAs, {member}, key};
}
}  // namespace record_options

#define REGISTER_RECORD(Type, ...) ENGINE_REGISTER_RECORD(Type, __COUNTER__, __VA_ARGS__)
#define ENGINE_REGISTER_RECORD(Type, number, ...) ENGINE_REGISTER_RECORD_(Type, number, __VA_ARGS__)
#define ENGINE_REGISTER_RECORD_(Type, number, ...)                                 \
  [[maybe_unused]] static const bool recordIsRegistered##number =                  \
      ::engine::RegisterRecord<Type>([]() -> std::vector<::engine::RecordOption> { \
        using namespace ::engine::record_options;                                  \
        return {__VA_ARGS__};                                                      \
      })

}  // namespace engine
