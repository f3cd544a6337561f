// Writing the stand-in server's documents: places deep in JSON, and times.
#pragma once

#include "engine/records/Json.h"

namespace desk {

using engine::Json;

// The member at "user/level/vipPoints", made as needed. It stays where it is only until a sibling is added.
Json& At(Json& document, std::string_view path);
Json With(Json document, const Json::Object& more);  // its members, or others in their place
void Append(Json& list, Json element);
Json* Find(Json& list, std::string_view key, const Json& value);  // the first with it; none: there is none
bool Holds(const Json& list, const Json& element);

// A list of what is written of each thing, or of each number up to the end; null: nothing.
Json::List ListOf(auto&& things, auto write) {
  Json::List list;
  for (auto&& thing : things)
    if (Json written(write(thing)); !written.IsNull()) list.push_back(std::move(written));
  return list;
}
Json::List ListOf(std::int64_t first, std::int64_t end, auto write) {
  std::vector<std::int64_t> numbers;
  while (first < end) numbers.push_back(first++);
  return ListOf(numbers, write);
}
void Add(Json& number, std::int64_t amount);

inline Json Refusal(const char* why) {
  return Json::Object{{"error", why}};
}  // the answer to what the desk won't do

// Times are milliseconds since 1970.
constexpr std::int64_t Second = 1000, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour;
extern std::int64_t PhoneIsAhead;  // by so much; then the phone asks too early for what comes at a date
std::int64_t Now();
std::int64_t TimeTo(const Json& date);    // 0: it has passed
std::string DateText(std::int64_t time);  // "2026-01-05T12:00:00.000Z"

}  // namespace desk
