/*
 * Reaches into JSON by path, key or value, and tells the game's time. At, Append and Add change
 * the document they are given, while With works on its own copy. The time left to a date is
 * counted from the corrected clock in Now().
 */
#include "desk/game/Documents.h"

#include "engine/basics/Clock.h"
#include "engine/basics/DateTime.h"

namespace desk {

Json& At(Json& document, std::string_view path) {
  auto slash = path.find('/');
  Json& member = document.MakeObject()[std::string(path.substr(0, slash))];
  return slash == path.npos ? member : At(member, path.substr(slash + 1));
}

Json With(Json document, const Json::Object& more) {
  // The keys are paths here too: "a/b" replaces only b and leaves the other members of a.
  for (const auto& [key, value] : more) At(document, key) = value;
  return document;
}

void Append(Json& list, Json element) {
  list.MakeList().push_back(std::move(element));
}

Json* Find(Json& list, std::string_view key, const Json& value) {
  for (Json& each : list.MakeList())
    if (each[key].Text() == value.Text()) return &each;
  return nullptr;
}

bool Holds(const Json& list, const Json& element) {
  return std::ranges::count(list.Elements(), element) > 0;
}

void Add(Json& number, std::int64_t amount) {
  number = number.Int() + amount;
}

std::int64_t PhoneIsAhead = 0;

std::int64_t Now() {
  auto onPhone = std::chrono::duration_cast<std::chrono::milliseconds>(engine::Clock::Utc().time_since_epoch());
  // With the phone 5000 ms ahead, its 12:00:05 counts as 12:00:00.
  return onPhone.count() - PhoneIsAhead;
}

std::int64_t TimeTo(const Json& date) {
  return std::max<std::int64_t>(date.Int() - Now(), 0);
}

std::string DateText(std::int64_t time) {
  return engine::DateTime(std::chrono::system_clock::time_point(std::chrono::milliseconds(time))).ToText();
}

}  // namespace desk
