// Writing the stand-in server's documents: places deep in JSON, and times.
#pragma once

#include <cstdint>
#include <string>

#include "engine/records/Json.h"

namespace desk {

using engine::Json;

// The member at "user/level/vipPoints", made as needed. It stays where it is only until a sibling is added.
Json& At(Json& document, std::string_view path);
void Append(Json& list, Json element);
void Add(Json& number, std::int64_t amount);

// Times are milliseconds since 1970.
constexpr std::int64_t Second = 1000, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour;
std::int64_t Now();
std::string DateText(std::int64_t time);  // "2026-01-05T12:00:00.000Z"

}  // namespace desk
