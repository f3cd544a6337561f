#include "desk/game/Documents.h"

#include "desk/game/PhoneClock.h"
#include "engine/basics/Clock.h"
#include "engine/basics/DateTime.h"

namespace desk {

Json& At(Json& document, std::string_view path) {
  auto slash = path.find('/');
  Json& member = document.MakeObject()[std::string(path.substr(0, slash))];
  return slash == path.npos ? member : At(member, path.substr(slash + 1));
}

void Append(Json& list, Json element) {
  list.MakeList().push_back(std::move(element));
}

void Add(Json& number, std::int64_t amount) {
  number = number.Int() + amount;
}

std::int64_t PhoneIsAhead = 0;

std::int64_t Now() {
  auto onPhone = std::chrono::duration_cast<std::chrono::milliseconds>(engine::Clock::Utc().time_since_epoch());
  return onPhone.count() - PhoneIsAhead;
}

std::string DateText(std::int64_t time) {
  return engine::DateTime(std::chrono::system_clock::time_point(std::chrono::milliseconds(time))).ToText();
}

}  // namespace desk
